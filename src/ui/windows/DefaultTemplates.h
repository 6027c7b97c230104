#pragma once
#include "engine/Assets.h"
#include "engine/SceneObject.h"

// Templates for the windows and interface parts that have no layout file: the class of each with a child for every
// member. A PlainWindow stands for the few windows without a class, which nothing in the game opens. Called once, at
// the start.
void AddDefaultTemplates();

// For owners that need a part of the interface before any content is there: out of its layout file in the program, else
// of its class's members.
template <class T>
T& MakeBuiltIn(SceneObject& parent, std::string_view path, bool active = true) {
    if (const auto layout = std::dynamic_pointer_cast<Prefab>(Assets::LoadFile(path)))
        return layout->Make(parent, active).template Get<T>();
    return Build<T>(parent, TypeOf<T>().name, active);
}
