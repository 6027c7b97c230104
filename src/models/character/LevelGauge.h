#pragma once
#include <cstdint>

namespace Norwend::Models {

// How far a character's experience reaches from its level to the next one; 1 at the last level.
float LevelGauge(std::uint32_t expCode, std::uint64_t totalExp);

}  // namespace Norwend::Models
