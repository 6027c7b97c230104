/*
 * Plays duels through the real windows and checks that a player gets back to the field after a
 * replay, a forged file, an early return or a lost connection. The fixture goes through the title
 * to the field and subscribes to the events of ColosseumManager, whose handlers append to one
 * text, the story. A duel and its replay can so be compared as two texts. The result handler also
 * notes start date and account, from which the name of the replay file is made.
 */
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/replay/Replay.h"
#include "engine/Time.h"
#include "localworld/protocol/SenderServer.h"
#include "net/WorkBuffer.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/colosseum_result_struct.h"
#include "protocol/colosseum_setting_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "tests/app/RoadGame.h"
#include "ui/windows/WindowManager.h"

using Norwend::Network::mission_protocol::enum_colosseum_type;

namespace {

// A player who fights one duel, and what he is told meanwhile.
class DuelTest : public RoadGame {
protected:
    DuelTest() {
        frameSeconds = 0.05f;
        world.Tell("review 5.5.0");  // few questions
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        Press("UIGraphicsSetupWindow.OnClickConfirm");
        Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
        ReachField();
    }
    // Also called after each return from the title, so that the handlers are subscribed to the
    // manager of the new session.
    void ReachField() {
        EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
        manager = ColosseumManager::GetInstance();
        manager->OnBeforeBattleCountDownTimer.Add(this, &DuelTest::OnCount);
        manager->OnUpdateColosseumGameTimer.Add(this, &DuelTest::OnTurn);
        manager->OnElixirUpdate.Add(this, &DuelTest::OnElixir);
        manager->OnBattleResult.Add(this, &DuelTest::OnResult);
    }
    void OnCount(std::uint32_t left) { story += "in " + std::to_string(left) + ", "; }
    void OnTurn(std::uint32_t left) { story += std::to_string(left) + " s, "; }
    void OnElixir() { story += "elixir, "; }
    void OnResult() {
        const auto& match = *manager->IDAndFlag;
        story += std::to_string(match.PlayerScore) + ":" + std::to_string(match.EnemyScore) + " state " +
                 std::to_string(match.MatchResult->state);
        // Both are 0 until a result has come, so a replay can be looked up by them after the duel
        // and not before.
        start = match.ColosseumStartDate;
        account = match.PlayerInfo.account_id;
    }
    void Start() {
        ColosseumManager::RequestOpenMenu(enum_colosseum_type::duel);
        Press("UIColosseumMenu.OnClickVersusPersonStart");
        Press("CommonDialog.Ok");  // places without a character are filled
    }
    // The field alone would not do: after a duel or a replay the menu has to be open again too.
    bool IsBack() { return IsInField() && IsSeen("UIColosseumMenu"); }

