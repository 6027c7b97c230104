/*
 * Decides when the player's own wagon hides an enemy, by testing the sight line from the main
 * camera to each living enemy against a circle around the wagon and a height above it.
 */
#include "NorwendBattleTransmissionController.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(NorwendBattleTransmissionController);

// Whether the line from the camera to the middle of one passes through the wagon.
bool NorwendBattleTransmissionController::HidesSomebody() const {
    constexpr float kRange = 60, kRadius = 1.6f, kHeight = 4.5f, kMiddle = 1;
    if (!objectData_->IsSelf())
        return false;
    const auto* camera = Camera::Main();
    const auto battle = NorwendBattleManager::GetInstance();
    if (!camera || !battle || battle->CurrentCameraMode() != NorwendBattleCameraMode::NormalPlay)
        return false;
    const Vector3 eye = camera->GetObject().Position(), here = GetObject().Position();
    return std::ranges::any_of(battle->Everybody(), [&](const auto& one) {
        if (one->IsDead() || !one->BattleData || !one->BattleData->IsEnemy())
            return false;
        const Vector3 way = one->BattleData->GetObject().Position() + Vector3(0, kMiddle, 0) - eye;
        // Seen from above, part tells where the line passes closest to the wagon: eye at 0, wagon
        // at 6 and enemy at 10 give 0.6. At 0 or less, or 1 or more, the wagon is not between
        // them.
        const float length = way.Flat().SquaredLength(), part = Dot((here - eye).Flat(), way.Flat()) / length;
        // The length is still squared, hence the squared range.
        if (length > kRange * kRange || part <= 0 || part >= 1)
            return false;
        const Vector3 nearest = eye + way * part;
        return (nearest - here).Flat().Length() < kRadius && nearest.y < here.y + kHeight;
    });
}
