#pragma once
#include "engine/SceneObject.h"

class CameraComponent;

// The top of the cameras of the world ("CameraRoot"): the normal one, and that of scenes.
class CameraRootComponent : public Component {
public:
    Bound<CameraComponent> NormalCameraRoot{"NormalCameraRoot", Absent};

    void Activate();  // the normal one
    void Deactivate();
    void SwitchEventCamera(bool isSwitch);
};
