#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// How a war round stands, or has ended.
class UIWarRoundResultWindow : public PlainWindow {
public:
    void PlayIntermediateAnnouncement(
        const Norwend::Network::mission_protocol::war_group_information_struct& selfGroupInfo,
        const Norwend::Network::mission_protocol::war_group_information_struct& enemyGroupInfo, std::uint64_t selfScore,
        const std::vector<Norwend::Network::mission_protocol::war_other_player_result_struct>& otherPlayers);
    void PlayResultAnnouncement(
        const Norwend::Network::mission_protocol::war_group_information_struct& selfGroupInfo,
        const Norwend::Network::mission_protocol::war_group_information_struct& enemyGroupInfo, std::uint64_t selfScore,
        const std::vector<Norwend::Network::mission_protocol::war_other_player_result_struct>& otherPlayers);
};
