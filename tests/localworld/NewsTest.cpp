/*
 * Adds up frame by frame how long each text stays the last one a player was sent, and expects
 * about seven seconds for both of two news items raised ten rounds, or 200 frames, apart.
 */
#include "tests/localworld/GameServersTest.h"

class NewsTest : public GameServersTest {
public:
    void OnMessage(const std::string& text) { shown = text; }

protected:
    std::string shown;
};

TEST_F(NewsTest, AllAreShownLongEnoughToBeRead) {
    auto& player = EnterField();
    network->GetReceiver().A2C_field_message.Add(this, &NewsTest::OnMessage);
    network->GetSender()->C2A_request_battle_team_get_flag(0);
    std::map<std::string, float> seconds;
    for (int i = 0; i < 100; ++i) {
        if (i == 10)
            players.OnNews.Raise(player, "Your soup is ready.");
        if (i == 20)
            players.OnNews.Raise(player, "Your guild has a new flag.");
        network->GetSender()->C2A_block_update_position({});
        // The step runs after Frame, so a text that arrives during a frame is credited with it.
        for (int frames = 0; frames < 20; ++frames, seconds[shown] += frameSeconds)
            Frame();
    }
    EXPECT_NEAR(seconds["Your soup is ready."], 7, 0.5f);
    EXPECT_NEAR(seconds["Your guild has a new flag."], 7, 0.5f);
}
