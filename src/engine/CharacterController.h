#pragma once
#include "Collider.h"

// An upright capsule that walks: it slides along walls, climbs steps and gentle slopes, and stands on the ground. Code
// moves it; gravity is the caller's.
class CharacterController : public Collider {
public:
    Setting<Vector3> center{"center"};
    Setting<float> radius{"radius", 0.5f}, height{"height", 2.0f};  // the height holds both round ends
    Setting<float> slopeLimit{"slopeLimit", 45.0f};                 // degrees; steeper ground is a wall
    Setting<float> stepOffset{"stepOffset", 0.3f};                  // the highest step that it climbs
    Setting<float> skinWidth{"skinWidth", 0.08f};                   // ground that near counts as ground

    void Move(Vector3 motion);
    bool IsGrounded() const { return static_cast<bool>(ground_); }  // after the last move
    // It is where its last move has left it, and so is what it stands on: it stays there without another one.
    bool IsResting() const;

    ColliderForm FormOf(Vector3 scale) const override;
    ColliderForm FormAt(const Pose& world) const override;  // always upright

private:
    Ref<Collider> ground_;
    ColliderForm groundForm_{};  // in the world, at the last move
    Vector3 restsAt_;
};
