#pragma once
#include "direction/cameras/CameraControl.h"

// In scenes the script puts the camera somewhere; it looks at its target, if it has one.
class EventSceneCameraControl : public CameraControl {
public:
    using CameraControl::CameraControl;
    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void InitializeCameraPosition() override {}
};
