#include "HeadLook.h"

#include "engine/ComponentType.h"

COMPONENT(HeadLook);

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
    const Quaternion there = RotateTowards(ahead, Quaternion::Look(way), kNeck);
    const Quaternion moved = overrideAnimation ? ahead : head_->Rotation();
    head_->SetRotation(Slerp(moved, there * ahead.Inverse() * moved, effect));
}
