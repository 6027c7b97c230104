#pragma once
#include "ui/windows/WindowBase.h"

// Which of his teams the player sends into the battle that he has met.
class UIBattleNormalSelectTeamWindow : public WindowBase {
public:
    void SetUp();
};
