#pragma once
#include "engine/SceneObject.h"

// Lets a river flow.
class RiverMaterialHolder : public Component {
public:
    Setting<float> uv_scroll_speed{"uv_scroll_speed", 0.4f};  // a second

private:
    void OnFrame() override;
    float uv_scroll_ = 0;
};
