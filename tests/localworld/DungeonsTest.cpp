#include "GameServersTest.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_event_account_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

class DungeonsTest : public GameServersTest {
public:
    void OnLastTime(std::uint64_t time) {
        limit = time;
        ++answers;
    }
    void OnCreated(std::uint32_t result, const Norwend::Network::mission_protocol::instancedungeon_create_struct&) {
        created = result;
        ++answers;
    }
    void OnBeaten(const std::vector<instancedungeon_event_account_struct>& winners) { winner = winners.at(0).name; }
    void OnGone(std::uint32_t object) { gone = object; }
    void OnQuestCleared(std::uint32_t, std::uint32_t, const std::vector<itemextend_reward_struct>&,
                        const std::vector<stack_item_struct>&) {
        clearedIn = players.Connected().at(0)->area;
    }

protected:
    DungeonsTest() : data(kSampleWorld) {
        auto& hears = network->GetReceiver();
        hears.A2C_update_instancedungeon_lasttime.Add(this, &DungeonsTest::OnLastTime);
        hears.A2C_response_instancelightdungeon_create.Add(this, &DungeonsTest::OnCreated);
    }
    void Enter() {
        limit = 0;
        constexpr std::uint32_t kVault = 1001;
        Ask([](auto& sender) { sender.C2A_request_instancelightdungeon_create({kVault, "Ours", ""}); });
        EXPECT_EQ(created, 0u);
        Ask([](auto& sender) { sender.C2A_end_area_initialize(0); });
        EXPECT_NE(limit, 0u);
    }

    const MasterData data;
    std::string winner;
    std::uint32_t gone = 0, clearedIn = 0;
    std::uint64_t limit = 0;
    std::uint32_t created = 1;
};

TEST_F(DungeonsTest, WhoTravelsAwayHasLeft) {
    constexpr std::uint32_t kVillage = 1011;
    LocalWorld::Player& player = EnterField();
    Enter();
    network->GetSender()->C2A_request_areamove(kVillage);
    network->GetSender()->C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return player.area == 101; }));
    Enter();  // the next one
}

TEST_F(DungeonsTest, ItIsClearedOnceAPlayerHasBeatenTheBossItself) {
    constexpr std::uint32_t kMossling = 21, kCrab = 23;
    auto& hears = network->GetReceiver();
    hears.A2C_instancedungeon_subjugation_boss.Add(this, &DungeonsTest::OnBeaten);
    hears.A2C_block_remove_object.Add(this, &DungeonsTest::OnGone);
    LocalWorld::Player& player = EnterField();
    Enter();
    const auto win = [&](std::uint32_t monster) {
        player.fought[monster] =
            LocalWorld::SteadyClock::now() + std::chrono::seconds(monster);  // the crab comes later
        players.OnDeed.Raise(player, quest_clear_type::battle_count_win, 0, 1);
    };
    for (int i = 0; i < 5; ++i)
        win(kMossling);
    EXPECT_EQ(winner, "");
    win(kCrab);
    EXPECT_TRUE(Until([&] { return !winner.empty(); }));
    EXPECT_EQ(winner, players.NameOf(player.id));
    EXPECT_EQ(gone, kCrab);
}

TEST_F(DungeonsTest, QuestsEndOnceThePlayerIsOutside) {
    network->GetReceiver().A2C_response_quest_clear.Add(this, &DungeonsTest::OnQuestCleared);
    EnterField();
    network->GetSender()->C2A_request_quest_list(0);
    Enter();
    world.Tell("quest achieve 16");
    network->GetSender()->C2A_request_instancedungeon_exit(0);
    EXPECT_TRUE(Until([&] { return clearedIn != 0; }, std::chrono::seconds(20)));
    EXPECT_EQ(clearedIn, 101u);
}

}  // namespace
