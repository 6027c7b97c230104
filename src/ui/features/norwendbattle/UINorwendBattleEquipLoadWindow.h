#pragma once
#include "ui/windows/PlainWindow.h"

// Builds the player's Norwends for the battle.
class UINorwendBattleEquipLoadWindow : public PlainWindow {
public:
    void Setup();
};
