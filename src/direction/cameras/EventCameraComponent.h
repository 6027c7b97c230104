#pragma once
#include "engine/SceneObject.h"

class Camera;

// The camera of scenes.
class EventCameraComponent : public Component {
public:
    Ref<Camera> EventCamera() const;  // of the child with its tag
    void SyncMainCamera();            // goes where the normal one is
};
