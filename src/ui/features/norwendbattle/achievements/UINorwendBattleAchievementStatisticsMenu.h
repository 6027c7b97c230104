#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/norwendbattle_achievement_game_detail.h"

class Label;

// The player's record in battles of one type.
class UINorwendBattleRecord : public NorwendBehaviour {
public:
    using Detail = Norwend::Network::mission_protocol::norwendbattle_achievement_game_detail;
    void Setup(const std::vector<Detail>& details, bool isPvE);

private:
    Bound<Label> killCountLabel{"killCountLabel"}, deadCountLabel{"deadCountLabel"}, killRateLabel{"killRateLabel"},
        winCountLabel{"winCountLabel"}, loseCountLabel{"loseCountLabel"}, drawCountLabel{"drawCountLabel", Absent},
        winningRateLabel{"winningRateLabel"};
};

// The same for both types.
class UINorwendBattleAchievementStatisticsMenu : public NorwendBehaviour {
public:
    void Setup(const std::vector<UINorwendBattleRecord::Detail>& details) {
        pve->Setup(details, true);
        pvp->Setup(details, false);
    }

private:
    Bound<UINorwendBattleRecord> pve{"pve"}, pvp{"pvp"};
};
