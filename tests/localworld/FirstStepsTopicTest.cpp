#include "GameServersTest.h"
#include "localworld/FirstSteps.h"
#include "protocol/drama_struct.h"

using namespace LocalWorld;
using namespace Norwend::Network::mission_protocol;

class FirstStepsTopicTest : public GameServersTest {
public:
    void OnDrama(const drama_struct& drama) { heard = "asked " + std::to_string(drama.code); }
    void OnLesson(std::uint32_t code) { heard = "taught " + std::to_string(code); }
};

TEST_F(FirstStepsTopicTest, WhoSaysLaterIsAskedOfTheNextLesson) {
    network->GetReceiver().A2C_play_drama.Add(this, &FirstStepsTopicTest::OnDrama);
    network->GetReceiver().tutorial_start.Add(this, &FirstStepsTopicTest::OnLesson);
    constexpr std::int64_t kUpToTheMenu = (std::int64_t{2} << FirstSteps::kMenu) - 1;
    constexpr std::uint32_t kYes = 2, kLater = 3;
    EnterField().SetFlag(FirstSteps::kTutorials, FirstSteps::kState, kUpToTheMenu);
    auto& sender = *network->GetSender();
    sender.C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100106")) << heard;
    sender.C2A_end_play_drama(kLater);
    sender.C2A_end_area_initialize(0);
    EXPECT_TRUE(Hears("asked 100107")) << heard;
    sender.C2A_end_play_drama(kYes);
    EXPECT_TRUE(Hears("taught 7")) << heard;
}
