#include "GameServersTest.h"
#include "protocol/Enums.h"
#include "protocol/raid_information_struct.h"

using namespace Norwend::Network::mission_protocol;

class RaidsTest : public GameServersTest {
public:
    void OnRaid(std::uint32_t, const raid_information_struct& told) { raid = told; }

protected:
    raid_information_struct raid;
};

TEST_F(RaidsTest, WhoeverWasToldOfOneFindsItThere) {
    constexpr std::uint32_t kPost = 1021, kHarbour = 102;
    network->GetReceiver().A2C_notify_raid_information.Add(this, &RaidsTest::OnRaid);
    EnterField();
    network->GetSender()->C2A_request_raid_feed_information(0);
    network->GetSender()->C2A_request_areamove(kPost);
    network->GetSender()->C2A_end_area_initialize(0);
    ASSERT_TRUE(Until([&] { return raid.phase == enum_raid_phase_status::battle; }));
    EXPECT_EQ(raid.raid_base.areacode, kHarbour);
}
