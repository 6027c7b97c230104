#pragma once
#include "ui/windows/PlainWindow.h"

// Where the battles between Norwends begin.
class NorwendBattleTopMenu : public PlainWindow {
public:
    void RequestTopInfo();  // asks for the player's data anew
};
