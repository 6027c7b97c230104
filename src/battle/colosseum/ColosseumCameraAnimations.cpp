/*
 * Flies the camera in two ways. The opening moves Depth and VerticalAngle a little each frame from
 * OnUpdate, which then places the camera by them. A skill's flight moves the rig above the camera
 * with a clip instead, and UseSkill keeps OnUpdate from placing the camera until the clip has
 * ended.
 */
#include <cmath>

#include "ColosseumCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "engine/Animation.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

// ---- The opening

void ColosseumCameraControl::RunOpeningAnimation() {
    openingDelay_ = 0.8f;
    Depth = 5.5f;
    VerticalAngle = 12;
    isOpening_ = true;
    wasInteractive_ = std::exchange(EnableInteractive, false);
}

// It rises first, then both come to rest.
void ColosseumCameraControl::UpdateOpening() {
    constexpr float kRise = 2, kBack = 8, kAlmost = 0.02f, kThere = 0.01f;
    const float step = Time::PhysicsStep();
    if (openingDelay_ > 0) {
        openingDelay_ -= step;
        return;
    }
    const float wayBack = Attribute.Depth - Depth, wayUp = Attribute.VerticalAngle - VerticalAngle;
    const float part = Maths::Clamp01(VerticalAngle / Attribute.VerticalAngle);
    // The nearer the angle is to its goal, the greater the share of the rest it takes: at 12 of 30
    // degrees part is 0.4, Lerp gives 43.2 and the sine is about 0.68; at the goal it is 1.
    const float rising = std::sin(Maths::Lerp(VerticalAngle, 90, part) * Maths::kDegreesToRadians);
    VerticalAngle += Maths::Clamp01(step * rising * kRise) * wayUp;
    Depth += Maths::Clamp01(step * kBack) * wayBack;
    if (wayBack < kAlmost) {
        OnOpeningAnimationFinishing.Raise();
        // Cleared at once, since later frames may come through here again before it rests.
        OnOpeningAnimationFinishing.Clear();
    }
    if (wayBack >= kThere || wayUp >= kThere)
        return;
    Depth = Attribute.Depth;
    VerticalAngle = Attribute.VerticalAngle;
    isOpening_ = false;
    EnableInteractive = wasInteractive_;
}

// ---- With a skill: from its user's place, as he looks

void ColosseumCameraControl::StartCameraAnimation(const SceneObject& user, std::uint32_t skillAnimationCode) {
    const std::string name = FormatText("{0:0000}", skillAnimationCode);
    if (UseSkill || !HasClip(name))
        return;
    UseSkill = true;
    Rig().SetPosition(user.Position());
    Rig().SetRotation(user.Rotation());
    flight_ = Root().Get<CameraComponent>().Start(PlaySkillAnimation(name));
}

Routine ColosseumCameraControl::PlaySkillAnimation(std::string name) {
    Player().Rewind(name);
    Player().Play(name);
    while (Player().IsPlaying(name))
        co_await NextFrame();
    Rig().SetLocalPose({});
    // Cleared before OnUpdate, which would otherwise return early and leave the camera unplaced.
    UseSkill = false;
    OnUpdate();
}
