#pragma once
#include "world/effects/HeldEffect.h"

class SceneObject;

// An effect in the show of a war's results: it belongs to a place of the window, and lies with that over what is
// behind.
class WarResultEffect : public HeldEffect {
public:
    void PlayIn(SceneObject& place, int id);  // 0: none
};
