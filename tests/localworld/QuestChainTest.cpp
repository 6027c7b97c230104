#include "GameServersTest.h"
#include "localworld/Clock.h"
#include "localworld/OwnFlags.h"
#include "localworld/WorldTables.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;

class QuestChainTest : public GameServersTest {
public:
    QuestChainTest() {
        network->GetReceiver().A2C_response_quest_clear.Add(this, &QuestChainTest::OnCleared);
        network->GetReceiver().A2C_response_quest_list.Add(this, &QuestChainTest::OnList);
    }
    void OnCleared(std::uint32_t, std::uint32_t code, const std::vector<itemextend_reward_struct>&,
                   const std::vector<stack_item_struct>&) {
        told.push_back(code);
    }
    void OnList(std::uint32_t main, std::uint32_t, std::uint32_t, const std::vector<quest_order_struct>&) {
        followed = main;
    }
    std::vector<std::uint32_t> told;
    std::uint32_t followed = 0;
};

// Nobody reads of the reward for something that he was never asked for.
TEST_F(QuestChainTest, OneThatWasDoneBeforeItCameIsPassedOver) {
    constexpr std::uint32_t kNews = 11, kToOrla = 1;
    auto& player = EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return !player.quests.empty(); }));
    for (const auto deed : {quest_clear_type::characterequipchange, quest_clear_type::destory_enemy})
        player.belongings.flags[LocalWorld::OwnFlags::kDone][static_cast<std::uint64_t>(deed)] = 1;
    world.Tell("quest achieve " + std::to_string(kNews));
    EXPECT_TRUE(Until([&] { return std::ranges::count(player.quests, kToOrla, &quest_order_struct::code) != 0; }));
    EXPECT_TRUE(Until([&] { return !told.empty(); }));
    EXPECT_EQ(told, std::vector{kNews});
}

// The list beside the field has one place for both.
TEST_F(QuestChainTest, AStoryThatHasBegunStaysInSightWhenTheNextQuestComes) {
    constexpr std::uint32_t kFish = 9, kSoup = 21, kCrate = 10;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    const auto has = [&](std::uint32_t code) {
        return std::ranges::count(player.quests, code, &quest_order_struct::code) != 0;
    };
    for (const std::uint32_t code : {kFish, kCrate}) {
        sender.C2A_request_order_quest(code);
        ASSERT_TRUE(Until([&] { return has(code); }));
    }
    world.Tell("quest achieve " + std::to_string(kFish));
    ASSERT_TRUE(Until([&] { return has(kSoup); }));
    sender.C2A_request_quest_list(0);
    EXPECT_TRUE(Until([&] { return followed != 0; }));
    EXPECT_EQ(followed, kCrate);
}

TEST_F(QuestChainTest, MissionsOfTheWeekBeginAnewAfterSunday) {
    constexpr std::uint32_t kHunter = 41, kNextHunter = 42, kAngler = 44;
    constexpr double kWeek = 7 * 24 * 3600;
    auto& player = EnterField();
    auto& sender = *network->GetSender();
    const auto find = [&](std::uint32_t code) {
        const auto quest = std::ranges::find(player.quests, code, &quest_order_struct::code);
        return quest == player.quests.end() ? nullptr : &*quest;
    };
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return find(kAngler); }));
    players.OnDeed.Raise(player, quest_clear_type::fishing_count, 0, 2);
    world.Tell("quest achieve " + std::to_string(kHunter));
    sender.C2A_request_quest_clear(kHunter);
    ASSERT_TRUE(Until([&] { return find(kNextHunter); }));
    sender.C2A_end_area_initialize(0);
    EXPECT_FALSE(Until([&] { return find(kHunter); }, std::chrono::seconds(1))) << "in the same week";

    clock.Advance(kWeek);
    sender.C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return find(kHunter); }, std::chrono::seconds(20)));
    EXPECT_FALSE(find(kNextHunter));
    ASSERT_TRUE(find(kAngler));
    EXPECT_EQ(find(kAngler)->param, std::vector{0u});
    EXPECT_GT(find(kAngler)->limit_time, LocalWorld::NowInSeconds());
    for (const auto& [ladder, count] : player.belongings.flags[LocalWorld::WorldSetting("FLAG_WEEKLYMISSION_COUNT")])
        EXPECT_EQ(count, 0) << ladder;
}
