#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Camera.h"

// A flat mirror: its object's upper side shows who stands before it, as the main camera sees it.
class MirrorReflection : public NorwendBehaviour {
public:
    Setting<int> renderTextureSize{"renderTextureSize", 256};  // how high its picture is
    Setting<float> clipPlaneOffset{"clipPlaneOffset", 0.01f};
    Setting<bool> Call_StartRef{"Call_StartRef"};  // else it is blind
    Setting<int> layers{"layers", 0x30000001};     // that it shows

private:
    void OnHidden() override;
    void OnLateFrame() override;
    void Begin();
    void Follow(Camera& eye);

    Ref<Camera> eye_;
};
