/*
 * Checks small value types built straight from protocol data or literals: who is counted in a
 * channel, how rewards add up per item and when a lottery or one of its items still allows a draw.
 * No server takes part. The lottery test loads its own table data first, because the pack doesn't
 * hold the total number of draws.
 */
#include "masterdata/LotteryItemData.h"
#include "models/hud/ContentsRewards.h"
#include "models/lottery/LotteryInfo.h"
#include "models/map/ChannelInfo.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Zoz;

TEST(ChannelInfo, KnowsWhoIsThere) {
    const ChannelInfo empty(1, {7, {5}}, {5}, {5}, {}, 5);
    EXPECT_TRUE(empty.IsSelf);
    EXPECT_EQ(empty.sortCount(), 0u);
    const ChannelInfo full(2, {8, {1, 2, 3}}, {1, 2}, {3}, {9}, 5);
    EXPECT_EQ(full.sortCount(), 2u);
}

TEST(ContentsRewards, CountEachItemOnce) {
    const ContentsRewardItem tower(3, {1}, {{70, 2}, {71, 1}, {70, 3}});
    EXPECT_EQ(tower.Type, RewardType::Tower);
    EXPECT_EQ(tower.StackItems, (std::map<std::uint64_t, std::uint32_t>{{70, 5}, {71, 1}}));
    EXPECT_TRUE(ContentsRewardItem(99, {1}, {{70, 2}}).StackItems.empty());
    EXPECT_EQ(ContentsRewardInfo({3, 2}).Status, RewardStatus::Joined);
    EXPECT_EQ(ContentsRewardInfo({3, 9}).Type, RewardType::None);
}

TEST(LotteryInfo, LimitsTheDraws) {
    // The table grants 10 draws for code 5, so a pack with 4 left has 10 - 4 = 6 drawn. With -1
    // there is no limit, hence nothing remaining to show.
    const MasterData data(R"({"LotteryTable": {"5": {"lotteryCode": 5, "canBuy": 10}}})");
    Norwend::Network::mission_protocol::preparation_lottery_pack pack;
    pack.code = 5;
    EXPECT_FALSE(LotteryInfo(pack).CanBuy());
    pack.can_buy = -1;
    EXPECT_TRUE(LotteryInfo(pack).CanBuy());
    EXPECT_FALSE(LotteryInfo(pack).IsShowRemainingCount());
    pack.can_buy = 4;
    EXPECT_TRUE(LotteryInfo(pack).IsShowRemainingCount());
    EXPECT_EQ(LotteryInfo(pack).GetDrawnCount(), 6u);
    NorwendData::LotteryItemData item;
    item.probability = 1;
    EXPECT_FALSE(LotteryItemInfo(item).CanDraw(9));
    item.requiredNorwendLevel = 3;
    EXPECT_TRUE(LotteryItemInfo(item).CanDraw(3));
    EXPECT_FALSE(LotteryItemInfo(item).CanDraw(2));
}
