#pragma once
#include "core/LayerUtility.h"
#include "engine/Collider.h"
#include "engine/Scene.h"

// An object of the world that a test needs to be there, with nothing but its data:
//
//     auto& mob = InWorld<Zoz::MobFieldData>();
template <class Data>
Data& InWorld() {
    return currentScene->Root().AddChild(TypeOf<Data>().name).template Add<Data>();
}

// A plain on which everybody can stand.
inline void LayGround(float height = 0) {
    auto& ground = currentScene->Root().AddChild("Ground");
    ground.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    ground.SetPosition({0, height - 1, 0});
    ground.Add<BoxCollider>().size = Vector3(800, 2, 800);
}
