#include "CutsceneCamera.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(CutsceneCamera);
COMPONENT(MayaCameraConverter);

void CutsceneCamera::OnShown() {
    previousPosition_ = GetObject().Position();
}

void CutsceneCamera::LookAt(const SceneObject& target) {
    const float roll = !IsApplyYUp          ? 0
                       : IsApplyYUp_Curve   ? ApplyYUp_CurveValue
                       : IsApplyYUp_TargetZ ? target.Angles().z
                                            : GetObject().Angles().z;
    GetObject().LookAt(target.Position());
    GetObject().SetRotation(GetObject().Rotation() * Quaternion::Euler(0, 0, roll));
}

void CutsceneCamera::OnLateFrame() {
    const Vector3 position = GetObject().Position();
    switch (std::exchange(CameraMode, eCameraMode::NonTarget)) {
        case eCameraMode::MoveDirection:
            if (const Vector3 way = position - previousPosition_; way.SquaredLength() > 0)
                GetObject().LookAt(position + way, IsApplyYUp ? GetObject().Up() : Vector3::Up());
            break;
        case eCameraMode::WorldTarget:
            if (WorldTarget)
                LookAt(*WorldTarget);
            break;
        case eCameraMode::LocalTarget:
            if (LocalTarget)
                LookAt(*LocalTarget);
            break;
        case eCameraMode::NonTarget:
            break;
    }
    IsApplyYUp = false;
    previousPosition_ = position;
}

void MayaCameraConverter::OnLateFrame() {
    if (auto* camera = GetObject().FindBelow<Camera>()) {
        const Vector3 scale = GetObject().LocalScale();
        camera->nearPlane = scale.x;
        camera->farPlane = scale.y;
        camera->fieldOfView = scale.z;
    }
}
