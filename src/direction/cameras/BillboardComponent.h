#pragma once
#include "core/NorwendBehaviour.h"

// Faces the main camera. Where there is none, its object isn't seen.
class BillboardComponent : public NorwendBehaviour {
public:
    enum class Mode { Default, Full, Vertical };  // as the camera stands; a plane that lies; upright
    Setting<Mode> mode{"mode"};
    Ref<SceneObject> CameraTransform;

private:
    void OnShown() override;
    void OnFrame() override;
};
