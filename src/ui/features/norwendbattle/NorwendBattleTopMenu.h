#pragma once
#include "ui/framework/WindowBase.h"

// Where the battles between Norwends begin.
class NorwendBattleTopMenu : public WindowBase {
public:
    void RequestTopInfo();  // asks for the player's data anew
};
