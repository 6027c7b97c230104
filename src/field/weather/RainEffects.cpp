/*
 * Keeps looping rain effects on the main camera and pauses those under a roof. Play compares the
 * ids the weather wants with the running ones and rebuilds the effects only if needed, while
 * OnUpdate tests for roofs on a timer. Both leave their findings in isPaused_ and isCovered, which
 * Show turns into pausing or restarting.
 */
#include "RainEffects.h"

#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "masterdata/WeatherData.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

RainEffects::RainEffects() {
    for (std::size_t i = 0; i < cylinders_.size(); ++i)
        cylinders_[i].turn = static_cast<float>(i) * 90;
    CameraUtil::OnSwitchCamera.Add(this, &RainEffects::AttachRainEffectToMainCamera);
}

void RainEffects::Play(const NorwendData::WeatherData& weather) {
    const int overall = std::max(weather.rainOverallEffectId, 0), cylinder = std::max(weather.rainCylinderEffectId, 0);
    isPaused_ = !overall && !cylinder;
    // Of the columns, the first answers for all four.
    const bool isOver = (overall && !overall_.effect) || (cylinder && !cylinders_[0].effect);  // somebody has ended it
    // Weather without rain leaves effects and ids in place, only paused, so the same rain can go
    // on later without being made again.
    if (!isPaused_ && (isOver || overall != overallEffectId_ || cylinder != cylinderEffectId_)) {
        Delete();
        overallEffectId_ = overall;
        cylinderEffectId_ = cylinder;
        Create();
    }
    Show(overall_);
    for (auto& part : cylinders_)
        Show(part);
}

void RainEffects::Create() {
    // Without a camera nothing is made, but the ids are already stored; the next Play finds the
    // effect missing and tries again.
    const auto camera = CameraUtil::FindMainCameraObject();
    const auto make = [&](Part& part, int id) {
        if (id && camera)
            part.effect.PlayOn({.id = id, .loop = true, .target = camera},
                               {this, [this, &part](EffectController& effect) {
                                    // Show may have run before this effect was there and found
                                    // nothing to act on, so its turn and pause are applied here.
                                    effect.GetObject().SetLocalAngles({0, part.turn, 0});
                                    Show(part);
                                }});
    };
    make(overall_, overallEffectId_);
    for (auto& part : cylinders_)
        make(part, cylinderEffectId_);
}

void RainEffects::Show(Part& part) {
    auto* effect = part.effect.Get();
    if (!effect)
        return;
    if (isPaused_ || part.isCovered)
        effect->Pause();
    else
        effect->Restart();
    effect->SetEffectEnable(!isPaused_ && !part.isCovered, EffectController::HiddenByDistance);
}

void RainEffects::Delete() {
    // Ids of 0 make the next Play that wants rain see a difference and create it.
    overallEffectId_ = cylinderEffectId_ = 0;
    overall_.effect.End();
    for (auto& part : cylinders_)
        part.effect.End();
}

// ---- Roofs

void RainEffects::OnUpdate(const NorwendData::WeatherData& weather) {
    constexpr float kInterval = 1, kRadius = 10;
    if (isPaused_ || !(overallEffectId_ || cylinderEffectId_))
        return;
    // Starts at 0, so the first check comes at once and the later ones a second apart.
    checkInterval_ -= Time::Delta();
    if (checkInterval_ > 0)
        return;
    checkInterval_ = kInterval;
    const bool meetsRoofs = weather.rainEffectMapHitCheck;
    overall_.isCovered = meetsRoofs && IsUnderRoof({});
    Show(overall_);
    for (auto& part : cylinders_) {
        // Each column is tested at its own place around the player: a turn of 180 gives an offset
        // of (0, 0, -10).
        part.isCovered = meetsRoofs && IsUnderRoof(Quaternion::Euler(0, part.turn, 0) * Vector3(0, 0, kRadius));
        Show(part);
    }
}

bool RainEffects::IsUnderRoof(Vector3 offset) const {
    constexpr float rayDistance = 50;
    const auto field = FieldManager::GetInstance();
    if (!field || !field->Self)
        return false;
    const auto& self = *field->Self;
    // The player's scaled height is taken off the last distance: a height of 2 at scale 1 leaves
    // 48.
    return Places::Below(self.GetObject().Position() + offset, rayDistance, rayDistance - self.Height * self.ModelScale)
        .has_value();
}

void RainEffects::AttachRainEffectToMainCamera(Camera* camera) {
    if (!camera)
        return;
    const auto attach = [&](Part& part, int id) {
        // Running effects are moved to the new camera rather than made again; parts without one
        // are skipped.
        if (auto* effect = part.effect.Get(); effect && effect->myTransformCtrl)
            effect->myTransformCtrl->AttachTarget({.id = id, .loop = true, .target = camera->GetObject()});
    };
    attach(overall_, overallEffectId_);
    for (auto& part : cylinders_)
        attach(part, cylinderEffectId_);
}

}  // namespace Norwend::Zoz
