#include "UIWarRoundResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarRoundResultWindow::PlayIntermediateAnnouncement(
    const Norwend::Network::mission_protocol::war_group_information_struct& /*selfGroupInfo*/,
    const Norwend::Network::mission_protocol::war_group_information_struct& /*enemyGroupInfo*/,
    std::uint64_t /*selfScore*/,
    const std::vector<Norwend::Network::mission_protocol::war_other_player_result_struct>& /*otherPlayers*/) {
    NOT_BUILT("UIWarRoundResultWindow::PlayIntermediateAnnouncement");
}
void UIWarRoundResultWindow::PlayResultAnnouncement(
    const Norwend::Network::mission_protocol::war_group_information_struct& /*selfGroupInfo*/,
    const Norwend::Network::mission_protocol::war_group_information_struct& /*enemyGroupInfo*/,
    std::uint64_t /*selfScore*/,
    const std::vector<Norwend::Network::mission_protocol::war_other_player_result_struct>& /*otherPlayers*/) {
    NOT_BUILT("UIWarRoundResultWindow::PlayResultAnnouncement");
}

COMPONENT(UIWarRoundResultWindow);
