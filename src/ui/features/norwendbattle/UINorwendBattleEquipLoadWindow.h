#pragma once
#include "ui/framework/PlainWindow.h"

// Builds the player's Norwends for the battle.
class UINorwendBattleEquipLoadWindow : public PlainWindow {
public:
    void Setup();
};
