/*
 * Checks the window of the explorer's rank: the claim it sends for ranks not yet rewarded, the
 * dialog that follows the answer, the rank it shows first, and the sums of the effects. OpenAt
 * writes rank and rewarded rank into the user model before it opens the window, since the claim
 * depends on the difference between them.
 */
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/inventory_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/hud/UIExplorerRankAcquiredEffectsListWindow.h"

using namespace Norwend::Models;

namespace {

class ExplorerRankTest : public ServerGame {
public:
    void OnGetReward() { ++claims; }

protected:
    ExplorerRankTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_explorerrank_get_reward.Add(this, &ExplorerRankTest::OnGetReward);
    }
    void OpenAt(std::uint32_t rank, std::uint32_t rewarded) {
        UserInfoModel::Get().UpdateExplorerRankInfo({rank, rewarded});
        OpenWindow(WindowIndex::ExplorerRankWindow);  // as the game menu does
        Wait(0.5f);
    }
    int claims = 0;
};

}  // namespace

TEST_F(ExplorerRankTest, WhoLooksGetsTheRewardsOfHisNewRanks) {
    OpenAt(4, 2);
    EXPECT_EQ(claims, 1);
    // Rewards for ranks above 2 up to 4 are answered for, which brings up the dialog.
    server.sender.A2C_notify_explorerrank_get_reward(2, 4);
    Wait(0.7f);
    EXPECT_TRUE(IsOpen(WindowIndex::ExplorerRankupDialog));
    Press("UIExplorerRankupDialog.OnClose");
    Wait(0.5f);
    Press("UIExplorerRankWindow.OnClose");
    Wait(0.5f);
    OpenAt(4, 4);
    // With rank and rewarded rank both 4 nothing is due, so the count stays at one.
    EXPECT_EQ(claims, 1);
    Press("UIExplorerRankWindow.OnClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ExplorerRankWindow));
}

TEST_F(ExplorerRankTest, AnAnswerThatNeverComesHoldsNobodyUp) {
    OpenAt(4, 2);
    // Long enough for the wait for an answer to be given up. The player is told so, and the window
    // can be closed again.
    Wait(31);
    EXPECT_NE(Told(), "");
    Press("UIExplorerRankWindow.OnClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ExplorerRankWindow));
}

TEST_F(ExplorerRankTest, TheNextRankIsShownFirstAndTheHighestHasNone) {
    OpenAt(4, 4);
    // TextsOf ends each text with a bar, so this also says that exactly one title is seen.
    EXPECT_EQ(TextsOf(ui, "rewardTitle"), "Rank 5|");
    Press("UIExplorerRankGaugeCell.OnClickMine");
    EXPECT_EQ(TextsOf(ui, "rewardTitle"), "Rank 2|");
    Press("UIExplorerRankWindow.OnClose");
    Wait(0.5f);
    OpenAt(10, 10);
    EXPECT_EQ(TextsOf(ui, "nextRankLabel"), "--/--|");
}

TEST_F(ExplorerRankTest, EffectsAddUpFromRankToRank) {
    EXPECT_EQ(ExplorerRankEffects(3).daily, 0u);
    EXPECT_EQ(ExplorerRankEffects(8).daily, 2u);
    // Daily and total effects are separate sums: rank 8 has 2 and 1.
    EXPECT_EQ(ExplorerRankEffects(8).total, 1u);
    EXPECT_EQ(ExplorerRankEffects(10).total, 3u);
}
