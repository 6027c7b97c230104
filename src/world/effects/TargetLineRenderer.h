#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"

class LineRenderer;

// A thin red line from its object to a target, as long as that is there.
class TargetLineRenderer : public Component {
public:
    Vector3 FromOffset{0, 1.5f, 0}, ToOffset{0, 1, 0};
    void SetTarget(ObjectOrNull target);
    void ClearTarget() { SetTarget(nullptr); }
    Ref<SceneObject> TargetObject() const { return target_; }

private:
    void OnWake() override;
    void OnPhysicsStep() override;
    Ref<LineRenderer> line_;
    Ref<SceneObject> target_;
};
