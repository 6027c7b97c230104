/*
 * Returns what NOT_BUILT gives for the static lookup; the character code is not read.
 */
#include "CharacterFavorabilityModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

std::uint32_t CharacterFavorabilityModel::GetFavorablityFromInBeastFloor(std::uint64_t) {
    return NOT_BUILT("CharacterFavorabilityModel::GetFavorablityFromInBeastFloor");
}

}  // namespace Norwend::Models
