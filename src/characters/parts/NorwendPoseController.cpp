/*
 * Turns a body a part of the way in each frame towards the slope that the ground below its four
 * feet makes, and can take that turn off the spine again in the late frame.
 */
#include "NorwendPoseController.h"

#include "engine/ComponentType.h"
#include "world/objects/Places.h"

COMPONENT(NorwendPoseController);

Vector3 NorwendPoseController::GroundUnder(Vector3 foot) const {
    constexpr float kDeepest = 2;
    const auto ground = Places::Below(GetObject().ToWorld(foot), 0, kDeepest);
    // If all four feet find nothing, they share this point and the slope comes out as zero.
    return ground ? ground->point : GetObject().Position();
}

void NorwendPoseController::OnFrame() {
    Vector3 ground[4];
    for (int i = 0; i < 4; ++i)
        ground[i] = GroundUnder(FootPoint[i]);
    // The cross product of the two diagonals; the order of the feet makes it point up.
    const Vector3 slope = Cross((ground[0] - ground[1]).Normalized(), (ground[2] - ground[3]).Normalized());
    if (slope == Vector3())  // nothing is below it
        return;
    up_ = Lerp(up_, Lerp(Vector3::Up(), slope, Weight), Speed);
    const Vector3 forward = GetObject().Forward(), along = Cross(GetObject().Right(), up_);
    GetObject().LookAt(GetObject().Position() + Vector3(forward.x, along.y, forward.z), up_);
}

void NorwendPoseController::OnLateFrame() {
    if (IsSpineControl && Spine)
        Spine->SetLocalRotation(Spine->LocalRotation() * GetObject().LocalRotation().Inverse());
}
