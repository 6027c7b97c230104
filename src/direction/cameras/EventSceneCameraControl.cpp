#include "EventSceneCameraControl.h"

bool EventSceneCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    VerticalAngle = attributes.VerticalAngle;
    SetFieldOfView(attributes.FieldOfView);
    return true;
}

void EventSceneCameraControl::OnUpdate() {
    if (const auto target = cameraTargetObject())
        Root().LookAt(target->Position() + CameraTargetPositionOffset);
}
