#pragma once
#include "models/character/CharacterStamina.h"

namespace Norwend::Models {

// How tired somebody is who has this much of his stamina, from 0 to 1.
inline CharacterStamina::Status StaminaStatusOf(float normalized) {
    using enum CharacterStamina::Status;
    return normalized <= 0 ? Empty : normalized <= 0.2f ? VeryLow : normalized <= 0.5f ? Low : Normal;
}
inline const Color& StaminaColorOf(CharacterStamina::Status status) {
    return CharacterStamina::StatusColor[static_cast<std::size_t>(status)];
}

}  // namespace Norwend::Models
