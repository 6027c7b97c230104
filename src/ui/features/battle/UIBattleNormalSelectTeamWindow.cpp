#include "UIBattleNormalSelectTeamWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "protocol/SenderClient.h"

COMPONENT(UIBattleNormalSelectTeamWindow);

void UIBattleNormalSelectTeamWindow::SetUp() {
    NOT_BUILT("UIBattleNormalSelectTeamWindow::SetUp");
    Norwend::Zoz::NetworkManager::SenderCL([](auto& sender) { sender.C2A_battle_response_select_team(0); });
    Close();
}
