#include "GameServersTest.h"
#include "localworld/NorwendFight.h"
#include "tests/masterdata/MasterDataTest.h"

using LocalWorld::NorwendFight;
using LocalWorld::Player;

// A battle between the Norwends of two players, as their server has it.
class NorwendFightsTest : public GameServersTest {
protected:
    NorwendFightsTest() : data(kSampleWorld), one(&EnterField()) {
        AddClient();
        other = &EnterField();
        fight.Enter(*one, kOurs);
        fight.Enter(*other, kTheirs);
        fight.Begin();
        fight.StartCountDown();
    }
    static NorwendFight Make() {
        constexpr std::uint32_t kTeams = 50100001;
        return {kTeams, [](double, std::function<void()>) {}};
    }

    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;
    const MasterData data;
    Ptr<Player> one, other;
    NorwendFight fight = Make();
};

TEST_F(NorwendFightsTest, OneMayLeaveWhileTheOthersGoOn) {
    fight.Abandon(*one);
    EXPECT_FALSE(fight.IsOver());
    EXPECT_EQ(fight.PlayerCount(), 1u);
    fight.Abandon(*other);
    EXPECT_TRUE(fight.IsOver());
    EXPECT_NE(Make().key, fight.key);
}

TEST_F(NorwendFightsTest, NobodyWinsWhatHasntBegun) {
    NorwendFight next = Make();
    next.Enter(*one, kOurs);
    next.Win();
    next.Begin();
    EXPECT_FALSE(next.IsOver());  // its players would wait for an end that they have missed
    next.Win();
    EXPECT_TRUE(next.IsOver());
}

TEST_F(NorwendFightsTest, WhatAPlayerHasDoneCountsForAchievements) {
    constexpr std::uint64_t kOpponents = 1, kBattles = 3;
    constexpr std::uint32_t kFirst = 100, kSecond = 101;  // their Norwends
    for (int hit = 0; hit < 10; ++hit)
        fight.Hit({{.objectid = kSecond, .fromobjectid = kFirst, .damagerate = 1}});
    fight.Win();
    EXPECT_EQ(one->battler.achieved[kOpponents], 1u);
    EXPECT_EQ(other->battler.achieved[kOpponents], 0u);
    EXPECT_EQ(other->battler.achieved[kBattles], 1u);
}
