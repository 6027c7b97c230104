#include "GameServersTest.h"
#include "protocol/instancedungeon_create_struct.h"
#include "tests/masterdata/MasterDataTest.h"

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

}  // namespace
