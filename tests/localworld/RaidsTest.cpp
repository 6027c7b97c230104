#include <algorithm>

#include "GameServersTest.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/blockobject_struct.h"
#include "protocol/directory_bitfield_struct.h"
#include "protocol/enum_raid_phase_status.h"
#include "protocol/raid_history_struct.h"
#include "protocol/raid_information_struct.h"

using namespace Norwend::Network::mission_protocol;

class RaidsTest : public GameServersTest {
public:
    void OnRaid(std::uint32_t, const raid_information_struct& told) { raid = told; }
    void OnFight(const battle_initialize_base_struct&, const battle_self_playerinformation_struct&, std::uint32_t) {
        isFighting = true;
    }
    void OnObjects(const std::vector<blockobject_struct>&) { ++seen; }
    void OnCollection(const std::vector<directory_bitfield_struct>& told) { collection = told; }

protected:
    // Whether the collection, as it was last told, has Mossback.
    bool HasMossback() const {
        constexpr std::uint64_t kSerial = 521, kEntries = 32, kOpen = 2;
        return std::any_of(collection.begin(), collection.end(), [=](const auto& part) {
            return part.index == kSerial / kEntries && (part.value >> kSerial % kEntries * 2 & 3) == kOpen;
        });
    }

    raid_information_struct raid;
    std::vector<directory_bitfield_struct> collection;
    int seen = 0;
    bool isFighting = false;
};

TEST_F(RaidsTest, TheCollectionHasWhomThePlayerHasFelledBeforeHeLooksAtHisRaids) {
    network->GetReceiver().A2C_response_dictionaries.Add(this, &RaidsTest::OnCollection);
    EnterField();
    network->GetSender()->C2A_request_dictionaries(0);
    EXPECT_TRUE(Until([&] { return HasMossback(); }));
}

TEST_F(RaidsTest, WhoeverWasToldOfOneFindsItThere) {
    constexpr std::uint32_t kPost = 1021, kHarbour = 102;
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    EnterField();
    network->GetSender()->C2A_request_raid_feed_information(0);
    network->GetSender()->C2A_request_areamove(kPost);
    network->GetSender()->C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));
    EXPECT_EQ(raid.raid_base.areacode, kHarbour);
    network->GetSender()->debugcommand("raid delete 50");  // as it was told of
    EXPECT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::retreat; }));
}

// Whose place is there still, while he is at cards.
TEST_F(RaidsTest, WhoIsOnAnotherServerSeesNothingOfItsBoss) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    network->GetReceiver().A2C_block_pop_object.Add(this, &RaidsTest::OnObjects);
    auto& player = EnterField();
    AddClient();
    auto& other = EnterField();
    other.area = player.area;
    other.block = player.block;
    const auto appear = [&] {
        raid = {};
        seen = 0;
        world.Tell("raid boss");
        EXPECT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));  // told after it
        return seen;
    };
    EXPECT_EQ(appear(), 1);
    player.isInField = false;
    EXPECT_EQ(appear(), 0);
}

TEST_F(RaidsTest, ABeatenOneFallsOnceWhoeverHasBeatenItIsBack) {
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    network->GetReceiver().A2C_battle_raid_initialize.Add(this, &RaidsTest::OnFight);
    network->GetReceiver().A2C_response_dictionaries.Add(this, &RaidsTest::OnCollection);
    const auto team = EnterField().belongings.teams.formations.front();
    world.Tell("raid boss");
    ASSERT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));
    world.Tell("raid weak");
    constexpr std::uint32_t kBoss = 900;
    network->GetSender()->C2A_request_join_raidbattle(kBoss, team);
    ASSERT_TRUE(Until([&] { return isFighting; }));
    world.Tell("battle win");
    network->GetSender()->C2A_request_initialize_data(0);
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::destroy; }));
    EXPECT_TRUE(HasMossback());  // told at once: his client has asked on the way back, before it fell
}

class RaidHistoryTest : public GameServersTest {
public:
    void OnHistory(std::uint32_t, const std::vector<raid_history_struct>& raids) {
        heard = std::to_string(raids.size()) + " raids";
    }
};

TEST_F(RaidHistoryTest, ANewcomerHasBeenInNone) {
    network->GetReceiver().A2C_response_raid_history.Add(this, &RaidHistoryTest::OnHistory);
    EnterField();
    network->GetSender()->C2A_request_raid_history(0);
    EXPECT_TRUE(Hears("4 raids")) << heard;  // of whoever owns some of everything
    players.newcomersArePoor = true;
    network->GetSender()->C2A_request_raid_history(0);
    EXPECT_TRUE(Hears("0 raids")) << heard;
}
