/*
 * Checks the debug page that searches for duel replays, from the date typed in to the list of
 * results. The constructor opens the page, Search presses its button, and the test server records
 * the requests. Answers are sent by the tests themselves, whether or not a search came before.
 */
#include "core/settings/Deployment.h"
#include "engine/InputField.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/debug_search_replay_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"

using namespace Norwend::Network::mission_protocol;

class DuelReplayTest : public ServerGame {
public:
    void OnSearch(const debug_search_replay_struct& wanted) { searches.push_back(wanted); }

protected:
    DuelReplayTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_debug_search_colosseum_histories.Add(this, &DuelReplayTest::OnSearch);
        OpenWindow(WindowIndex::PreproDebug);
        Press("UIPreproDebug.Button(26)");
    }
    void Write(std::string_view field, std::string_view text) {
        ui.FindDescendant(field)->Get<InputField>().SetValue(text);
    }
    void Search() { Press("UIDebugDuelReplay.OnClickSearchButton"); }
    std::string Hits() const { return ReadLabel(WindowIndex::PreproDebug, "resultHitLabel"); }
    std::vector<debug_search_replay_struct> searches;
};

TEST_F(DuelReplayTest, ADateIsThatOfJapanAndWithoutOneItIsNow) {
    Search();
    ASSERT_EQ(searches.size(), 1u);
    // With no date given the server's present time is sent, in milliseconds; a minute of
    // difference is allowed.
    EXPECT_NEAR(static_cast<double>(searches[0].search_time_servertime), 1.7e12, 60'000);
    Write("yearInput", "2020");
    Search();
    // A year without month and day is refused on the page, so no second request goes out.
    EXPECT_EQ(searches.size(), 1u);
    EXPECT_EQ(Hits(), "That is no date.");
    Write("monthInput", "1");
    Write("dayInput", "1");
    Search();
    ASSERT_EQ(searches.size(), 2u);
    // Midnight on 1 January in Japan is nine hours ahead of UTC, hence 15:00 on the day before.
    EXPECT_EQ(searches[1].search_time_servertime, 1'577'804'400'000u);  // 2019-12-31 15:00
}

TEST_F(DuelReplayTest, AllThatAreFoundAreCountedAndThoseWithDecksShown) {
    colosseum_history_struct known{.id = 1, .charadata = "team1data:[{60000000203,1,5}]team2data:[{60000000303,2,7}]"};
    // This text can't be read as decks: the entry counts as a hit but gets no row in the list.
    colosseum_history_struct unknown{.id = 2, .charadata = "lost"};
    // The same answer comes twice; its rows have to replace the old ones, not join them.
    for (int i = 0; i < 2; ++i) {  // and don't become more
        server.sender.A2C_response_debug_search_colosseum_histories(0, {known, unknown});
        Frames(2);
        EXPECT_EQ(Hits(), "2件見つかりました");
    }
    EXPECT_EQ(ListTexts(ui, "dateLabel").size(), 1u);
    server.sender.A2C_response_debug_search_colosseum_histories(0, {});
    EXPECT_EQ(Hits(), "見つかりませんでした");
}
