#pragma once
#include "engine/Rendering.h"

// A character's eyes: the picture on them, which is shifted to move them.
class EyeController : public Component {
public:
    Setting<Shared<Material>> TargetMaterial{"TargetMaterial"};
    void SetOffset(Vector2 offset);  // before its first frame, and on a model without such eyes, nothing happens

private:
    void OnFirstFrame() override;
    Shared<Material> internalMaterial_;  // this model's own
};
