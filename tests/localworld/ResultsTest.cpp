/*
 * Plays through the rewards of a game as a client sees them: explorer ranks, explored places,
 * rooms of an area boss and what a team finds by itself. A test sends requests or gives the world
 * a command inside Ask, the receiver calls one of the On... methods, and these keep the answer in
 * the fixture for the checks that follow. Where a state would take long to reach, a test changes
 * the server's Player directly through players, which works only while he is connected. Fields
 * hold the latest answer alone, so totals have to be added up by the test.
 */
#include "GameServersTest.h"
#include "localworld/Clock.h"
#include "localworld/FirstSteps.h"
#include "protocol/achievement_param_struct.h"
#include "protocol/areaboss_battle_list_struct.h"
#include "protocol/areaboss_create_setting_struct.h"
#include "protocol/autosearch_result_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enum_areaboss_filter_state.h"
#include "protocol/enum_areaboss_result_type.h"
#include "protocol/explorer_rank_struct.h"
#include "protocol/result_autosearch_character_exp.h"
#include "protocol/result_item_struct.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;

namespace {

class ResultsTest : public GameServersTest {
public:
    void OnRank(const explorer_rank_struct& told) {
        rank = told;
        ++answers;
    }
    // Both ranks are kept, as the pair shows whether a claim has paid: (1, 4) moves on by three
    // ranks, (4, 4) by none.
    void OnReward(std::uint32_t before, std::uint32_t now) {
        risen = {before, now};
        ++answers;
    }
    void OnAchievement(const std::vector<achievement_param_struct>& told) {
        // One achievement is asked for, so its value comes first; an empty list throws here
        // instead of leaving the old value to be checked.
        achieved = told.at(0).param;
        ++answers;
    }
    void OnRooms(std::uint32_t, const std::vector<areaboss_battle_list_struct>& told) {
        rooms = told.size();
        ++answers;
    }
    void OnBattle() { ++answers; }
    void OnEnd(std::uint32_t result, const std::vector<result_item_struct>& got) {
        EXPECT_EQ(result, std::uint32_t{enum_areaboss_result_type::win});
        loot = got.size();
        ++answers;
    }
    void OnSearch(const autosearch_result_struct& told) {
        search = told;
        ++answers;
    }

protected:
    ResultsTest() {
        EnterGame();
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_explorerrank_info.Add(this, &ResultsTest::OnRank);
        receiver.A2C_notify_explorerrank_get_reward.Add(this, &ResultsTest::OnReward);
        receiver.A2C_response_achievement_param.Add(this, &ResultsTest::OnAchievement);
        receiver.A2C_response_areaboss_battle_list.Add(this, &ResultsTest::OnRooms);
        receiver.A2C_battle_initialize.Add(this, &ResultsTest::OnBattle);
        receiver.A2C_areabossbattle_result.Add(this, &ResultsTest::OnEnd);
        receiver.A2C_response_autosearch_result.Add(this, &ResultsTest::OnSearch);
    }

    // Sets up the absence by hand: the flags of the first steps decide whether he has a wagon, and
    // lastHere is put back by 3,600,000 milliseconds. Both must be done before the request, whose
    // answer fills search. There must be a connected player, since at(0) throws without one.
    std::uint64_t GoldFoundInAnHour(bool hasWagon) {
        constexpr std::uint64_t kHour = 3'600'000;
        EXPECT_TRUE(Until([&] { return !players.Connected().empty(); }));
        LocalWorld::Player& player = *players.Connected().at(0);
        player.belongings.flags[LocalWorld::FirstSteps::kTutorials][LocalWorld::FirstSteps::kState] =
            hasWagon ? LocalWorld::FirstSteps::kAll : 0;
        player.lastHere = LocalWorld::Now() - kHour;
        Ask([](auto& client) { client.C2A_request_autosearch_result(0); });
        return search.gold;
    }

    explorer_rank_struct rank;
    std::pair<std::uint32_t, std::uint32_t> risen;
    std::int64_t achieved = 0;
    std::size_t rooms = 0, loot = 0;
    autosearch_result_struct search;
};

}  // namespace

TEST_F(ResultsTest, PointsMakeRanksAndEachIsRewardedOnce) {
    Ask([](auto& client) { client.C2A_request_explorerrank_info(0); });
    EXPECT_EQ(rank.rank, 1u);
    // 500 points lift him from rank 1 to 4, but got_reward_rank stays at 1 until he claims. One
    // claim then covers all the ranks between, and the next starts from 4 and finds nothing.
    Ask([this](auto&) { world.Tell("explorer points 500"); });
    EXPECT_EQ(rank.rank, 4u);
    EXPECT_EQ(rank.got_reward_rank, 1u);
    const auto claim = [](auto& client) { client.C2A_request_explorerrank_get_reward(0); };
    Ask(claim);
    EXPECT_EQ(risen, std::pair(1u, 4u));
    Ask(claim);
    EXPECT_EQ(risen, std::pair(4u, 4u));
}

