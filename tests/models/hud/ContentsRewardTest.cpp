/*
 * Plays the server's side of listing and claiming rewards. The model's request reaches OnClaim,
 * which answers at once, and the model passes the answer on to OnReward, where the count is kept
 * for the test.
 */
#include "models/hud/ContentsRewardModel.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;

class ContentsRewardTest : public ServerGame {
public:
    // Item 70 comes in two stacks of 1 and 2, so the expected 3 shows that they are added up.
    void OnClaim(std::uint32_t type) {
        server.sender.A2C_response_get_contents_reward(0, type, {9}, {{70, 1}, {70, 2}});
    }
    void OnReward(const Norwend::Zoz::ContentsRewardItem& reward) { count = reward.StackItems.at(70); }

protected:
    std::uint32_t count = 0;
};

TEST_F(ContentsRewardTest, ListsWhatWaitsAndClaimsIt) {
    auto& model = ContentsRewardModel::Get();
    model.OnSetupReceiver();
    model.OnRecieveGetContentsReward.Add(this, &ContentsRewardTest::OnReward);
    server.receiver.C2A_request_get_contents_reward.Add(this, &ContentsRewardTest::OnClaim);
    server.sender.A2C_response_contents_reward_list(0, {{4, 1}, {6, 1}});
    // The second list replaces the first, so the line of type 6 is gone.
    server.sender.A2C_response_contents_reward_list(0, {{4, 1}});
    EXPECT_EQ(model.RewardArray.size(), 3u);  // with the tower's two lines
    EXPECT_TRUE(model.GetRewardInfo(RewardType::DailyBoss));
    EXPECT_FALSE(model.GetRewardInfo(RewardType::Enigma));
    model.RequestGetContentsReward(RewardType::DailyBoss);
    server.Deliver();
    EXPECT_EQ(count, 3u);
}
