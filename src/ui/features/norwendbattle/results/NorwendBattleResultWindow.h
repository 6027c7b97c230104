/*
 * Declares the data of a finished battle and the window that presents it. A caller fills a
 * NorwendBattleResult and passes it to Setup, or calls SetupSimple, which needs none; both start a
 * routine held in show_. Two clocks run side by side, one for the current step and one for the
 * whole window. The remaining state is worked out once in Setup and then only read while the steps
 * follow each other.
 */
#pragma once
#include "models/norwendbattle/NorwendBattleResultInfos.h"
#include "protocol/norwendbattle_award_struct.h"
#include "protocol/norwendbattle_team_member_result_struct.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Label;
class UINorwendBattleAwardView;
class UINorwendBattleDifficultyIcon;
class UINorwendBattleResultSelfScoreView;

// How a battle between Norwends has ended, as the server tells it.
struct NorwendBattleResult {
    using StackItems = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    std::uint32_t gamecode = 0, selfId = 0;  // the player's account
    std::uint32_t before_exp = 0, reward_exp = 0;
    std::vector<Norwend::Network::mission_protocol::norwendbattle_award_struct> awards{};
    std::vector<Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct> memberscores{};
    StackItems rewards{}, extralRewards{};
};

// Shows it: won or lost, the player's scores, then awards and rewards. The player returns to the field when it closes,
// at the latest after half a minute.
class NorwendBattleResultWindow : public WindowBase {
public:
    void Setup(const NorwendBattleResult& result, bool showBackground);
    void SetupSimple();  // of the first steps
    // Ends the routine, the effect and the countdown but tells the battle nothing; OnClickClose
    // does both.
    void Close() override;

private:
    // The values index the table in LookOf, so a new one needs its entry there at the same place.
    enum class ResultType { Win, Lost, Draw };
    struct Look {
        int effect, music;
        const char* text;
    };
    static const Look& LookOf(ResultType type);
    void OnFrame() override;
    // Gives Lost where nothing speaks for a win or a draw, as in PvP without a running battle.
    ResultType TypeOf(const NorwendData::NorwendBattleGameData& game) const;
    void CloseDisplay();
    void ShowButtons(bool isOver);
    std::string OutcomeText() const;
    void PlayResultEffect(ResultType type);
    Routine Show();
    Routine ShowSimple();
    Routine Phase(std::uint32_t seconds);  // shorter when the player skips it

    void OnClickSkip();
    void OnClickClose();
    void OnClickBack();
    void OnClickVisit();
    void OnClickTeamResultDetail();

    Bound<UINorwendBattleResultSelfScoreView> selfScoreView{"selfScoreView"};
    Bound<UINorwendBattleAwardView> awardView{"awardView"};
    Bound<Label> returnToRoomTimeLeftLabel{"returnToRoomTimeLeftLabel"}, gameTitleLabel{"gameTitleLabel"},
        resultLabel{"resultLabel", Absent}, outcomeLabel{"outcomeLabel", Absent};
    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<SceneObject> skipButtonRootObj{"skipButtonRootObj"}, closeButtonRootObj{"closeButtonRootObj"},
        background{"background"}, visitRootObj{"visitRootObj"}, resultEffectRoot{"resultEffectRoot"},
        teamResultButton{"teamResultButton"}, simpleFinishObj{"simpleFinishObj", Absent},
        outcomeObj{"outcomeObj", Absent};
    // In seconds. The first four, and 3 more, make up the time after which the window closes by
    // itself; simpleFinishTimeLimit serves only SetupSimple.
    Setting<std::uint32_t> effectTimeLimit{"effectTimeLimit", 5}, playerScoreTimeLimit{"playerScoreTimeLimit", 10},
        playerScoreResultTimeLimit{"playerScoreResultTimeLimit", 3},
        playerPerformanceTimeLimit{"playerPerformanceTimeLimit", 10},
        simpleFinishTimeLimit{"simpleFinishTimeLimit", 10};
    using Me = NorwendBattleResultWindow;
    Handler onSkip_{"OnClickSkip", this, &Me::OnClickSkip}, onClose_{"OnClickClose", this, &Me::OnClickClose},
        onVisit_{"OnClickVisit", this, &Me::OnClickVisit, Absent},
        onTeams_{"OnClickTeamResultDetail", this, &Me::OnClickTeamResultDetail};
    BackHandler onBack_{"OnClickBack", this, &Me::OnClickBack, Absent};

    NorwendBattleResult result_;
    // Null in the simple form, and Setup allows for a game code without data too. Test it, or go
    // through OrEmpty, before reading the mode.
    Ptr<const NorwendData::NorwendBattleGameData> gameData;
    // One entry for each member, in the order of memberscores, kept for the team result window.
    std::vector<Norwend::Models::NorwendBattleTeamMemberResultInfo> resultList;
    // Stays empty if no member has the selfId.
    Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct selfScores;
    std::uint32_t selfRank = 0;  // in a battle of all against all
    float currentTimeLeft = 0;   // of what is shown now
    // Runs beside currentTimeLeft and isn't touched by a skip.
    float returnToRoomTimeLeft = 0;
    // Held so that a new Setup or Close() can stop the sequence halfway.
    RoutineHandle show_;
    HeldEffect resultEffect_;
};
