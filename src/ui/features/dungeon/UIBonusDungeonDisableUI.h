#pragma once
#include "core/NorwendBehaviour.h"

class Button;

// Some buttons mean nothing in areas where the player may stay for some time only: they are locked until he has left.
class UIBonusDungeonDisableUI : public NorwendBehaviour {
public:
    BoundList<Button> disabledButtons{"disabledButtons", 0};

private:
    void OnShown() override;
    void LockButtons();
};
