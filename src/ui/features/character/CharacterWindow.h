#pragma once
#include "ui/framework/WindowBase.h"

// The player's characters.
class CharacterWindow : public WindowBase {
public:
    void SetFilterButtonActive(bool active);
    void SetSortButtonActive(bool active);
};
