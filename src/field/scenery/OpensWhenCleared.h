#pragma once
#include "engine/Component.h"

class Animation;
class SceneObject;

// The door of a vault. As soon as the boss of the dungeon is beaten it opens, and shows what it has kept. Whoever comes
// for the next boss finds it closed, though the place may have waited since the last one.
class OpensWhenCleared : public Component {
private:
    void OnShown() override;
    void OnFrame() override;
    static bool IsCleared();

    Bound<Animation> leaf{"leaf"};
    Bound<SceneObject> inside{"inside"};
    bool isOpen_ = false;
};
