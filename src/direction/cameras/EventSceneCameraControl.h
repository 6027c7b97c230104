#pragma once
#include <optional>

#include "direction/cameras/CameraControl.h"
#include "direction/cameras/UprightFraming.h"

// In scenes the script puts the camera somewhere; it looks at its target, if it has one. On an upright screen what is
// seen differs from that.
class EventSceneCameraControl : public CameraControl {
public:
    using CameraControl::CameraControl;
    EventSceneCameraControl(SceneObject& cameraRoot, EventSceneSystem& scene);
    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void InitializeCameraPosition() override {}

    // ---- As the script has it
    void CutTo(Vector3 position, Vector3 angles);
    void MoveTo(Vector3 position);
    void TurnTo(Vector3 angles);
    Vector3 Angles() const { return rotation_.Angles(); }  // each 0 to 360, whatever the script has said

private:
    Vector3 position_ = Root().LocalPosition();
    Quaternion rotation_ = Root().LocalRotation();
    std::optional<UprightFraming> framing_;
};
