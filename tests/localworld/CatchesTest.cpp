#include "GameServersTest.h"
#include "protocol/fishing_fish_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

class CatchesTest : public GameServersTest {
public:
    void OnBite() { network->GetSender()->C2A_response_fishing_rodaction_start(50); }
    void OnFish(std::uint32_t result, const fishing_fish_struct& fish, const fishing_fish_struct&,
                const std::vector<stack_item_struct>& got) {
        EXPECT_EQ(result, 0u);
        caught = fish;
        for (const auto& item : got)
            rewards[item.itemcode] += item.count;
        ++answers;
    }

protected:
    CatchesTest() : data(kSampleWorld) {
        auto& hears = network->GetReceiver();
        hears.A2C_request_fishing_rodaction_start.Add(this, &CatchesTest::OnBite);
        hears.A2C_fishing_result.Add(this, &CatchesTest::OnFish);
        EnterField();
        world.Tell("fishing easy");
    }
    const fishing_fish_struct& Catch() {
        constexpr std::uint64_t kRod = 18000011001, kCrumbs = 17000001001;
        Ask([](auto& client) { client.C2A_request_fishing_start(kRod, kCrumbs, {}); });
        return caught;
    }

    const MasterData data;
    fishing_fish_struct caught;
    std::map<std::uint64_t, std::uint32_t> rewards;
};

}  // namespace

TEST_F(CatchesTest, FishHaveTheirSizesAndEachStepIsPaidOnce) {
    constexpr std::uint64_t kWorm = 17000001002, kPearl = 2000000008;
    constexpr float kLongest = 24;  // of a Brook Dart
    std::vector<float> sizes;
    for (int i = 0; i < 10; ++i)
        sizes.push_back(Catch().fish_size);
    EXPECT_FALSE(std::ranges::is_sorted(sizes));
    EXPECT_GE(std::ranges::max(sizes), kLongest);
    EXPECT_LT(std::ranges::max(sizes), kLongest * 1.2f);
    EXPECT_EQ(rewards[kWorm], 3u);
    EXPECT_EQ(rewards[kPearl], 1u);
}

TEST_F(CatchesTest, EachWaterHasItsOwnFish) {
    constexpr std::uint32_t kHarbour = 102;
    const std::uint64_t river = Catch().fish_code;
    world.Tell("field visit 102 1");
    const fishing_fish_struct fish = Catch();
    EXPECT_NE(fish.fish_code, river);
    EXPECT_EQ(fish.areacode, kHarbour);
}
