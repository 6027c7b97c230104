/*
 * Turns the head of a model towards a point, blended with the pose it has in the late frame.
 * EyeDirectionControl feeds it a target in each frame, and the manager passes its own target on to
 * the controls that it collected when shown.
 */
#include "HeadLook.h"

#include "engine/ComponentType.h"

COMPONENT(HeadLook);
COMPONENT(EyeDirectionControl);
COMPONENT(EyeDirectionControlManager);
COMPONENT(EyeTargetObject);

HeadLook* HeadLook::Of(SceneObject& model) {
    auto* look = model.Find<HeadLook>();
    auto* head = look ? nullptr : model.FindDescendant("Head");
    if (!head)
        return look;
    auto& added = model.Add<HeadLook>();
    added.head_ = head;
    return &added;
}

void HeadLook::OnLateFrame() {
    constexpr float kNeck = 70;  // degrees to each side
    if (effect <= 0 || !head_)
        return;
    const Vector3 way = targetPosition - head_->Position();
    const Quaternion ahead = GetObject().Rotation();
    // The limit is measured from the front of the body, not from the pose of the head: a target
    // 120 degrees aside gives 70.
    const Quaternion there = RotateTowards(ahead, Quaternion::Look(way), kNeck);
    const Quaternion moved = overrideAnimation ? ahead : head_->Rotation();
    // The turn from the front of the body to the target is laid over the rotation of the head, so
    // a nod of the motion remains. A target 30 degrees aside with an effect of 0.5 turns it by 15.
    head_->SetRotation(Slerp(moved, there * ahead.Inverse() * moved, effect));
}

// ---- For good

void EyeDirectionControl::OnFrame() {
    auto* look = Target ? HeadLook::Of(GetObject()) : nullptr;
    if (!look)
        return;
    look->targetPosition = Target->Position();
    look->effect = 0.8f;
}

void EyeDirectionControlManager::OnShown() {
    controls_.clear();
    for (auto* control : GetObject().FindAllBelow<EyeDirectionControl>())
        controls_.emplace_back(control);
}
void EyeDirectionControlManager::OnFrame() {
    for (const auto& control : controls_)
        if (control)
            control->Target.Set(Target.Get());
}
