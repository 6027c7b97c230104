#pragma once
#include "engine/Component.h"

class Animation;
class SceneObject;

// The door of a vault. As soon as the boss of the dungeon is beaten it opens, and shows what it has kept.
class OpensWhenCleared : public Component {
private:
    void OnFrame() override;

    Bound<Animation> leaf{"leaf"};
    Bound<SceneObject> inside{"inside"};
    bool isOpen_ = false;
};
