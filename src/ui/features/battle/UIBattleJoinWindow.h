#pragma once
#include "ui/windows/PlainWindow.h"

// Somebody fights already: the player may join him or watch.
class UIBattleJoinWindow : public PlainWindow {
public:
    void SetUp(bool canJoin, bool canVisit);
};
