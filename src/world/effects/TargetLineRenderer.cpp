/*
 * Keeps a red line between its object and a target. OnWake sets up the line, SetTarget switches
 * line and component on or off, and each physics step moves both ends.
 */
#include "TargetLineRenderer.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"

COMPONENT(TargetLineRenderer);

void TargetLineRenderer::OnWake() {
    constexpr float kWidth = 0.05f;
    constexpr Color kRed{1, 0, 0, 1};
    const auto material = Shared<Material>::Make();
    material->shader = "Quorve/Norwend/Effect/Transparent";
    line_ = GetObject().Require<LineRenderer>();
    line_->sharedMaterials = {material};
    line_->castsShadows = false;
    line_->startWidth = line_->endWidth = kWidth;
    line_->startColor = line_->endColor = kRed;
}

void TargetLineRenderer::SetTarget(ObjectOrNull target) {
    target_ = target.Get();
    SetEnabled(static_cast<bool>(target_));
    // There is no line yet if this is called before OnWake.
    if (line_)
        line_->SetEnabled(static_cast<bool>(target_));
}

void TargetLineRenderer::OnPhysicsStep() {
    // Checked anew at each step, before the target's position is read.
    if (!target_)
        return ClearTarget();
    line_->positions = {GetObject().Position() + FromOffset, target_->Position() + ToOffset};
}