TEST_F(ResultsTest, APlaceIsExploredOnceSomebodyHasSeenSomethingOfIt) {
    // The map is asked for first, so that merely looking at it would show up in the achievement
    // that is read after it. Only the update sent in the second round may raise the value from 0
    // to 1.
    const auto ask = [](auto& client) {
        client.C2A_request_get_region_mapfog(1);  // a map shows the places that he hasn't been to as well
        client.C2A_request_achievement_param({1});
    };
    Ask(ask);
    EXPECT_EQ(achieved, 0);
    Ask([&](auto& client) {
        client.C2A_request_update_mapfog(101, 1, 1);
        ask(client);
    });
    EXPECT_EQ(achieved, 1);
}

// The last argument widens the list from 1 room to 3. The filter for parties then leaves none,
// although the player has been given a party. After he creates a room the plain list has 1 + 1 =
// 2, and after his win it is back at 1.
TEST_F(ResultsTest, ABossIsFoughtInRooms) {
    const auto list = [](auto& client) { client.C2A_request_areaboss_battle_list(101, 0, 0, false); };
    Ask(list);
    EXPECT_EQ(rooms, 1u);
    Ask([](auto& client) { client.C2A_request_areaboss_battle_list(101, 0, 0, true); });
    EXPECT_EQ(rooms, 3u);
    players.Connected().at(0)->party = 1;
    Ask([](auto& client) {
        client.C2A_request_areaboss_battle_list(101, enum_areaboss_filter_state::party_only, 0, true);
    });
    EXPECT_EQ(rooms, 0u);
    battleformation_struct team;
    team.formation_code = 100101;
    team.slots = {{1, 1, 1}};
    Ask([&](auto& client) { client.C2A_request_areaboss_create_battle_instance({101, 1, 0}, team); });
    Ask(list);
    EXPECT_EQ(rooms, 2u);
    Ask([this](auto&) { world.Tell("battle win"); });
    EXPECT_EQ(loot, 3u);
    Ask(list);
    EXPECT_EQ(rooms, 1u);  // his own is closed
}

TEST_F(ResultsTest, ASearchTellsOnceWhatItHasFound) {
    const auto ask = [](auto& client) { client.C2A_request_autosearch_result(0); };
    // Settles whatever time has gathered since he entered, so that the 60 of the next step are all
    // that is found.
    Ask(ask);
    EXPECT_EQ(search.gold, 0u);  // he was never away
    Ask([this](auto&) { world.Tell("autosearch away 60"); });
    EXPECT_GT(search.gold, 0u);
    Ask(ask);
    EXPECT_EQ(search.gold, 0u);
}
TEST_F(ResultsTest, AStrongerTeamFindsMore) {
    ASSERT_TRUE(Until([this] { return !players.Connected().empty(); }));
    const LocalWorld::Player& player = *players.Connected().at(0);
    struct Found {
        std::uint64_t gold = 0, experience = 0, things = 0, beasts = 0;
    } weak, strong;
    for (const std::uint32_t power : {100u, 20'000u}) {
        network->GetSender()->C2A_request_update_battlepower({.player = power});
        // The new power is sent without waiting for an answer, so the server's own copy is
        // watched. Otherwise the first nights of the strong team might still be reckoned with a
        // power of 100.
        ASSERT_TRUE(Until([&] { return player.report.power.player == power; }));
        Found& found = power == 100 ? weak : strong;
        for (int night = 0; night < 20; ++night) {  // a single one may be lucky
            Ask([this](auto&) { world.Tell("autosearch away 480"); });
            found.gold += search.gold;
            found.experience += search.experience;
            for (const auto& item : search.reward)
                found.things += item.count;
            found.beasts += search.monster.size();
        }
    }
    // Gold has to be exactly four times as much, so it can't hang on luck. The rest is only
    // compared as sums over 20 nights.
    EXPECT_EQ(strong.gold, 4 * weak.gold);
    EXPECT_GT(strong.experience, weak.experience);
    EXPECT_GT(strong.things, weak.things);
    EXPECT_GT(strong.beasts, weak.beasts);
}
TEST_F(ResultsTest, ATeamSearchesWhileItsPlayerIsAway) {
    EXPECT_GT(GoldFoundInAnHour(true), 0u);
}
TEST_F(ResultsTest, WithoutAWagonItWaits) {
    EXPECT_EQ(GoldFoundInAnHour(false), 0u);
}
TEST_F(ResultsTest, NoTeamSearchesWhileItsPlayerGoesToAnotherServerAndBack) {
    const auto ask = [](auto& client) { client.C2A_request_autosearch_result(0); };
    Ask(ask);
    network->SetIsChangingConnection(true);
    network->GetSender()->request_disconnect(0);
    // The server must have let him go before he connects again, or the test might go on with the
    // old player. The hour passes only after "ready 0", when he is back, and so it must not count
    // as time away.
    EXPECT_TRUE(Until([this] { return players.Connected().empty(); }));
    network->SetIsChangingConnection(false);
    Connect(areaPort);
    network->GetSender()->request_ready(userToken, accessToken, 2);
    EXPECT_TRUE(Hears("ready 0"));
    clock.Advance(3600);
    Ask(ask);
    EXPECT_EQ(search.gold, 0u);
}
