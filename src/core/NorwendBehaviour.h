#pragma once
#include "engine/SceneObject.h"

// The common base of nearly every component of the game.
class NorwendBehaviour : public Component {
public:
    // Hides the component's object now and removes it at the end of the frame.
    void DeleteThisObject();
};
