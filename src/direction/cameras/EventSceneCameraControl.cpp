#include "EventSceneCameraControl.h"

#include <cmath>

#include "engine/Interface.h"

EventSceneCameraControl::EventSceneCameraControl(SceneObject& cameraRoot, EventSceneSystem& scene)
    : CameraControl(cameraRoot), framing_(scene) {}

bool EventSceneCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    VerticalAngle = attributes.VerticalAngle;
    SetFieldOfView(attributes.FieldOfView);
    return true;
}

void EventSceneCameraControl::CutTo(Vector3 position, Vector3 angles) {
    MoveTo(position);
    TurnTo(angles);
    if (framing_)
        framing_->Cut();
}
void EventSceneCameraControl::MoveTo(Vector3 position) {
    position_ = position;
    Root().SetLocalPosition(position);
}
void EventSceneCameraControl::TurnTo(Vector3 angles) {
    rotation_ = Quaternion::Euler(angles);
    Root().SetLocalRotation(rotation_);
}

void EventSceneCameraControl::OnUpdate() {
    constexpr float kWideScreen = 16.0f / 9, kTurn = 0.08f;
    MoveTo(position_);
    Root().SetLocalRotation(rotation_);
    if (const auto target = cameraTargetObject()) {
        Root().LookAt(target->Position() + CameraTargetPositionOffset);
        rotation_ = Root().LocalRotation();
    }
    const auto* camera = Camera::Main();
    if (!framing_ || !camera || !Display::IsUpright())
        return;
    const auto half = [](float degrees) { return std::tan(degrees / 2 * Maths::kDegreesToRadians); };
    const Vector2 screen = Display::Size();
    const float above = half(camera->fieldOfView);
    framing_->Apply(Root(), {above * screen.x / screen.y, above, half(FieldOfView()) * kWideScreen},
                    InThisFrame(kTurn));
}
