#pragma once
#include <set>
#include <string_view>

namespace Norwend::Zoz {

// Keys of texts that only this program knows: the built-in ones answer wherever a world's table doesn't have them.
extern const std::set<std::string_view> kOwnTexts;

}  // namespace Norwend::Zoz
