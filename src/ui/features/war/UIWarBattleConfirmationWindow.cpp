#include "UIWarBattleConfirmationWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarBattleConfirmationWindow::Setup(const Shared<Norwend::Models::WarModelEnemyPlayerInfo>& /*enemyDetailInfo*/,
                                          bool /*isInBattle*/) {
    NOT_BUILT("UIWarBattleConfirmationWindow::Setup");
}

COMPONENT(UIWarBattleConfirmationWindow);
