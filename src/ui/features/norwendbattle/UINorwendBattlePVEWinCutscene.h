#pragma once
#include "engine/Callback.h"
#include "protocol/norwendbattle_team_member_result_struct.h"
#include "ui/windows/WindowBase.h"

// The winners line up after a boss has fallen.
class UINorwendBattlePVEWinCutscene : public WindowBase {
public:
    using Members = std::vector<Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct>;
    void Setup(const Members& memberscores, const Callback<>& onFinished);
};
