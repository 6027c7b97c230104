/*
 * Follows one client through a battle: who is there at the start, how the round is counted down,
 * timed, scored and ended, who joins and leaves, what a script may order and what a watcher sees.
 * Messages go in through server.sender, and the fixture's counters record the answers and events
 * that come out. For a round the order is Begin(), OnSelfRoundReady(), the server's countdown and
 * OnRoundStart(). Most checks follow a message directly, without a Step(), because its effect is
 * expected at once.
 */
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "characters/actions/MotionController.h"
#include "protocol/norwendbattle_team_score.h"
#include "tests/battle/norwend/NorwendBattleGame.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/NorwendBattlePartsFieldData.h"

using namespace Norwend::Network::mission_protocol;

class NorwendMatchTest : public NorwendBattleGame {
protected:
    static constexpr std::uint32_t kLesson = 50300000;
    NorwendMatchTest() { server.receiver.C2T_norwendbattle_end_initialize.Add(this, &NorwendMatchTest::OnReady); }
    void OnReady() { ++ready; }
    // The game code has to be set before Begin(), which makes the battle from field. The question
    // is opened before the round starts, so the lesson's drama comes due while it is still
    // unanswered, and the dialog must survive that. Callers then check whether the drama was
    // shown.
    void AnswerWhetherToLeaveALesson(const char* answer) {
        field.gamecode = kLesson;
        Begin();
        battle->Round->OnSelfRoundReady({});
        battle->Round->RequestLeaveBattle();
        battle->Round->OnRoundStart();
        Step(1);
        EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
        Press(answer);
        Step(1);
    }

public:
    // Tests are classes derived from this one, and C++ doesn't let them take the address of a
    // protected member by the base's name. Handlers that a test hooks up itself are therefore
    // public.
    void OnStart(std::uint64_t, std::uint64_t) { ++starts; }
    void OnNotify() { ++notices; }
    int ready = 0, starts = 0, notices = 0;
};

TEST_F(NorwendMatchTest, EverybodyComesTheOwnNorwendFirst) {
    // Puts the player's own norwend third in the list, so that finding it first proves the
    // client's sorting and not the server's order.
    std::swap(field.norwends[0], field.norwends[2]);
    AddMonster(kMonster, 10, {5, 1, 10, 0});
    Begin();
    ASSERT_EQ(battle->FieldNorwendCharacters.size(), 4u);
    EXPECT_EQ((*battle->FieldNorwendCharacters.begin()).first, kSelf);
    ASSERT_TRUE(battle->SelfBattleCharacter);
    EXPECT_EQ(battle->SelfTeamID, 1u);
    EXPECT_TRUE(battle->SelfBattleData()->SkillDataDict[0]);
    EXPECT_TRUE(Find(kMonster)->IsLocalCharacter);
    EXPECT_FALSE(Find(kFriend)->IsLocalCharacter);
    EXPECT_NEAR(PlaceOf(kSelf).y, 0, 0.3f);
    EXPECT_TRUE(Find(kEnemy)->BattleData->IsEnemy());
}

// They were put there on another body.
TEST_F(NorwendMatchTest, NoPartHangsInTheAir) {
    constexpr std::uint32_t kFirstFree = 3;
    field.norwends[0].parts.push_back(
        {.slotid = kFirstFree, .code = 21000000003, .position = {0, 4, 0}, .bone = "Hips"});
    Begin();
    const auto& place = Find(kSelf)->BattleData->FieldPartsController->PartsCharacter[kFirstFree];
    ASSERT_TRUE(place.fieldPartData);
    const float height = place.fieldPartData->GetObject().Position().y - PlaceOf(kSelf).y;
    EXPECT_GT(height, 1);
    // The message asks for a height of 4. Staying below that, measured from the norwend itself,
    // shows that the part was drawn in towards the body.
    EXPECT_LT(height, 4);
}

TEST_F(NorwendMatchTest, TheSecondBattleIsAsWholeAsTheFirst) {
    Begin();
    battle->OnRoundEnd(true);
    EXPECT_TRUE(battle->FieldNorwendCharacters.empty());
    EXPECT_FALSE(battle->SelfBattleCharacter);
    Frames();
    Begin();
    EXPECT_EQ(battle->FieldNorwendCharacters.size(), 4u);
    EXPECT_TRUE(battle->SelfBattleCharacter);
}

