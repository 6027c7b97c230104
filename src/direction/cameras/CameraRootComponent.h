#pragma once
#include "engine/SceneObject.h"

class CameraComponent;
class EventCameraComponent;

// The top of the cameras of the world ("CameraRoot"): the normal one, and that of scenes. Its default build is the
// whole rig.
class CameraRootComponent : public Component {
public:
    Bound<CameraComponent> NormalCameraRoot{"NormalCameraRoot", Absent};
    Bound<EventCameraComponent> EventCameraRoot{"EventCameraRoot", Absent};

    void Activate();  // the normal one
    void Deactivate();
    void SwitchEventCamera(bool isSwitch);

private:
    void OnDefaultBuild() override;
    void OnWake() override { Activate(); }
};
