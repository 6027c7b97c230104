/*
 * Shakes its object by an offset from a sine and a cosine that run on each frame, while their
 * speed and width shrink. StartEffect takes all its values from the data, and OnFrame counts the
 * life down and moves the object. Every movement goes through MoveBy, which remembers the offset
 * so that it can be taken back.
 */
#include "ShakeEffectComponent.h"

#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/ShakeCameraData.h"

COMPONENT(ShakeEffectComponent);

void ShakeEffectComponent::StartEffect(const NorwendData::ShakeCameraData& data, Vector3 targetPosition) {
    // Takes back what is left of an earlier shake, so that the new one starts from the true place.
    MoveBy({});
    sinX_ = Random::Range(-1.0f, 1.0f);
    cosY_ = Random::Range(-1.0f, 1.0f);
    shakeLifeTime_ = data.lifeTime;
    shakeSpeed_ = data.speed;
    width_ = {data.xValue, data.yValue};
    // A life of 1 second at 60 frames per second loses a sixtieth of its speed and width each
    // frame. The share is fixed here, by the length of the starting frame.
    const float part = data.lifeTime > 0 ? Time::Delta() / data.lifeTime : 0;  // of its life that is a frame
    speedDecrease_ = data.speed * part;
    widthDecrease_ = width_ * part;
    radius_ = data.radius;
    damping_ = data.damping;
    targetPosition_ = targetPosition;
}

void ShakeEffectComponent::StopEffect() {
    shakeLifeTime_ = 0;
    MoveBy({});
}

void ShakeEffectComponent::MoveBy(Vector3 offset) {
    // Only the difference is added: after an offset of 1, one of 3 moves the object by 2.
    GetObject().SetLocalPosition(GetObject().LocalPosition() + offset - std::exchange(lastOffset_, offset));
}

void ShakeEffectComponent::OnFrame() {
    if (!IsRunning())
        return MoveBy({});
    shakeLifeTime_ -= Time::Delta();
    Shake();
}

void ShakeEffectComponent::Shake() {
    sinX_ += shakeSpeed_;
    cosY_ += shakeSpeed_;
    const Vector3 offset(std::sin(sinX_) * width_.x, std::cos(cosY_) * width_.y, 0);
    const auto decrease = [](float& value, float by) { value -= value > 0 ? by : 0; };
    decrease(shakeSpeed_, speedDecrease_);
    decrease(width_.x, widthDecrease_.x);
    decrease(width_.y, widthDecrease_.y);
    if (const float nearness = NearnessOfCause(); nearness > 0)
        MoveBy(offset * nearness);
}

float ShakeEffectComponent::NearnessOfCause() const {
    const auto rig = CameraUtil::FindCameraRoot();
    const SceneObject& eye = rig && rig->NormalCameraRoot ? rig->NormalCameraRoot->GetObject() : GetObject();
    // Full strength within the radius, then fading over the damping distance: radius 10, damping 5
    // and a distance of 12 give 0.6.
    const float beyond = Distance(eye.Position(), targetPosition_) - radius_;
    return beyond < 0 ? 1 : beyond < damping_ ? (damping_ - beyond) / damping_ : 0;
}
