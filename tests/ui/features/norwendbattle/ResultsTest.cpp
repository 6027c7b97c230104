/*
 * Feeds scores, awards and monsters into a battle and checks what is shown at its end and in the
 * record. Some data comes as server messages, some goes straight to a view's Setup. Labels are
 * read back by object name, and two counters tell how often the client reported the end of the
 * results and how often the cutscene finished. Where a test needs another game, its code is set
 * before Begin().
 */
#include "battle/norwend/NorwendBattleRound.h"
#include "core/WindowIndex.h"
#include "engine/Label.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/norwendbattle_team_result_struct.h"
#include "protocol/norwendbattle_team_score.h"
#include "tests/battle/norwend/NorwendBattleGame.h"
#include "ui/features/norwendbattle/NorwendBattleCountDownWindow.h"
#include "ui/features/norwendbattle/achievements/UINorwendBattleAchievementStatisticsMenu.h"
#include "ui/features/norwendbattle/results/NorwendBattleResultWindow.h"
#include "ui/features/norwendbattle/results/NorwendBattleTeamResultWindow.h"
#include "ui/features/norwendbattle/results/UINorwendBattleAwardView.h"
#include "ui/features/norwendbattle/results/UINorwendBattlePVEWinCutscene.h"
#include "ui/features/norwendbattle/results/UINorwendBattleResultSelfScoreView.h"

using namespace Norwend::Network::mission_protocol;

class NorwendResultsTest : public NorwendBattleGame {
public:
    void OnEnd() { ++ends; }
    void OnFinished() { ++finished; }

protected:
    NorwendResultsTest() { server.receiver.C2T_norwendbattle_end_result.Add(this, &NorwendResultsTest::OnEnd); }

    static norwendbattle_team_member_result_struct Member(std::uint32_t account, std::uint32_t score,
                                                          std::uint32_t type = 0) {
        norwendbattle_team_member_result_struct member;
        member.playerdata.accountid = account;
        member.playerdata.name = "Player " + std::to_string(account);
        member.playerdata.connected = 1;
        member.scores.push_back({type, 1, score});
        return member;
    }
    // Takes the first label of that name. A missing one gives "?", which can't be mistaken for an
    // empty text.
    static std::string TextIn(const SceneObject& object, const std::string& name) {
        for (const auto* label : object.FindAllBelow<Label>(true))
            if (label->GetObject().name == name)
                return label->text;
        return "?";
    }
    template <class Cell>
    std::string NamesIn(const std::string& label) {
        std::string names;
        for (const auto* cell : ui.FindAllBelow<Cell>())
            names += TextIn(cell->GetObject(), label) + ", ";
        return names;
    }
    int ends = 0, finished = 0;
};

// Walks through the window in one go, from the outcome to the awards. The presses build on one
// another, so leaving one out would shift the checks after it.
TEST_F(NorwendResultsTest, LeadThroughScoresAndAwardsBackToTheRoom) {
    Begin();
    server.sender.T2C_norwendbattle_update_score({{1, 5}, {2, 5}});
    auto& window = OpenWindow<NorwendBattleResultWindow>();
    // 990 + 20 = 1010, shown as "1,010" and as level 2.
    NorwendBattleResult result{.gamecode = kGame, .selfId = kAccount, .before_exp = 990, .reward_exp = 20};
    result.memberscores = {Member(8, 30), Member(kAccount, 50)};
    result.memberscores[1].scores.push_back({3, 1, 10});  // a defeat is none
    // Award 1 goes to two players and makes one cell. Account 999 has no scores here, and neither
    // it nor award 77 may add another.
    result.awards = {{1, kAccount, 1}, {1, 8, 1}, {2, 999, 1}, {77, 8, 1}};
    window.Setup(result, true);
    Wait(0.2f);
    EXPECT_EQ(TextIn(window.GetObject(), "resultLabel"), "Draw\n5 : 5");
    Press("NorwendBattleResultWindow.OnClickSkip");
    Wait(4.8f);
    EXPECT_EQ(TextIn(window.GetObject(), "outcomeLabel"), "Draw\n5 : 5");
    // It is 50 and not 60, as the 10 under type 3 isn't added.
    EXPECT_EQ(TextIn(window.GetObject(), "battleScoreTotalLabel"), "50");
    EXPECT_EQ(TextIn(window.GetObject(), "playerExpTotalLabel"), "1,010");
    EXPECT_EQ(TextIn(window.GetObject(), "playerNowLvLabel"), "2");
    Press("NorwendBattleResultWindow.OnClickSkip");
    Wait(0.3f);
    Press("NorwendBattleResultWindow.OnClickSkip");
    Wait(0.3f);
    EXPECT_EQ(ui.FindAllBelow<UINorwendBattleAwardListCell>().size(), 1u);  // of two players
    Press("NorwendBattleResultWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleResultWindow));
}

TEST_F(NorwendResultsTest, WhoLeavesTheFirstStepsIsntPraisedForThem) {
    constexpr std::uint32_t kFirstSteps = 50300000;
    field.gamecode = kFirstSteps;
    // Leaving comes first and brings ends to 1. The second round must keep it there, because its
    // result window is still open.
    for (const bool leaves : {true, false}) {
        Begin();
        if (leaves) {
            // A countdown is up when the player leaves, so the end of the battle has something to
            // close.
            NorwendBattleCountDownWindow::OpenStartCountDown(3, "", {});
            battle->Round->RequestLeaveBattle();
            Wait(0.5f);
            Press("CommonDialog.Ok");
        }
        server.sender.T2C_norwendbattle_turotial_battle_end(0);
        Wait(0.5f);
        EXPECT_EQ(IsOpen(WindowIndex::NorwendBattleResultWindow), !leaves);
        EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleCountDownWindow));
        EXPECT_EQ(ends, 1) << "whoever leaves goes back at once";
    }
}

