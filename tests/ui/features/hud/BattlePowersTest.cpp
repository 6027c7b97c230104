/*
 * Checks the window of the power rankings and the notice that counts up to a new power. The
 * fixture opens the ranking for account 42; tests switch its categories and tabs, send answers as
 * the server would and look for the names on the screen. An answer counts only if it belongs to
 * the ranking on display at that moment. The notice is driven by raising the event of its model,
 * and its band is expected to step aside for the ranking's title.
 */
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "protocol/battle_power_ranking_struct.h"
#include "protocol/battlepower_characterbase_ranking_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/hud/UIBPRankingWindow.h"
#include "ui/features/hud/UIBattlePowerNotificationWindow.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Kind = BPRankingManager::RankingType;

class BattlePowersTest : public ServerGame {
protected:
    BattlePowersTest() : ServerGame(kSampleWorld) {
        Norwend::Models::UserInfoModel::Get().AccountId = 42;
        WindowManager::CreateAndOpen<UIBPRankingWindow>([](UIBPRankingWindow& window) { window.SetUp(); });
        Wait(0.5f);
    }
    // The manager is reached as one shared instance, so its state is ended here and doesn't reach
    // the next test.
    ~BattlePowersTest() { BPRankingManager::GetInstance()->FinalizeManager(); }
    // One row with rank 3. Account 7 is somebody else; 42 makes it the player's own.
    std::vector<battle_power_ranking_struct> Row(const std::string& name, std::uint32_t account = 7) const {
        return {{3, 900, account, name, "", 0, {}}};
    }
    // Waits a moment before it looks, so that an answer sent just before has reached the labels.
    // This time adds to the waits in the tests.
    bool IsSeen(const std::string& text) {
        Wait(0.1f);
        return IsTextSeen(ui, text);
    }
    static std::uint32_t Option(Kind kind) { return static_cast<std::uint32_t>(kind); }
};

TEST_F(BattlePowersTest, ALateAnswerFillsNoOtherRanking) {
    server.sender.A2C_response_battle_power_total_ranking(Option(Kind::Solo), Row("All"));
    EXPECT_TRUE(IsSeen("All"));
    Press("UIBPRankingWindow.categories1");
    EXPECT_FALSE(IsSeen("All"));
    // An answer for the total ranking arrives while the team ranking is on display. The option is
    // Solo in both, so the option alone can't tell them apart.
    server.sender.A2C_response_battle_power_total_ranking(Option(Kind::Solo), Row("Late"));
    EXPECT_FALSE(IsSeen("Late"));
    server.sender.A2C_response_battle_power_team_ranking(Option(Kind::Solo), Row("Team"));
    EXPECT_TRUE(IsSeen("Team"));
    Press("UIBPRankingWindow.tabs2");
    // Here it is the option that is out of date: the tab has moved on to friends, and the answer
    // is for Solo.
    server.sender.A2C_response_battle_power_team_ranking(Option(Kind::Solo), Row("Late"));
    EXPECT_FALSE(IsSeen("Late"));
    server.sender.A2C_response_battle_power_team_ranking(Option(Kind::Friend), Row("Me", 42));
    EXPECT_TRUE(IsSeen("Me"));
    // The row came with rank 3, but among friends the player is alone in the list and so is the
    // first.
    EXPECT_TRUE(IsSeen(FormatText(TextOf("DIC_BPRANKING_MYRANK_FORMAT"), 1)));  // friends are ranked anew
}

TEST_F(BattlePowersTest, AfterALookAtACharacterItStillLeadsBack) {
    constexpr std::uint64_t kRowan = 60000000203;
    const auto ranking = WindowManager::GetWindow(WindowIndex::BPRankingWindow);
    // Where the ranking itself was opened from. The visit to the character window closes and
    // reopens the ranking, and this must survive it, or closing the ranking would no longer lead
    // back.
    ranking->previousWindow = WindowIndex::OthersPopupMenuWindow;
    EXPECT_TRUE(IsSeen("Your rank"));
    Press("UIBPRankingWindow.tabs3");
    EXPECT_FALSE(IsSeen("Your rank"));  // nobody tells it
    server.sender.A2C_response_battle_power_character_ranking(
        0, 0, {{.rank = 1, .battlepower = 5, .characterdata = {.code = kRowan, .equipment = {{}, {}, {}}}}});
    Press("UIBPRankingCell.OnClickCell");
    Wait(0.5f);
    EXPECT_FALSE(ranking->IsOpen());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(ranking->IsOpen());
    EXPECT_EQ(ranking->previousWindow, WindowIndex::OthersPopupMenuWindow);
}

TEST_F(BattlePowersTest, ANewOneIsCountedUpTo) {
    using Info = Norwend::Models::BattlePowerNotificationInfo;
    OpenWindow(WindowIndex::BattlePowerNotification);
    const Info info{1000, 1200, Info::NotificationKind::Team};
    Norwend::Models::BattlePowerNotificationModel::Get().OnBattlePowerNotify.Raise(info);
    Wait(0.35f);
    // About 0.45 seconds after the event, with the wait inside IsSeen, the start of the count
    // still stands; a good second later its end does.
    EXPECT_TRUE(IsSeen(info.CurrentBattlePowerString(0)));
    Wait(1);
    EXPECT_TRUE(IsSeen(info.CurrentBattlePowerString(1)));
}

TEST_F(BattlePowersTest, ANewOneMakesRoomOnlyForWhatIsInFront) {
    using Info = Norwend::Models::BattlePowerNotificationInfo;
    auto& window = OpenWindow(WindowIndex::BattlePowerNotification).GetObject();
    // Raises a notice and measures how far its band stands from its usual place, whatever the
    // direction.
    const auto wayAside = [&] {
        Norwend::Models::BattlePowerNotificationModel::Get().OnBattlePowerNotify.Raise(
            {1000, 1200, Info::NotificationKind::Team});
        Wait(0.5f);
        return Vector2(window.FindDescendant("band")->LocalPosition()).Length();
    };
    EXPECT_GT(wayAside(), 1);  // the title of the ranking stands there
    CommonDialogManager::Open_Ok("Well done");
    Wait(0.5f);
    EXPECT_LT(wayAside(), 1);
    CommonDialogManager::ForceClose();
    Wait(0.7f);
    // No new notice is raised for this check, so the band on display has to move again by itself.
    EXPECT_GT(Vector2(window.FindDescendant("band")->LocalPosition()).Length(), 1);  // the title is back
}
