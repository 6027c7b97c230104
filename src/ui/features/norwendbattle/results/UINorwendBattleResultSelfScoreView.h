#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"
#include "protocol/norwendbattle_team_member_result_struct.h"

class Label;
class ProgressBar;

// What the player has done in a battle, of one kind.
class UINorwendBattleSelfScoreListCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Network::mission_protocol::norwendbattle_personalscore_struct& score);

private:
    Bound<Label> scoreNameLabel{"scoreNameLabel"}, scoreCountlabel{"scoreCountlabel"},
        scoreTotalLabel{"scoreTotalLabel"};
};

// The player's own result: his scores come one by one, then his experience counts up.
class UINorwendBattleResultSelfScoreView : public NorwendBehaviour {
public:
    using Result = Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct;
    void StartScoreView(std::uint32_t before_exp, std::uint32_t reward_exp, const Result& self_result);
    void RequestSkip() { isInSkip = true; }  // the rest at once

private:
    using Cell = UINorwendBattleSelfScoreListCell;
    void OnHidden() override { DeleteAll(); }
    void DeleteAll();
    Routine Present(std::uint32_t before, std::uint32_t gain, Result result);
    void ShowExperience(std::uint64_t experience);

    Template<Cell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> cellGrid{"cellGrid"}, cellComingRoot{"cellComingRoot"}, expRootObj{"expRootObj"},
        noScoreObj{"noScoreObj", Absent};
    Bound<Label> battleScoreTotalLabel{"battleScoreTotalLabel"}, playerExpTotalLabel{"playerExpTotalLabel"},
        playerNowLvLabel{"playerNowLvLabel"}, nextLvLeftLabel{"nextLvLeftLabel"};
    Bound<ProgressBar> expProgressBar{"expProgressBar"};
    std::vector<Ref<Cell>> displayingCell;
    RoutineHandle selfPlayerScoreShowRoutine;
    bool isInSkip = false;
};
