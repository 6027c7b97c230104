#include "NorwendBattleTransmissionController.h"

#include <algorithm>
#include <utility>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "characters/looks/ShaderUtility.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(NorwendBattleTransmissionController);

static constexpr float kFadeSpeed = 6;

void NorwendBattleTransmissionController::OnShown() {
    objectData_ = GetObject().Find<NorwendBattleBattleData>();
}
void NorwendBattleTransmissionController::SwitchShader() {
    CharacterRenderers renderers;
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true))
        renderers.emplace_back(renderer);
    NorwendShaderUtility::ChangeNorwendBattleShader(renderers);
}
void NorwendBattleTransmissionController::FadeOut() {
    SwitchShader();
    if (objectData_ && objectData_->ColorCtrl)
        objectData_->ColorCtrl->SetAlpha(alpha, kFadeSpeed);
}
void NorwendBattleTransmissionController::FadeIn() {
    if (objectData_ && objectData_->ColorCtrl)
        objectData_->ColorCtrl->SetAlpha(1, kFadeSpeed);
}

void NorwendBattleTransmissionController::OnFrame() {
    constexpr float kPause = 0.2f;
    if (!objectData_ || !objectData_->IsSelf() || (nextLook_ -= Time::Delta()) > 0)
        return;
    nextLook_ = kPause;
    const bool hides = HidesOpponent();
    if (std::exchange(isFaded_, hides) != hides)
        hides ? FadeOut() : FadeIn();
}

// Whether the line from the camera to the middle of one passes through the wagon.
bool NorwendBattleTransmissionController::HidesOpponent() const {
    constexpr float kRange = 60, kRadius = 1.6f, kHeight = 4.5f, kMiddle = 1;
    const auto* camera = Camera::Main();
    const auto battle = NorwendBattleManager::GetInstance();
    if (!camera || !battle || battle->CurrentCameraMode() != NorwendBattleCameraMode::NormalPlay)
        return false;
    const Vector3 eye = camera->GetObject().Position(), here = GetObject().Position();
    return std::ranges::any_of(battle->Everybody(), [&](const auto& one) {
        if (one->IsDead() || !one->BattleData || !one->BattleData->IsEnemy())
            return false;
        const Vector3 way = one->BattleData->GetObject().Position() + Vector3(0, kMiddle, 0) - eye;
        const float length = way.Flat().SquaredLength(), part = Dot((here - eye).Flat(), way.Flat()) / length;
        if (length > kRange * kRange || part <= 0 || part >= 1)
            return false;
        const Vector3 nearest = eye + way * part;
        return (nearest - here).Flat().Length() < kRadius && nearest.y < here.y + kHeight;
    });
}
