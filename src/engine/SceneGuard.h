#pragma once
// Only for the engine: calls what components do so that a failure is logged under its name and ends there.
#include "Log.h"
#include "Scene.h"

template <class F>
void Guard(const char* callback, Component& component, F call) {
    try {
        call();
    } catch (...) {
        Log::Caught(std::string(component.Type().name) + "::" + callback);
    }
}

// Calls every shown component of an object, until one of them takes the object away.
template <class F>
void GuardAll(const char* callback, Ref<SceneObject> object, F call) {
    if (!object)
        return;
    const std::vector<Ref<Component>> components(object->Components().begin(), object->Components().end());
    for (const Ref<Component>& component : components)
        if (object && component && component->IsShown())
            Guard(callback, *component, [&] { call(*component); });
}