TEST_F(NorwendMatchTest, TheRoundGoesByTheServersClock) {
    const std::uint64_t now = 1'700'000'000'000;
    Begin();
    const auto& round = *battle->Round;
    battle->Round->OnSelfRoundReady({this, &NorwendMatchTest::OnStart});
    EXPECT_EQ(ready, 1);
    EXPECT_EQ(battle->CurrentPhase, NorwendBattleGamePhase::ReadyCountDown);
    SetTime(now);
    // Times are in milliseconds, and what is left is rounded down to seconds. From start to end it
    // is 63.5 - 3 = 60.5, so 60; at 13 seconds it is 63.5 - 13 = 50.5, so 50.
    server.sender.T2C_norwendbattle_start_countdown(now + 3000, now + 63'500);
    server.sender.T2C_norwendbattle_start_countdown(now + 3000, now + 63'500);  // only the first one counts
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(round.RoundTimeLeft(), 60u);
    battle->Round->OnRoundStart();
    EXPECT_TRUE(battle->IsRoundStart());
    SetTime(now + 13'000);
    EXPECT_EQ(round.RoundTimeLeft(), 50u);
    // The new end lies a second in the past. The times are unsigned, so the difference must stop
    // at 0 and not wrap round to a huge number.
    server.sender.T2C_norwendbattle_update_gametime(now, now + 12'000);
    EXPECT_EQ(round.RoundTimeLeft(), 0u);
    battle->OnRoundEnd(false);
    battle->Round->OnRoundStart();  // that of a battle that is over
    EXPECT_FALSE(battle->IsRoundStart());
}

TEST_F(NorwendMatchTest, TeamsCountTheirPoints) {
    Begin();
    const auto& round = *battle->Round;
    EXPECT_TRUE(round.IsSelfTeamLeader);
    server.sender.T2C_norwendbattle_update_score({{1, 5}, {2, 3}, {7, 4}});  // one that joined later
    EXPECT_EQ(round.SelfTeamScore(), 5u);
    // The enemy's score is the 4 of team 7, neither the 3 of team 2 nor the sum of both. A team
    // not known before gets its own entry, which makes three.
    EXPECT_EQ(round.EnemyTeamScore(), 4u);
    EXPECT_EQ(round.teamScores.size(), 3u);
}

TEST_F(NorwendMatchTest, PlayersComeAndGo) {
    Begin();
    const auto late = field;
    auto norwend = late.norwends[1];
    norwend.baseinformation.objectid = 120;
    norwend.baseinformation.owner_accountid = 20;
    norwendbattle_player_struct player;
    player.accountid = 20;
    player.name = "Late";
    player.teamid = 2;
    server.sender.T2C_norwendbattle_join_battleplayer(player, {norwend});
    Step(0.5f);
    ASSERT_TRUE(Find(120));
    EXPECT_EQ(battle->GetFieldPlayer(20).name, "Late");
    EXPECT_TRUE(battle->GetFieldPlayerNorwendByAccountId(20));
    // Nobody has the id 999; it must not keep 120 from being removed.
    server.sender.T2C_norwendbattle_leave_battleplayer(20, {120, 999});
    Step(0.1f);
    EXPECT_FALSE(Find(120));
    EXPECT_EQ(battle->GetFieldPlayer(20).name, "");
}

TEST_F(NorwendMatchTest, TheSystemSpeaksToOneTeamOrToAll) {
    Begin();
    battle->onRecvSystemNotify.Add(this, &NorwendMatchTest::OnNotify);
    // Goes to all, the next one to the player's team 1 and the last to team 2, which he must not
    // hear: two notices out of three.
    server.sender.T2C_norwendbattle_systemmessage_notify(0, 1, "KEY", {});
    server.sender.T2C_norwendbattle_systemmessage_notify(1, 1, "KEY", {});
    server.sender.T2C_norwendbattle_systemmessage_notify(2, 1, "KEY", {});
    EXPECT_EQ(notices, 2);
}

// What explains takes questions away.
TEST_F(NorwendMatchTest, WhoeverIsAskedWhetherToLeaveALessonAnswersBeforeItGoesOn) {
    AnswerWhetherToLeaveALesson("CommonDialog.Cancel");
    EXPECT_TRUE(HasShown(WindowIndex::Drama));
}
TEST_F(NorwendMatchTest, NobodyTeachesWhoeverIsLeaving) {
    AnswerWhetherToLeaveALesson("CommonDialog.Ok");
    EXPECT_FALSE(HasShown(WindowIndex::Drama));
}

TEST_F(NorwendMatchTest, AScriptOrdersMonsters) {
    AddMonster(200, 10, {5, 1, 10, 0});
    AddMonster(201, 10, {9, 1, 10, 0});
    Begin();
    const auto moves = [&](std::uint32_t id, int motion) {
        return Find(id)->BattleData->MotionCtrl->IsNowPlayingMotion(static_cast<MOTION_ID>(motion));
    };
    // Orders are separated by slashes, each a key and a value. The motion reaches 201 although
    // that id stands behind it, so the ids of the whole line count, and 200.0 is read as 200. In
    // the next line the unknown 77 in front voids the order for 201 as well.
    server.sender.T2C_norwendbattle_lua_order("[object_id]:200.0/[motion]:12/[object_id]:201");
    EXPECT_TRUE(moves(200, 12) && moves(201, 12));
    server.sender.T2C_norwendbattle_lua_order("[object_id]:77/[motion]:13/[object_id]:201");  // nobody is the first
    // Missing values, negative, unreadable and far too large numbers must neither throw nor
    // disturb the motion that is playing.
    for (const char* text :
         {"", "/", ":", "[object_id]", "[object_id]:-1/[motion]:1", "[motion]:x", "[guide_to_rect]:99",
          "[changeweather]:-5", "[object_id]:nan", "[skill_effect_on]:99999999999999999999"})
        server.sender.T2C_norwendbattle_lua_order(text);
    EXPECT_TRUE(moves(200, 12) && moves(201, 12));
}

TEST_F(NorwendMatchTest, BrokenPartsAreThereAgainOnceTheirNorwendReturns) {
    Begin();
    const auto isThere = [&](std::uint32_t slot) {
        return Find(kEnemy)->BattleData->FieldPartsController->PartsCharacter[slot].IsVisuable;
    };
    server.sender.T2C_norwendbattle_lua_order("[object_id]:102/[broken_part]:1");
    server.sender.T2C_norwendbattle_lua_order("[object_id]:102/[broken_part]:0");
    // There is no such slot, so this must change nothing, while slots 0 and 1 stay hidden until
    // the norwend returns.
    server.sender.T2C_norwendbattle_lua_order("[object_id]:102/[broken_part]:99");
    EXPECT_FALSE(isThere(0) || isThere(1));
    server.sender.T2C_norwendbattle_object_destruction({{kSelf, kEnemy, 0}});
    Step(1);
    server.sender.T2C_norwendbattle_update_object({field.norwends[2].baseinformation});
    Step(1);
    EXPECT_TRUE(isThere(0) && isThere(1));
}

TEST_F(NorwendMatchTest, AWatcherSeesOneAfterTheOther) {
    Begin();
    battle->SwitchVisitorCameraMode();  // who plays has no choice
    EXPECT_EQ(battle->CurrentCameraMode(), NorwendBattleCameraMode::NormalPlay);
    Begin(true);
    EXPECT_FALSE(battle->SelfBattleCharacter);
    EXPECT_EQ(battle->CurrentCameraMode(), NorwendBattleCameraMode::FollowWatch);
    battle->CountDownVisitTargetPlayerIndex();
    // Counting down from the first of four wraps to the last, and counting up wraps back. An index
    // far beyond the end, like the 40 below, is not wrapped: 40 modulo 4 would give the first one,
    // but the last is looked at.
    EXPECT_EQ(battle->VisitTargetPlayerIndex, 3);
    battle->CountUpVisitTargetPlayerIndex();
    EXPECT_EQ(battle->VisitTargetPlayerIndex, 0);
    battle->VisitTargetPlayerIndex = 40;  // some have left
    EXPECT_EQ(battle->GetCameraLookTargetObject(), &Find(kOtherEnemy)->BattleData->GetObject());
    for (const auto mode : {NorwendBattleCameraMode::FollowWatchFixedHorizon, NorwendBattleCameraMode::FreeWatch,
                            NorwendBattleCameraMode::FollowWatch}) {
        battle->SwitchVisitorCameraMode();
        EXPECT_EQ(battle->CurrentCameraMode(), mode);
    }
}