    Ref<ColosseumManager> manager;
    std::string story;
    std::uint64_t start = 0;
    std::uint32_t account = 0;
};

TEST_F(DuelTest, AReplayTellsTheSameAndFaster) {
    Start();
    // Lets the duel run until some of its time has been told, so that the replay has more than a
    // result to repeat.
    EXPECT_TRUE(Until([&] { return story.find("110 s") != story.npos; })) << Shown();
    world.Tell("colosseum win");
    EXPECT_TRUE(Until([&] { return IsBack(); })) << Shown();
    // Empties the story as well, so that the replay writes its own from the beginning.
    const std::string told = std::exchange(story, "");

    using Error = ColosseumManager::ErrorType;
    const std::string file = ColosseumManager::GetReplayFileName(start, account);
    // IsBack looks for this menu, so it must be gone before the wait for the end of the replay.
    WindowManager::Close(WindowIndex::ColosseumMenu);
    ASSERT_EQ(manager->OnRequestReplayColosseum(file, enum_colosseum_type::duel, start), Error::Success);
    world.Tell("story scene 77");  // that waits until he is back
    EXPECT_TRUE(Until([&] { return IsSeen("UIColosseumBattleMainOnline"); })) << Shown();
    EXPECT_EQ(ColosseumManager::Role(), ColosseumManager::Viewer::Replay);
    Time::SetScale(4);
    EXPECT_TRUE(Until([&] { return IsBack(); })) << Shown();
    // The same countdown, turns, elixir and result in the same order, although time ran four times
    // as fast.
    EXPECT_EQ(story, told);
    // Nothing here resets the scale of 4, so the end of the replay must have done it.
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(ColosseumManager::Role(), ColosseumManager::Viewer::Spectator);
    EXPECT_FALSE(log.Contains("[error]"));
}

// A file of somebody who wants to keep the player in a battle that never ends.
TEST_F(DuelTest, AForgedReplayLeadsBack) {
    using namespace Norwend::Network;
    // Stands where a connection would: what SenderServer sends goes into the replay's record,
    // without the frame header.
    struct Forger : FrameSink {
        void Send(std::span<const std::uint8_t> frame) override {
            NetworkManager::GetInstance()->GetReplay().Encode(WorkBuffer(frame.subspan(kHeaderSize)));
        }
    } forger;
    mission_protocol::SenderServer says(forger);
    // Closes the record under a name and plays it, so StartRecord and the messages must come
    // first. The replay is accepted at the start, then has to report a damaged file and lead back
    // to the field, no longer in the Replay role.
    const auto play = [&](const char* file) {
        NetworkManager::GetInstance()->GetReplay().FinishRecord(file);
        EXPECT_EQ(manager->OnRequestReplayColosseum(file, enum_colosseum_type::duel, 1),
                  ColosseumManager::ErrorType::Success);
        AwaitDialog("DIC_COLOSSEUM_REPLAY_FILE_CRASH");
        Press("CommonDialog.Ok");
        EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
        EXPECT_NE(ColosseumManager::Role(), ColosseumManager::Viewer::Replay);
    };
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    replay.StartRecord(Replay::RecordType::Colosseum, 1);
    says.B2C_send_colosseum_character_data(1, {}, 1);  // of no battle
    says.B2C_response_colosseum_result({});
    play("nowhere");

    replay.StartRecord(Replay::RecordType::Colosseum, 1);
    mission_protocol::battle_initialize_base_struct battle;
    battle.battlecode = 2001;
    battle.self_team_id = 1;
    says.B2C_colosseum_initialize(battle, {}, 1, {});
    // A battle that begins and gets no result, so the file runs out while it is going on.
    says.B2C_response_colosseum_state(2);
    play("endless");

    replay.StartRecord(Replay::RecordType::Colosseum, 1);
    says.B2C_colosseum_initialize(battle, {}, 1, {});
    // The result follows the beginning directly, with no state of the battle in between.
    says.B2C_response_colosseum_result({});  // that nobody sees
    play("unseen");
}

TEST_F(DuelTest, WhoIsLedBackBeforeHisBattleIsThereWaitsNoMore) {
    manager->OnRequestCreateDuelRoom({.password = "sea"});
    const auto waits = [&] { return IsSeen("UIColosseumWaitDuelRoomWindow"); };
    EXPECT_TRUE(Until(waits)) << Shown();
    // Called as soon as the waiting window shows, thus before any opponent or battle.
    manager->OnRequestReturn();
    EXPECT_TRUE(Until([&] { return IsInField() && !waits(); })) << Shown();
}

TEST_F(DuelTest, AConnectionMayBeLostAtAnyTime) {
    // Three stages of a duel: the search, the moment before the start and the battle. Each round
    // breaks the connection at one of them and then signs in again, so the next round also shows
    // that nothing of the last one is in the way.
    for (const char* window : {"UIColosseumMatchingWindow", "UIColosseumBeforeStart", "UIColosseumBattleMainOnline"}) {
        Start();
        EXPECT_TRUE(Until([&] { return IsSeen(window); })) << Shown();
        NetworkManager::GetInstance()->DisconnectServer();
        ReachTitle();
        EXPECT_FALSE(IsSeen(window));
        EXPECT_EQ(Time::Scale(), 1);
        Press("LoginWindow.OnClickBackGround");
        ReachField();
    }
    EXPECT_FALSE(log.Contains("[error]"));
}

}  // namespace
