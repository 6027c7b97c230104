#pragma once
#include <cstdint>

namespace Norwend::Models {

// How much the characters like the player.
class CharacterFavorabilityModel {
public:
    static std::uint32_t GetFavorablityFromInBeastFloor(std::uint64_t baseCharacterCode);
};

}  // namespace Norwend::Models
