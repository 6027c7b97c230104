/*
 * Holds the two sprites between which the favourite flag chooses.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Sprite;

class UIFavoriteButton : public NorwendBehaviour {
public:
    Bound<Sprite> LockButton{"LockButton"}, UnLockButton{"UnLockButton"};
    void ApplyLockSprite(bool favorite);
};
