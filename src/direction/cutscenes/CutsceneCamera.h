#pragma once
#include "core/NorwendBehaviour.h"

// Aims a camera of a cutscene at the end of each frame, as clips have asked for within it.
class CutsceneCamera : public NorwendBehaviour {
public:
    enum class eCameraMode { NonTarget, LocalTarget, WorldTarget, MoveDirection };
    eCameraMode CameraMode = eCameraMode::NonTarget;
    Bound<SceneObject> LocalTarget{"LocalTarget", Absent};
    Ref<SceneObject> WorldTarget;
    bool IsApplyYUp = false;  // tilted: by the value, as the target is, or as it stands
    bool IsApplyYUp_TargetZ = false, IsApplyYUp_Curve = false;
    float ApplyYUp_CurveValue = 0;

private:
    void OnShown() override;
    void OnLateFrame() override;
    void LookAt(const SceneObject& target);
    Vector3 previousPosition_;
};

// Lets an animated scale steer the camera below it: near and far plane, and how wide it sees.
class MayaCameraConverter : public Component {
    void OnLateFrame() override;
};
