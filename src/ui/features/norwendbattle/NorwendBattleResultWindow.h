#pragma once
#include "protocol/norwendbattle_award_struct.h"
#include "protocol/norwendbattle_team_member_result_struct.h"
#include "ui/windows/PlainWindow.h"

// How a battle between Norwends has ended, as the server tells it.
struct NorwendBattleResult {
    using StackItems = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    std::uint32_t gamecode = 0, selfId = 0;  // the player's account
    std::uint32_t before_exp = 0, reward_exp = 0;
    std::vector<Norwend::Network::mission_protocol::norwendbattle_award_struct> awards{};
    std::vector<Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct> memberscores{};
    StackItems rewards{}, extralRewards{};
};

// Shows it. The player returns to the field when it closes.
class NorwendBattleResultWindow : public PlainWindow {
public:
    void Setup(const NorwendBattleResult& result, bool showBackground);
    void SetupSimple();  // of the first steps
    void Close() override;
};
