/*
 * Declares a component that switches between three objects of its layout by a chest's state.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/Chest.h"

// Shows whether a reward waits.
class TreasureChest : public NorwendBehaviour {
public:
    void Show(Norwend::Models::Chest chest);

private:
    Bound<SceneObject> closed{"closed"}, waiting{"waiting"}, open{"open"};
};
