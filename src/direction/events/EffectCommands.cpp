/*
 * Shows effects and moves them along a path. An effect arrives through Take, which queues it under
 * its EffectId; MoveEffect takes it from that queue, and asks again at each step until it has one.
 */
#include "EffectCommands.h"

#include "direction/events/EventSceneSystem.h"
#include "engine/SceneObject.h"
#include "engine/Until.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

namespace EventScene {

Routine CreateEffect::InitializeCommand() {
    constexpr float kPatience = 10;
    // Played just to have it loaded: it is put to rest on arrival and let go when this routine
    // ends.
    HeldEffect effect;
    const EffectRequest request{.id = EffectId, .loop = IsLoop, .position = EffectPos};
    const Callback<EffectController&> onArrived(this, [](EffectController& one) { one.Dormancy(); });
    effect.Play(request, onArrived);
    co_await Until([&] { return !effect.IsPending(); }, kPatience);
}

void CreateEffect::OnEnable() {
    effect_ = std::make_shared<HeldEffect>();
    effect_->Play({.id = EffectId, .loop = IsLoop, .position = EffectPos}, {this, &CreateEffect::Take});
}
void CreateEffect::Take(EffectController& effect) {
    effect.GetObject().SetAngles({0, EffectRotY, 0});
    effect.GetObject().SetLocalScale(Vector3::One() * EffectScale);
    // Queued even when it is late, so a MoveEffect can still find it.
    CurrentSystem().EnqueueEffect(EffectId, effect_);
    if (!InTime)  // it has come too late
        effect.OnDormancy();
}
const SceneObject* CreateEffect::Light() const {
    const auto* effect = IsLoop && InTime && effect_ ? effect_->Get() : nullptr;
    return effect ? &effect->GetObject() : nullptr;
}
void CreateEffect::OnDisable() {
    // One that doesn't loop is left to play to its end.
    if (IsLoop)
        effect_->End();
}

// ---- Effects that fly

void MoveEffect::OnEnable() {
    moveEffect = CurrentSystem().DequeueEffect(EffectId);
    path_ = ScenePath(MovePoints, CurveSplit);
    // A short one goes straight to the last point.
    UpdatePosition(IsShort() ? 1.0f : 0.0f);
}
void MoveEffect::OnUpdate(bool /*isEventProcessWait*/) {
    UpdatePosition(Progress());
}
void MoveEffect::OnDisable() {
    // The last step may have been at 0.97, so the end is set here.
    UpdatePosition(1);
}
void MoveEffect::UpdatePosition(float rate) {
    if (!moveEffect)  // it is still on its way
        moveEffect = CurrentSystem().DequeueEffect(EffectId);
    auto* effect = moveEffect ? moveEffect->Get() : nullptr;
    if (const auto position = path_.At(rate); effect && position)
        effect->GetObject().SetPosition(*position);
}

}  // namespace EventScene