TEST_F(NorwendResultsTest, ListWhoeverHasDoneMostFirst) {
    Begin();
    auto& window = OpenWindow<NorwendBattleTeamResultWindow>();
    window.RequestOpen(true);
    const auto tell = [&](std::uint32_t first, std::uint32_t second) {
        // Team 1 is sent second and still listed first. Within it the higher score leads: 10 and
        // 20 put Player 8 on top, 40 and 20 turn them round.
        norwendbattle_team_result_struct ours{.teamid = 1, .memberresult = {Member(7, first), Member(8, second)}};
        norwendbattle_team_result_struct theirs{.teamid = 2, .memberresult = {Member(9, 1)}};
        server.sender.T2C_norwendbattle_response_result({theirs, ours});
        Wait(0.2f);
        return NamesIn<UINorwendBattleTeamResultMemberCell>("nameLabel");
    };
    EXPECT_EQ(tell(10, 20), "Player 8, Player 7, Player 9, ");
    EXPECT_EQ(tell(40, 20), "Player 7, Player 8, Player 9, ");
    server.sender.T2C_norwendbattle_pve_battle_end(kGame, 0, 0, {}, {}, {}, {});
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleTeamResultWindow)) << "the winners are to be seen";
}

TEST_F(NorwendResultsTest, TheBestLineUpBeforeTheBoss) {
    field.gamecode = kBossGame;
    AddMonster(kMonster, 20, {0, 1, 20, 180}, kAccount, enum_norwendbattle_attribute_type::boss);
    // This one is there to be removed: after Setup one character is left, the boss, whose place is
    // read below.
    AddMonster(kMonster + 1, 10, {10, 1, 20, 180});
    Begin();
    auto& window = OpenWindow<UINorwendBattlePVEWinCutscene>();
    // The highest score, but no longer connected, so it mustn't take the middle.
    auto gone = Member(9, 90);
    gone.playerdata.connected = 0;
    window.Setup({Member(kAccount, 10), gone, Member(8, 30)}, {this, &NorwendResultsTest::OnFinished});
    EXPECT_EQ(battle->FieldAICharacters.size(), 1u);
    Wait(4.5f);

    const Vector3 boss = PlaceOf(kMonster);
    // Of those still connected the friend has 30 and the player 10, so the friend stands in line
    // with the boss and the player to the side.
    EXPECT_NEAR(PlaceOf(kFriend).x - boss.x, 0, 0.5f);
    EXPECT_GT(PlaceOf(kSelf).x - boss.x, 3);
    EXPECT_EQ(finished, 0);
    Wait(4);
    EXPECT_EQ(finished, 1);
}

TEST_F(NorwendResultsTest, TheRecordCountsWhatWasFoughtWithOthers) {
    auto& record = Build<UINorwendBattleRecord>(ui, "Record");
    // Without the boss game, one win in three gives 33.3%, and the last kill count over the deaths
    // gives 1 / 3 = 0.33; the four fives don't count. The unknown game 12345 is left out, or its
    // nine wins would make it 10 of 12.
    const std::vector<UINorwendBattleRecord::Detail> details = {
        {.gamecode = kGame, .result = {1, 2, 0}, .kills = {5, 5, 5, 5, 1}, .dead = 3},
        {.gamecode = kBossGame, .result = {1}, .kills = {3}},
        {.gamecode = 12345, .result = {9}}};
    record.Setup(details, false);
    EXPECT_EQ(TextIn(record.GetObject(), "killRateLabel") + " " + TextIn(record.GetObject(), "winningRateLabel"),
              "0.33 33.3%");
    // Now the boss game counts alone. It has 3 kills and no deaths, which gives 3 and not a
    // division by zero.
    record.Setup(details, true);
    EXPECT_EQ(TextIn(record.GetObject(), "killRateLabel") + " " + TextIn(record.GetObject(), "winningRateLabel"),
              "3 100%");
    // With no games there is no rate to work out, so dashes stand in its place.
    record.Setup({}, true);
    EXPECT_EQ(TextIn(record.GetObject(), "winningRateLabel"), "---");
}
