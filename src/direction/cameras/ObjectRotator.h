#pragma once
#include "engine/SceneObject.h"

// Turns its object about an axis of its own, for ever.
class ObjectRotator : public Component {
public:
    Setting<Vector3> Axis{"Axis", {0, 1, 0}};
    Setting<float> AnglePerSeconds{"AnglePerSeconds"};

    void Set(Vector3 axis, float anglePerSeconds);
    void Set(const Quaternion& turnOfSecond);
    void Set(Vector3 anglesOfSecond) { Set(Quaternion::Euler(anglesOfSecond)); }

private:
    void OnFrame() override;
};
