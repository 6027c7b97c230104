#pragma once
#include "engine/Scene.h"

// An object of the world that a test needs to be there, with nothing but its data:
//
//     auto& mob = InWorld<Zoz::MobFieldData>();
template <class Data>
Data& InWorld() {
    return currentScene->Root().AddChild(TypeOf<Data>().name).template Add<Data>();
}
