#pragma once
#include "engine/SceneObject.h"

// Tilts a Norwend to the slope under its four feet.
class NorwendPoseController : public Component {
public:
    float Weight = 1;  // 0: it stays upright

    Setting<float> Speed{"Speed", 0.2f};  // the part of the way to the new slope that it goes in a frame
    Setting<bool> IsSpineControl{"IsSpineControl"};
    Bound<SceneObject> Spine{"Spine", Absent};  // stays upright then
    // Two and two of them lie across from each other.
    Setting<Vector3> FootPoint[4]{Setting<Vector3>{"FootPoint0", Vector3(-0.2f, 0.4f, -0.2f)},
                                  Setting<Vector3>{"FootPoint1", Vector3(0.2f, 0.4f, 0.2f)},
                                  Setting<Vector3>{"FootPoint2", Vector3(-0.2f, 0.4f, 0.2f)},
                                  Setting<Vector3>{"FootPoint3", Vector3(0.2f, 0.4f, -0.2f)}};

private:
    void OnFrame() override;
    void OnLateFrame() override;
    Vector3 GroundUnder(Vector3 foot) const;
    Vector3 up_ = Vector3::Up();
};
