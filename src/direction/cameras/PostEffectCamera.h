#pragma once
#include "core/Instances.h"

class Camera;

// Stands on the camera that gives the finished picture its colours.
class PostEffectCamera : public ComponentInstance<PostEffectCamera> {
public:
    float Depth() const;
    void SetDepth(float depth);  // what lies in front of it keeps its own colours

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
};
