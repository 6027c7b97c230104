#include "GameServersTest.h"
#include "protocol/drama_struct.h"

using namespace Norwend::Network::mission_protocol;

class CrateStoryTest : public GameServersTest {
public:
    CrateStoryTest() {
        network->GetReceiver().A2C_play_drama.Add(this, &CrateStoryTest::OnDrama);
        network->GetReceiver().A2C_play_eventscene.Add(this, &CrateStoryTest::OnScene);
    }
    void OnDrama(const drama_struct& drama) { heard = "drama " + std::to_string(drama.code); }
    void OnScene(std::uint64_t code) { heard = "scene " + std::to_string(code); }
};

// It is nailed shut for whoever isn't looking for it.
TEST_F(CrateStoryTest, TheCrateOpensForWhomItsQuestHasSent) {
    constexpr std::uint32_t kCrate = 8, kToTheCrate = 62, kToItsTenants = 63;
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    const auto has = [&](std::uint32_t code) {
        return std::ranges::count(player.quests, code, &quest_order_struct::code) != 0;
    };
    sender.C2A_block_objecttouch(player.ObjectId(), kCrate, false);
    EXPECT_TRUE(Hears("drama 92")) << heard;
    sender.C2A_end_play_drama(1);

    sender.C2A_request_order_quest(kToTheCrate);
    ASSERT_TRUE(Until([&] { return has(kToTheCrate); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kCrate, false);
    EXPECT_TRUE(Hears("scene 1006")) << heard;
    sender.C2A_end_eventscene(1006);
    EXPECT_TRUE(Until([&] { return has(kToItsTenants) && !has(kToTheCrate); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kCrate, false);
    EXPECT_TRUE(Hears("drama 93")) << heard;
}
