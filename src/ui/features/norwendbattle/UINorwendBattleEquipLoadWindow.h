#pragma once
#include "ui/framework/WindowBase.h"

// Builds the player's Norwends for the battle.
class UINorwendBattleEquipLoadWindow : public WindowBase {
public:
    void Setup();
};
