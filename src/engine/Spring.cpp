#include "Spring.h"

#include "ComponentType.h"
#include "Panel.h"
#include "Time.h"

// A part of the way for each moment, whatever the length of the frame. The last tenth of a pixel is one step.
static Vector3 Approach(Vector3 from, Vector3 to, float strength) {
    const Vector3 next = from + (to - from) * (1 - std::exp(-strength * Time::UnscaledDelta()));
    return Distance(next, to) < 0.1f ? to : next;
}

template <class T>
static T& BeginSpring(SceneObject& object, Vector3 target, float strength) {
    T& spring = object.Require<T>();
    spring.target = target;
    spring.strength = strength;
    spring.SetEnabled(true);
    return spring;
}

template <class T>
static void EndSpring(T& spring) {
    spring.SetEnabled(false);
    const Callback<> finished = spring.onFinished;
    finished();
}

SpringPosition& SpringPosition::Begin(SceneObject& object, Vector3 target, float strength) {
    return BeginSpring<SpringPosition>(object, target, strength);
}

void SpringPosition::OnFrame() {
    auto& object = GetObject();
    object.SetLocalPosition(Approach(object.LocalPosition(), target, strength));
    if (object.LocalPosition() == target)
        EndSpring(*this);
}

SpringPanel& SpringPanel::Begin(SceneObject& object, Vector3 target, float strength) {
    return BeginSpring<SpringPanel>(object, target, strength);
}

void SpringPanel::OnFrame() {
    auto& object = GetObject();
    const Vector3 before = object.LocalPosition();
    object.SetLocalPosition(Approach(before, target, strength));
    if (auto* panel = object.Find<Panel>())
        panel->SetClipOffset(panel->clipOffset - Vector2(object.LocalPosition() - before));
    if (object.LocalPosition() == target)
        EndSpring(*this);
}

COMPONENT(SpringPosition);
COMPONENT(SpringPanel);
