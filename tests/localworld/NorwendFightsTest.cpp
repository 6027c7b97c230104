#include "GameServersTest.h"
#include "localworld/NorwendFight.h"
#include "tests/masterdata/MasterDataTest.h"

using LocalWorld::NorwendFight;
using LocalWorld::Player;

// Battles between Norwends, as their server has them.
class NorwendFightsTest : public GameServersTest {
protected:
    NorwendFightsTest() : data(kSampleWorld) {
        Enter();
        AddClient();
        Enter();
    }
    void Enter() {
        const std::size_t before = players.Connected().size();
        EnterGame();
        network->GetSender()->C2A_request_initialize_data(0);
        EXPECT_TRUE(Until([&] { return players.Connected().size() > before; }));
    }
    static constexpr std::uint32_t kTeams = 50100001;
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;

    NorwendFight Make(std::uint32_t game) {
        return {game, [](double, std::function<void()>) {}};
    }
    const MasterData data;
    LocalWorld::Players& players = world.game.players;
};

TEST_F(NorwendFightsTest, OneMayLeaveWhileTheOthersGoOn) {
    Player &one = *players.Connected().at(0), &other = *players.Connected().at(1);
    NorwendFight fight = Make(kTeams);
    fight.Enter(one, kOurs);
    fight.Enter(other, kTheirs);
    fight.Begin();
    fight.StartCountDown();
    fight.Abandon(one);
    EXPECT_FALSE(fight.IsOver());
    EXPECT_EQ(fight.PlayerCount(), 1u);
    fight.Abandon(other);
    EXPECT_TRUE(fight.IsOver());
    EXPECT_NE(Make(kTeams).key, fight.key);
}

TEST_F(NorwendFightsTest, WhatAPlayerHasDoneCountsForAchievements) {
    constexpr std::uint64_t kOpponents = 1, kBattles = 3;
    constexpr std::uint32_t kFirst = 100, kSecond = 101;  // their Norwends
    Player &one = *players.Connected().at(0), &other = *players.Connected().at(1);
    NorwendFight fight = Make(kTeams);
    fight.Enter(one, kOurs);
    fight.Enter(other, kTheirs);
    fight.Begin();
    fight.StartCountDown();
    for (int hit = 0; hit < 10; ++hit)
        fight.Hit({{.objectid = kSecond, .fromobjectid = kFirst, .damagerate = 1}});
    fight.End(true);
    EXPECT_EQ(one.battler.achieved[kOpponents], 1u);
    EXPECT_EQ(other.battler.achieved[kOpponents], 0u);
    EXPECT_EQ(other.battler.achieved[kBattles], 1u);
}
