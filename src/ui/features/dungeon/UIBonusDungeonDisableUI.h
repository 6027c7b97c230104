#pragma once
#include "core/NorwendBehaviour.h"

class Button;

// Some buttons mean nothing in areas where the player may stay for some time only.
class UIBonusDungeonDisableUI : public NorwendBehaviour {
public:
    BoundList<Button> disabledButtons{"disabledButtons", 0};

private:
    void OnFirstFrame() override;
};
