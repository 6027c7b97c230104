/*
 * Lets the bone "Cape" swing by one point below it that keeps some of its motion and is drawn back
 * to where the cape would hang at rest. OnLateFrame moves that point on and turns the bone towards
 * it.
 */
#include "SpringManager.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(SpringManager);

void SpringManager::AddTo(SceneObject& model) {
    auto* cape = model.FindDescendant("Cape");
    if (!cape || model.Find<SpringManager>())
        return;
    auto& springs = model.Add<SpringManager>();
    springs.bone_ = cape;
    springs.rest_ = cape->LocalRotation();
}

void SpringManager::OnLateFrame() {
    constexpr float kLength = 0.8f, kStiffness = 0.05f, kDrag = 0.8f, kFar = 1, kMostAngle = 65;
    if (!bone_)
        return;
    if (const auto graphics = Norwend::Zoz::GraphicsConfig::Instance(); graphics && !graphics->Physics) {
        // Put to rest once when physics is switched off; after that the bone is left alone.
        if (std::exchange(isHanging_, false))
            bone_->SetLocalRotation(rest_);
        return;
    }
    const Quaternion rest = bone_->GetParent()->Rotation() * rest_;
    const Vector3 top = bone_->Position(), hanging = rest * Vector3(0, -kLength, 0), goal = top + hanging;
    if (!std::exchange(isHanging_, true) || Distance(tip_, goal) > kFar)  // put somewhere else
        tip_ = last_ = goal;
    // Steps of a sixtieth of a second: a frame of 0.033 takes two, and a long one at most four.
    const int steps = std::clamp(static_cast<int>(std::lround(Time::Delta() * 60)), 0, 4);
    for (int i = 0; i < steps; ++i) {
        const Vector3 way = (tip_ - last_) * kDrag + (goal - tip_) * kStiffness;
        last_ = tip_;
        // Drawn back to the fixed length, so the cape swings but doesn't stretch.
        tip_ = top + (tip_ + way - top).Normalized() * kLength;
    }
    Vector3 way = tip_ - top;
    const Vector3 ahead = rest * Vector3::Forward();
    if (const float through = Dot(way, ahead); through > 0)  // the body is in its way
        way = way - ahead * through;
    // More than 65 degrees from rest is cut off.
    const Quaternion swing = RotateTowards({}, Quaternion::FromTo(hanging, way), kMostAngle);
    bone_->SetRotation(Slerp({}, swing, dynamicRatio) * rest);
}
