#pragma once
#include "engine/AnimationClip.h"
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

// How far the picture on a character's eyes is shifted in the course of a movement.
struct EyeAnimationClip : Asset {
    AnimationClip::Curve EyeU, EyeV;
    Vector2 At(float time) const { return {EyeU.At(time).x, EyeV.At(time).x}; }
};
