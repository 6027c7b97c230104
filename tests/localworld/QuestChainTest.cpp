#include "GameServersTest.h"
#include "localworld/OwnFlags.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;

class QuestChainTest : public GameServersTest {
public:
    QuestChainTest() { network->GetReceiver().A2C_response_quest_clear.Add(this, &QuestChainTest::OnCleared); }
    void OnCleared(std::uint32_t, std::uint32_t code, const std::vector<itemextend_reward_struct>&,
                   const std::vector<stack_item_struct>&) {
        told.push_back(code);
    }
    std::vector<std::uint32_t> told;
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
