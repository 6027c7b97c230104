#pragma once
#include "engine/SceneObject.h"

// Lets a bullet spin while it flies.
class BulletSpinController : public Component {
public:
    void SetBulletTransform(SceneObject& bullet) { bulletTransform.Set(&bullet); }
    void Initialize(float rotation_num, float rotation_angle_z);  // degrees a second, and how far it leans over

private:
    void OnPhysicsStep() override;
    Bound<SceneObject> bulletTransform{"bulletTransform", Absent};
    float rotationAnglePerSec_ = 0, angleY_ = 0;
};
