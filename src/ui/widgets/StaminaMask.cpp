/*
 * Derives a status from the stamina, hides the mask when that is Normal, and otherwise shows it in
 * the status's colour.
 */
#include "StaminaMask.h"

#include "UIUtility.h"
#include "engine/Sprite.h"
#include "models/character/StaminaStatus.h"

using namespace Norwend::Models;

void ShowStaminaMask(OrNull<Sprite> mask, float stamina) {
    const auto status = StaminaStatusOf(stamina);
    UIUtility::SetActive(mask.Get(), status != CharacterStamina::Status::Normal);
    if (mask)
        mask->color = StaminaColorOf(status);
}
