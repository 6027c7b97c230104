/*
 * Works out how far each kind of effect moves the camera. A request only sets state; OnUpdate then
 * advances it with time and leaves the result in InfluencedPosition, which the owner reads while
 * IsValid holds. Vibration swings and fades, zoom travels along z and back, and the lag follows
 * the parent's x by a part of the gap.
 */
#include "CameraEffects.h"

#include <algorithm>

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"

// ---- Vibration

namespace {

struct Preset {
    float leastX, mostX, leastY, mostY;
    int swings;
    float seconds;
};
// The order is that of VIBRATION_TYPE without NONE, so a new type needs its row at the same place.
constexpr Preset kPresets[] = {  // from MICRO on
    {0.1f, 0.2f, 0.1f, 0.2f, 10, 0.3f}, {0.3f, 0.4f, 0.3f, 0.4f, 10, 0.3f},   {0.7f, 1, 0.7f, 1, 20, 1},
    {1.2f, 1.5f, 1.2f, 1.5f, 30, 1.5f}, {1.5f, 1.7f, 1.5f, 1.7f, 10, 2},      {-0.25f, 0.25f, 0.8f, 1, 3, 0.3f},
    {-0.5f, 0.5f, 1.8f, 2, 4, 0.4f},    {0.5f, 0.7f, -0.25f, 0.25f, 2, 0.3f}, {1.3f, 1.5f, -0.5f, 0.5f, 3, 0.4f}};

}  // namespace

void VibrationCameraEffect::StartVibration(VIBRATION_TYPE type) {
    // The order of the enum is the rank: MICRO can't interrupt LARGE, while an equal or higher
    // type starts afresh. NONE is the lowest, so it doesn't stop a running vibration.
    if (isVibrating_ && type < type_)
        return;
    type_ = type;
    passed_ = 0;
    InfluencedPosition = {};
    const auto index = static_cast<std::size_t>(type) - 1;  // NONE becomes the greatest of all
    isVibrating_ = index < std::size(kPresets);
    if (!isVibrating_)
        return;
    const Preset& preset = kPresets[index];
    SetVibrationParams(preset.swings, preset.seconds, Random::Range(preset.leastX, preset.mostX),
                       Random::Range(preset.leastY, preset.mostY));
}

void VibrationCameraEffect::SetVibrationParams(int swings, float seconds, float moveX, float moveY) {
    // OnUpdate divides by the swings, so there is at least one.
    swings_ = std::max(swings, 1);
    seconds_ = seconds;
    moveX_ = moveX;
    moveY_ = moveY;
}

void VibrationCameraEffect::OnUpdate() {
    if (!isVibrating_)
        return;
    passed_ += Time::SmoothDelta();
    // Tested before the divisions below, so a duration of 0 ends here.
    if (passed_ >= seconds_) {
        isVibrating_ = false;
        type_ = VIBRATION_TYPE::NONE;
        InfluencedPosition = {};
        return;
    }
    const float period = seconds_ / static_cast<float>(swings_), fade = 1 - passed_ / seconds_;
    // Half a sine wave in each period, lowered to run from -0.5 to 0.5 and back. LARGE has 10
    // swings in 2 seconds, a period of 0.2; after 1 second the fade squared is 0.25 and the wave
    // -0.5, so the offset is -0.125 of the move.
    const float wave = std::sin(Maths::Repeat(passed_, period) / period * Maths::kPi) - 0.5f;
    InfluencedPosition = Vector3(moveX_, moveY_, 0) * (fade * fade * wave);
}

// ---- Zoom

void ZoomCameraEffect::ZoomStart(float zoomTime, float targetDistance) {
    zoomTime_ = std::abs(zoomTime);
    distance_ = targetDistance;
    state_ = ZoomIn;
}
void ZoomCameraEffect::ZoomEnd(std::optional<float> zoomTime) {
    // Without a time of its own, the way back uses that of the way in.
    zoomTime_ = std::abs(zoomTime.value_or(zoomTime_));
    if (state_ != Standby)
        state_ = ZoomOut;
}

void ZoomCameraEffect::OnUpdate() {
    // Zoomed keeps its offset and stays valid, so the camera is held there until ZoomEnd.
    if (state_ != ZoomIn && state_ != ZoomOut)
        return;
    const float goal = state_ == ZoomIn ? distance_ : 0;
    const float whole = std::abs(distance_);
    float& now = InfluencedPosition.z;
    // The speed comes from the whole distance: 2 in 0.5 seconds makes 4 per second, and turning
    // back halfway takes half the time. A time of 0 jumps to the goal.
    now = zoomTime_ > 0 ? Maths::MoveTowards(now, goal, whole / zoomTime_ * Time::SmoothDelta()) : goal;
    // A distance of 0 gives no speed, so the state moves on without waiting for the goal.
    if (now == goal || whole == 0)
        state_ = state_ == ZoomIn ? Zoomed : Standby;
}

// ---- Lag

bool DelayCameraEffect::IsValid() const {
    return camera_ && lastPosition_ == camera_->Position();
}
void DelayCameraEffect::OnStart() {
    lastPosition_ = camera_->Position();
}
void DelayCameraEffect::Reset() {
    lastPosition_ = camera_->GetParent()->Position();
    InfluencedPosition = {};
}
void DelayCameraEffect::OnUpdate() {
    constexpr float kPartOfWay = 8 / 50.0f;
    const float parent = camera_->GetParent()->Position().x;
    // A fixed part for each frame, whatever its length. If the parent goes from 0 to 1, this
    // reaches 0.16 and the offset is 0.84.
    lastPosition_.x += (parent - lastPosition_.x) * kPartOfWay;
    InfluencedPosition = {parent - lastPosition_.x, 0, 0};
}
