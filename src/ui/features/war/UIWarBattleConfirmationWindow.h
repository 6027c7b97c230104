#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class WarModelEnemyPlayerInfo;
}

// The enemy about to be attacked. Its buttons answer through WarModel::RequestStartBattle.
class UIWarBattleConfirmationWindow : public PlainWindow {
public:
    void Setup(const Shared<Norwend::Models::WarModelEnemyPlayerInfo>& enemyDetailInfo, bool isInBattle);
};
