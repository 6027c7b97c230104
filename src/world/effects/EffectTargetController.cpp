/*
 * Stretches an effect from a source to a target of a battle. AttachSource comes first and
 * AttachTarget then places it; from there OnLateFrame follows both until the source is no longer
 * valid or Detach lets go.
 */
#include "EffectTargetController.h"

#include "core/Utility.h"
#include "engine/ComponentType.h"
#include "world/effects/EffectController.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/Places.h"

COMPONENT(EffectTargetController);

bool EffectTargetController::TargetInfo::IsValid() const {
    return transform && battleData && !battleData->IsDead();
}
EffectTargetController::TargetInfo EffectTargetController::InfoOf(ObjectOrNull object) {
    return {object ? object->Find<BattleObjectData>() : nullptr, object.Get()};
}

void EffectTargetController::AttachSource(ObjectOrNull source) {
    isAttached_ = true;
    // Without a source a detached effect keeps an empty source_, and OnLateFrame ends it.
    if (source)
        source_ = InfoOf(source);
}
void EffectTargetController::AttachTarget(ObjectOrNull target) {
    target_ = InfoOf(target);
    UpdateTransform();
}
bool EffectTargetController::IsMyEffectSource(const SceneObject& source) const {
    return source_.battleData && &source_.battleData->GetObject() == &source;
}

void EffectTargetController::OnLateFrame() {
    if (!isAttached_)
        return;
    // Only the source ends the effect; while the target isn't valid it is merely hidden.
    if (!source_.IsValid())
        return OnDormancy();
    UpdateTransform();
}

// It lies along its own x axis.
void EffectTargetController::UpdateTransform() {
    constexpr float kToTheSide = 270;
    // IsTargetsValid has to be asked first, because source_.transform is dereferenced after it.
    if (myEffectCtrl)
        myEffectCtrl->SetEffectEnable(IsTargetsValid() && Norwend::Utility::IsVisibleCharachter(*source_.transform),
                                      EffectController::HiddenWithTarget);
    if (!IsTargetsValid())
        return;
    const Vector3 from = source_.transform->Position(), to = target_.transform->Position();
    GetObject().SetPosition(from);
    // With limits of 2 and 10, a distance of 1 gives 2 and one of 14 gives 10.
    if (aimTransform)
        aimTransform->SetLocalPosition(
            {std::min(std::max(Distance(from, to), lengthMin.Get()), lengthMax.Get()), 0, 0});
    // A yaw of 90 gives 360, which is no turn at all; without a yaw the last angles stay.
    if (const auto yaw = Places::Yaw(from, to))
        GetObject().SetAngles({0, *yaw + kToTheSide, 0});
}

void EffectTargetController::OnDormancy() {
    if (myEffectCtrl)
        myEffectCtrl->OnDormancy();
}
void EffectTargetController::Detach() {
    source_ = target_ = {};
    isAttached_ = false;
}
