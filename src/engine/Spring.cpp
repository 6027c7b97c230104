#include "Spring.h"

#include "ComponentType.h"
#include "Panel.h"
#include "Time.h"

void Spring::Restart(Vector3 newTarget, float newStrength) {
    target = newTarget;
    strength = newStrength;
    isHeld = false;
    SetEnabled(true);
}

// A part of the way for each moment, whatever the length of the frame. The last tenth of a pixel is one step.
void Spring::OnFrame() {
    if (isHeld)
        return;
    const Vector3 from = GetObject().LocalPosition();
    const Vector3 next = from + (target - from) * (1 - std::exp(-strength * Time::UnscaledDelta()));
    const bool arrives = Distance(next, target) < 0.1f;
    MoveTo(arrives ? target : next);
    if (!arrives)
        return;
    SetEnabled(false);
    onFinished();
}

SpringPosition& SpringPosition::Begin(SceneObject& object, Vector3 target, float strength) {
    auto& spring = object.Require<SpringPosition>();
    spring.Restart(target, strength);
    return spring;
}

void SpringPosition::MoveTo(Vector3 position) {
    GetObject().SetLocalPosition(position);
}

SpringPanel& SpringPanel::Begin(SceneObject& object, Vector3 target, float strength) {
    auto& spring = object.Require<SpringPanel>();
    spring.Restart(target, strength);
    return spring;
}

void SpringPanel::MoveTo(Vector3 position) {
    auto& object = GetObject();
    const Vector3 way = position - object.LocalPosition();
    object.SetLocalPosition(position);
    if (auto* panel = object.Find<Panel>())
        panel->clipOffset = panel->clipOffset - Vector2(way);
}

COMPONENT(Spring);
COMPONENT(SpringPosition);
COMPONENT(SpringPanel);
