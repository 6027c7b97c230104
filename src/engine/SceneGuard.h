#pragma once
// Only for the engine: calls a callback so that its failure is logged under its name and ends there.
#include "Log.h"
#include "Scene.h"

template <class F>
void Scene::Guard(const char* callback, Component& component, F call) {
    try {
        call();
    } catch (...) {
        Log::Caught(std::string(component.Type().name) + "::" + callback);
    }
}
