#pragma once
#include <cstdint>

namespace NorwendData {

// The things that code speaks of by name. All others are known to the tables alone.
inline constexpr std::uint64_t kGold = 10'000'000'000, kCrystal = 11'000'000'000;

}  // namespace NorwendData
