/*
 * Leans its object over once, then turns the bullet inside it a little further with each physics
 * step.
 */
#include "BulletSpinController.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(BulletSpinController);

void BulletSpinController::Initialize(float rotation_num, float rotation_angle_z) {
    rotationAnglePerSec_ = rotation_num;
    angleY_ = 0;
    GetObject().SetLocalAngles({0, 0, rotation_angle_z});
    GetObject().SetActive(true);
    if (bulletTransform)
        bulletTransform->SetActive(true);
}

void BulletSpinController::OnPhysicsStep() {
    // Wraps round at 360: 350 plus 720 * 0.02 is 364.4, which becomes 4.4.
    angleY_ = Maths::Repeat(angleY_ + rotationAnglePerSec_ * Time::PhysicsStep(), 360);
    if (bulletTransform)
        bulletTransform->SetLocalAngles({0, angleY_, 0});
}
