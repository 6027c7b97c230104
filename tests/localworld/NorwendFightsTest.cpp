/*
 * Plays battles on NorwendFight objects directly and checks who may leave, return, win and be
 * rewarded, and what clients are told. A fight hands what it wants done later to the function it
 * was built with: some tests drop these actions, others keep them and run them by hand, so no real
 * time has to pass. Fixtures with handlers store what a client receives in their fields, and the
 * tests read those after Ask or Until. Handlers have to be added before the fight sends what they
 * are to hear. Wagons and monsters are numbered from 100 in the order they appear, which the
 * constants rely on.
 */
#include "GameServersTest.h"
#include "battle/norwend/characters/WagonBody.h"
#include "localworld/NorwendFight.h"
#include "localworld/Residents.h"
#include "protocol/eventlocation_struct.h"
#include "protocol/norwendbattle_ai_information_struct.h"
#include "protocol/norwendbattle_baseinformation_struct.h"
#include "protocol/norwendbattle_conditiondamage_notifiy_struct.h"
#include "protocol/norwendbattle_damage_notifiy_struct.h"
#include "protocol/norwendbattle_object_destruction_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "protocol/norwendbattle_room_search_condition_struct.h"
#include "protocol/norwendbattle_room_search_room.h"
#include "tests/masterdata/MasterDataTest.h"

using LocalWorld::NorwendFight;
using LocalWorld::Player;
using namespace Norwend::Network::mission_protocol;

// A battle between the Norwends of two players, as their server has it.
class NorwendFightsTest : public GameServersTest {
protected:
    // Members are made in the order of their declaration, so data exists before the first player
    // enters and before Make builds the fight.
    NorwendFightsTest() : data(kSampleWorld), one(&EnterField()) {
        // A second client has to be there before the second EnterField, so that other is a player
        // of his own.
        AddClient();
        other = &EnterField();
        fight.Enter(*one, kOurs);
        fight.Enter(*other, kTheirs);
        fight.Begin();
        fight.StartCountDown();
    }
    void OneDestroysOther() {
        // One entered first and so has 100, other has 101.
        constexpr std::uint32_t kFirst = 100, kSecond = 101;  // their Norwends
        // Ten hits are more than enough for one wagon; the tests expect it to count as a single
        // opponent all the same.
        for (int hit = 0; hit < 10; ++hit)
            fight.Hit({{.objectid = kSecond, .fromobjectid = kFirst, .damagerate = 1}});
    }
    // Whatever the fight wants done later is dropped, so in these fights nothing happens but what
    // a test calls itself. Each call gives a new fight with a key of its own.
    static NorwendFight Make() {
        constexpr std::uint32_t kTeams = 50100001;
        return {kTeams, [](double, std::function<void()>) {}};
    }

    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;
    const MasterData data;
    Ptr<Player> one, other;
    // Declared last, so it is destroyed first, while the pointers to its players still exist.
    NorwendFight fight = Make();
};

// Abandon takes a player out for good: with one of two gone the count is 1 and the fight goes on,
// and only when the second goes is it over.
TEST_F(NorwendFightsTest, OneMayLeaveWhileTheOthersGoOn) {
    fight.Abandon(*one);
    EXPECT_FALSE(fight.IsOver());
    EXPECT_EQ(fight.PlayerCount(), 1u);
    fight.Abandon(*other);
    EXPECT_TRUE(fight.IsOver());
    // The old fight still exists here, so a key that both had would make them impossible to tell
    // apart.
    EXPECT_NE(Make().key, fight.key);
}

TEST_F(NorwendFightsTest, NobodyWinsWhatHasntBegun) {
    NorwendFight next = Make();
    next.Enter(*one, kOurs);
    // Too early on purpose: this call must leave no trace, and the same call after Begin must end
    // the fight, even without a count-down.
    next.Win();
    next.Begin();
    EXPECT_FALSE(next.IsOver());  // its players would wait for an end that they have missed
    next.Win();
    EXPECT_TRUE(next.IsOver());
}

// The loser's battle counts as well, but only the winner has an opponent to his credit. The
// constants are keys into achieved.
TEST_F(NorwendFightsTest, WhatAPlayerHasDoneCountsForAchievements) {
    constexpr std::uint64_t kOpponents = 1, kBattles = 3;
    OneDestroysOther();
    fight.Win();
    EXPECT_EQ(one->battler.achieved[kOpponents], 1u);
    EXPECT_EQ(other->battler.achieved[kOpponents], 0u);
    EXPECT_EQ(other->battler.achieved[kBattles], 1u);
}

// Leave, unlike Abandon, keeps both the player's team and his tally for his return.
TEST_F(NorwendFightsTest, WhoComesBackFindsHisSideAndWhatHeHasDone) {
    constexpr std::uint64_t kOpponents = 1;
    OneDestroysOther();
    fight.Leave(*one);
    // He asks for the other team but must get his old one: had he joined kTheirs, TellTeamOf would
    // reach the other player too and the list would hold two senders.
    fight.Enter(*one, kTheirs);
    std::vector<const SenderServer*> told;
    fight.TellTeamOf(*one, [&](SenderServer& sender) { told.push_back(&sender); });
    EXPECT_EQ(told, (std::vector<const SenderServer*>{&one->sender}));
    fight.Win();
    EXPECT_EQ(one->battler.achieved[kOpponents], 1u);
}

// Abandon settles what he has done at once. If the tally outlived that, Win would add the same
// opponent again and the count would be 2.
TEST_F(NorwendFightsTest, WhatHasBeenRewardedCountsNoMoreForWhoComesBack) {
    constexpr std::uint64_t kOpponents = 1;
    OneDestroysOther();
    fight.Abandon(*one);
    fight.Enter(*one, kTheirs);
    fight.Win();
    EXPECT_EQ(one->battler.achieved[kOpponents], 1u);
}

TEST_F(NorwendFightsTest, WhereNobodyIsAheadItGoesOnOnce) {
    const DateTime begin = DateOfTests();
    for (const bool isOver : {false, true}) {
        // Both times are reckoned from the start, not added up: after 3600 seconds with nobody
        // ahead the fight goes on, after 7200 it ends though still nobody leads.
        clock.Set(begin.AddSeconds(isOver ? 7200 : 3600));
        fight.Frame();
        EXPECT_EQ(fight.IsOver(), isOver);
    }
}

TEST_F(NorwendFightsTest, ALessonWaitsForItsPlayerAndEndsWithTheArea) {
    constexpr std::uint32_t kLesson = 50300000, kWagon = 100, kMonster = 101, kNext = 102, kArea = 10;
    std::function<void()> last;
    // Only the latest action is kept, so last() runs whatever the lesson asked for most recently.
    NorwendFight lesson(kLesson, [&](double, std::function<void()> action) { last = std::move(action); });
    lesson.Enter(*one, kOurs);
    lesson.Begin();
    lesson.StartCountDown();
    // Neither a few seconds nor a whole hour may end the lesson as long as the player hasn't
    // moved.
    for (const int seconds : {6, 3600}) {  // he reads
        clock.Set(DateOfTests().AddSeconds(seconds));
        lesson.Frame();
    }
    EXPECT_FALSE(lesson.IsOver());
    lesson.Move(*one, {.objectid = kWagon});
    // The hour he spent reading isn't taken from his time: the end lies more than 3600 seconds, in
    // milliseconds, after the beginning.
    EXPECT_GT(lesson.EndsAt(), lesson.BeganAt() + 3'600'000);
    // Three hits fell a monster here, where the tests of two players use ten for a wagon.
    const auto fell = [&](std::uint32_t monster) {
        for (int hit = 0; hit < 3; ++hit)
            lesson.Hit({{.objectid = monster, .fromobjectid = kWagon, .damagerate = 1}});
    };
    fell(kMonster);
    // The next monster exists only after the kept action has run, so hitting 102 before this would
    // hit nothing. Were nothing scheduled, calling the empty function would throw.
    last();  // another one comes
    fell(kNext);
    EXPECT_FALSE(lesson.IsOver());
    last();
    lesson.Conquer(kWagon, kArea, true);
    last();
    // The third monster is number 103, since numbers go on counting up: 101, 102, 103. It comes
    // after the area has been taken, and its fall ends the lesson.
    fell(kNext + 1);
    EXPECT_TRUE(lesson.IsOver());
}

// Each player is alone in his team, so exactly one sender may be told; a message for the whole
// battle would give two.
TEST_F(NorwendFightsTest, WhatIsMeantForATeamReachesNobodyElse) {
    std::vector<const SenderServer*> told;
    fight.TellTeamOf(*one, [&](SenderServer& sender) { told.push_back(&sender); });
    EXPECT_EQ(told, (std::vector<const SenderServer*>{&one->sender}));
}

// One has lost his connection while the battle loads.
TEST_F(NorwendFightsTest, NobodyWaitsForEverForSomebodyWhoLoads) {
    // Keeps all actions in the order they were asked for, so that the first can be picked out
    // below.
    std::vector<std::function<void()>> soon;
    NorwendFight next(50100001, [&](double, std::function<void()> action) { soon.push_back(std::move(action)); });
    next.Enter(*one, kOurs);
    next.Enter(*other, kTheirs);
    next.Begin();
    // One of two is ready, which isn't enough by itself. The first scheduled action then begins
    // the battle without the other, who never reports.
    next.OnReady(*one);
    EXPECT_FALSE(next.HasBegun());
    ASSERT_FALSE(soon.empty());
    soon.front()();
    EXPECT_TRUE(next.HasBegun());
}

class NorwendWayBackTest : public GameServersTest {
public:
    void OnRooms(const std::vector<norwendbattle_room_search_room>& rooms) {
        // Set anew with each answer, so a room that has vanished since the last search turns it
        // back to false.
        isThere = std::ranges::count(rooms, kRoom, &norwendbattle_room_search_room::roomname) > 0;
        ++answers;
    }
    void OnAnswer() { ++answers; }

protected:
    static constexpr const char* kRoom = "Lanterns";
    const MasterData data{kSampleWorld};
    bool isThere = false;
};

TEST_F(NorwendWayBackTest, WhoComesBackBeforeTheCountDownIsLedIntoTheBattle) {
    constexpr std::uint32_t kTeams = 50100001, kOurs = 1;
    network->GetReceiver().T2C_norwendbattle_initialize_participation.Add(this, &NorwendWayBackTest::OnAnswer);
    Player& player = EnterField();
    // StartCountDown is never called on this fight, so he leaves and returns between Begin and the
    // count-down.
    NorwendFight fight(kTeams, [](double, std::function<void()>) {});
    fight.Enter(player, kOurs);
    fight.Begin();
    fight.Leave(player);
    Ask([&](SenderClient&) { fight.Enter(player, kOurs); });
}

TEST_F(NorwendWayBackTest, ARoomEndsOnceItsOwnerHasLeftWithoutAWord) {
    constexpr std::uint32_t kTeams = 50100001;
    network->GetReceiver().reconnect_tpsserver.Add(this, &NorwendWayBackTest::OnAnswer);
    Player& owner = EnterField();
    Ask([](SenderClient& sender) { sender.C2A_request_norwendbattle_room_create({4, kTeams, kRoom, "", {}}); });
    players.OnNorwendBattle.Raise(owner);
    // AddClient puts a new client into network, so the owner's has to be kept here to be cut off
    // later.
    const auto lost = network;
    AddClient();
    EnterField();
    network->GetReceiver().A2C_response_norwendbattle_room_search.Add(this, &NorwendWayBackTest::OnRooms);
    const auto look = [](SenderClient& sender) { sender.C2A_request_norwendbattle_room_search({}); };
    Ask(look);
    EXPECT_TRUE(isThere);
    lost->DisconnectServer();
    // The server learns of the loss a little later than the client, so the search has to wait
    // until it has.
    EXPECT_TRUE(Until([&] { return !owner.IsConnected(); }));
    Ask(look);
    EXPECT_TRUE(isThere);  // he may be on his way
    // The game's clock is moved by hand: half a minute after the loss the owner no longer counts
    // as on his way, and his room goes.
    clock.Advance(30);
    Ask(look);
    EXPECT_FALSE(isThere);
}

class NorwendDangerTest : public GameServersTest {
public:
    // The first entry is enough, since only one player is in the fight. An empty list would throw
    // at at(0).
    void OnLoss(const std::vector<norwendbattle_conditiondamage_notifiy_struct>& losses) {
        gain = losses.at(0).damage;
        ++answers;
    }

protected:
    const MasterData data{kSampleWorld};
    // A change of health, so a loss is below zero.
    std::int32_t gain = 0;
};

TEST_F(NorwendDangerTest, WhoeverStaysWhereNobodyShouldLosesHealth) {
    constexpr std::uint32_t kTeams = 50100001, kOurs = 1, kWagon = 100, kDanger = 3;
    std::vector<std::function<void()>> soon;
    NorwendFight fight(kTeams, [&](double, std::function<void()> action) { soon.push_back(std::move(action)); });
    network->GetReceiver().T2C_norwendbattle_update_conditiondamage_notify.Add(this, &NorwendDangerTest::OnLoss);
    fight.Enter(EnterField(), kOurs);
    fight.Begin();
    // The wagon enters the place and stays: no call with false follows.
    fight.ComeOrGo(kWagon, kDanger, true);
    ASSERT_FALSE(soon.empty());
    // The loss comes with the scheduled action, not with the entering, so the action is run inside
    // Ask, and gain is read after that.
    Ask([&](SenderClient&) { soon.front()(); });
    EXPECT_LT(gain, 0);
}

class NorwendBeastTest : public GameServersTest {
public:
    void OnBlows(const std::vector<norwendbattle_damage_notifiy_struct>& blows) {
        blow = blows.at(0);
        ++answers;
    }

protected:
    const MasterData data{kSampleWorld};
    norwendbattle_damage_notifiy_struct blow;
};

TEST_F(NorwendBeastTest, TheEasyOneIsWeaker) {
    constexpr std::uint32_t kEasy = 50200001, kHard = 50200002, kOurs = 1, kWagon = 100, kBeast = 101;
    network->GetReceiver().T2C_norwendbattle_update_damage_notify.Add(this, &NorwendBeastTest::OnBlows);
    Player& player = EnterField();
    std::map<std::uint32_t, std::uint32_t> health, damage;
    // Each game gets a new fight, so health is full again and the numbers start at 100 in both.
    for (const std::uint32_t game : {kEasy, kHard}) {
        NorwendFight fight(game, [](double, std::function<void()>) {});
        fight.Enter(player, kOurs);
        fight.Begin();
        const auto hit = [&](std::uint32_t target, std::uint32_t from) {
            Ask([&](SenderClient&) { fight.Hit({{.objectid = target, .fromobjectid = from, .damagerate = 1}}); });
        };
        hit(kBeast, kWagon);
        // Both beasts take one hit from the same wagon, so less health left means that the beast
        // had less or bore the blow worse. It has to be read before the next hit overwrites blow.
        health[game] = blow.lasthp;
        hit(kWagon, kBeast);
        damage[game] = blow.damage;
    }
    EXPECT_LT(health[kEasy], health[kHard]);
    EXPECT_LT(damage[kEasy], damage[kHard]);
}

// Keeps the latest driver of each monster, as the listening client is told.
class NorwendDriverTest : public GameServersTest {
public:
    void OnOrders(const std::vector<norwendbattle_ai_information_struct>& orders) {
        for (const auto& order : orders)
            drivers[order.objectid] = order.ai_controller;
    }

protected:
    const MasterData data{kSampleWorld};
    std::map<std::uint32_t, std::uint32_t> drivers;  // by monster
};

TEST_F(NorwendDriverTest, MonstersNeverStandStillForLackOfADriver) {
    constexpr std::uint32_t kBeasts = 50200001, kOurs = 1;
    constexpr std::size_t kMonsters = 6;
    NorwendFight fight(kBeasts, [](double, std::function<void()>) {});
    Player& lost = EnterField();
    AddClient();
    Player& other = EnterField();
    // This listens to the second client, so the orders still arrive once the first one is cut off.
    network->GetReceiver().T2C_norwendbattle_update_ai.Add(this, &NorwendDriverTest::OnOrders);
    fight.Enter(lost, kOurs);
    fight.Enter(other, kOurs);
    fight.Begin();
    // Frame is called within the wait, because the fight is not driven by the fixture's own
    // frames. All six monsters must have been assigned anew, and to the player who is still there.
    const auto expectOthers = [&] {
        EXPECT_TRUE(Until([&] {
            fight.Frame();
            return drivers.size() == kMonsters;
        }));
        for (const auto& [monster, driver] : drivers)
            EXPECT_EQ(driver, other.id) << monster;
        // Forgets the old orders; otherwise the next wait would be over at once with drivers from
        // before.
        drivers.clear();
    };
    // The fight isn't told by a call to Leave: it has to notice the lost connection itself.
    clients.front()->DisconnectServer();
    expectOthers();
    fight.Leave(other);  // now nobody is there, until he comes back
    fight.Frame();
    // The driver's id is the same as before, yet all six orders must be sent again, since drivers
    // is empty.
    fight.Enter(other, kOurs);
    expectOthers();
}

class NorwendReturnTest : public GameServersTest {
public:
    void OnObject(const std::vector<norwendbattle_baseinformation_struct>& infos) {
        place = infos.at(0).position;
        ++answers;
    }

protected:
    const MasterData data{kSampleWorld};
    vector4_struct place{};
};

// A friend stands where the fallen one would come back.
TEST_F(NorwendReturnTest, NobodyComesBackInsideAnotherWagon) {
    // The player enters first and has 100; the resident who falls has 101.
    constexpr std::uint32_t kTeams = 50100001, kOurs = 1, kFriend = 100, kFallen = 101;
    std::function<void()> comeBack;
    // Holds the latest action, which after a wagon's fall is its return.
    NorwendFight fight(kTeams, [&](double, std::function<void()> action) { comeBack = std::move(action); });
    Player& player = EnterField();
    network->GetReceiver().T2C_norwendbattle_update_object.Add(this, &NorwendReturnTest::OnObject);
    fight.Enter(player, kOurs);
    fight.Enter(LocalWorld::kResidents[0], kOurs);
    fight.Move(player, {.objectid = kFriend, .position = {0, 1, -24, 0}});
    const auto fallAndReturn = [&] {
        for (int hit = 0; hit < 10; ++hit)
            fight.Hit({{.objectid = kFallen, .fromobjectid = kFriend, .damagerate = 1}});
        ASSERT_TRUE(comeBack);
        // The return is what sends the object's new position, so it runs inside Ask and place is
        // fresh afterwards.
        Ask([&](SenderClient&) { comeBack(); });
    };
    fallAndReturn();
    // The distance on the ground from the friend at x 0, z -24: a return to x 7, z -24, say, gives
    // 7 and passes, one to his very spot gives 0.
    EXPECT_GT(std::hypot(place.x, place.z + 24), 5);
    std::uint32_t next = kFallen;
    for (const float x : {-14.0f, -7.0f, 7.0f, 14.0f}) {  // now all of the row is taken, and behind it are hills
        // The same resident may enter again and again; each time there is another wagon, here 102
        // to 105, which is then moved to its place in the row.
        fight.Enter(LocalWorld::kResidents[0], kOurs);
        fight.Move(player, {.objectid = ++next, .position = {x, 1, -24, 0}});
    }
    fallAndReturn();
    // With x from -14 to 14 taken at z -24, the only way out is forward, to a greater z.
    EXPECT_GT(place.z, -20);
}

// Two wagons of each team that nobody plays drive about for a minute, and the player stands where one of them goes
// round.
class NorwendTrafficTest : public GameServersTest {
public:
    void OnWrecks(const std::vector<norwendbattle_object_destruction_struct>& wrecks) {
        for (const auto& wreck : wrecks)
            bodies.erase(wreck.destruction_objectid);  // which are in nobody's way
    }
    void OnSteps(const std::vector<norwendbattle_object_position_sturct>& steps) {
        for (const auto& step : steps) {
            const auto& place = step.position;
            // The way is the sum of the distances between successive places. The first step of a
            // wagon adds 0 but still makes its entry, which the test counts.
            way[step.objectid] += places.contains(step.objectid) ? Distance(places[step.objectid], At(place)) : 0;
            places[step.objectid] = At(place);
            // A wagon that comes back after its wreck was erased is put in again by its next step.
            bodies.insert_or_assign(step.objectid, WagonBody(At(place), place.w));
        }
        // Compared only after all steps of the message are in, so that no wagon is measured
        // against another's old place. The order of the ids takes each pair once and no wagon with
        // itself.
        for (const auto& [id, body] : bodies)
            for (const auto& [otherId, other] : bodies)
                if (id < otherId)
                    deepest = std::max(deepest, body.WayOutOf(other).Length());
    }

protected:
    // Height is left out, so ways and overlaps are measured on the ground.
    static Vector3 At(const vector4_struct& place) { return {place.x, 0, place.z}; }
    const MasterData data{kSampleWorld};
    std::map<std::uint32_t, WagonBody> bodies;
    std::map<std::uint32_t, Vector3> places;
    std::map<std::uint32_t, float> way;
    float deepest = 0;
};

TEST_F(NorwendTrafficTest, NobodyDrivesThroughAnother) {
    constexpr std::uint32_t kTeams = 50100001, kOurs = 1, kTheirs = 2, kOwn = 100;
    NorwendFight fight(kTeams, [](double, std::function<void()>) {});
    Player& player = EnterField();
    network->GetReceiver().T2C_norwendbattle_update_position.Add(this, &NorwendTrafficTest::OnSteps);
    player.battler.presets = {{.rolecode = 3002000201, .bodycode = 20000000001}};
    network->GetReceiver().T2C_norwendbattle_object_destruction.Add(this, &NorwendTrafficTest::OnWrecks);
    fight.Enter(player, kOurs);
    for (const std::uint32_t team : {kOurs, kOurs, kTheirs, kTheirs})
        fight.Enter(LocalWorld::kResidents[0], team);
    fight.Begin();
    fight.StartCountDown();
    const norwendbattle_object_position_sturct own{.objectid = kOwn, .position = {12, 1, -22, 90}};
    fight.Move(player, own);
    // The player's wagon doesn't move, so it is entered by hand: it is then an obstacle among the
    // bodies, and its way of 0 is one of the five awaited below.
    OnSteps({own});
    // 600 frames of 0.1 seconds make the minute.
    frameSeconds = 0.1f;
    for (int frame = 0; frame < 600; ++frame) {
        Frame();
        fight.Frame();
    }
    ASSERT_TRUE(Until([&] { return way.size() == 5; }));
    EXPECT_LT(deepest, 0.1f);
    // More than 60 in 60 seconds is an average above 1 a second. The player's own wagon stands
    // still and is left out.
    for (const auto& [id, length] : way)
        if (id != kOwn)
            EXPECT_GT(length, 60) << id;  // and nobody is stuck
}

class NorwendLessonTest : public GameServersTest {
public:
    void OnPlaces(const std::vector<eventlocation_struct>& places) {
        // Appended and never cleared, so any further flag that is told of would show in the
        // comparison.
        for (const auto& place : places)
            heard += std::to_string(place.eventlocid) + (place.active ? " up, " : " down, ");
        ++answers;
    }

protected:
    const MasterData data{kSampleWorld};
    std::string heard;
};

// Touching flag 20 takes it down and raises 10, in that order, and no other flag is mentioned.
TEST_F(NorwendLessonTest, ABeginnerSeesOneFlagAtATime) {
    constexpr std::uint32_t kLesson = 50300000, kFirst = 20;
    NorwendFight fight(kLesson, [](double, std::function<void()>) {});
    network->GetReceiver().T2C_norwendbattle_update_eventlocation.Add(this, &NorwendLessonTest::OnPlaces);
    fight.Enter(EnterField(), 1);
    fight.Begin();
    Ask([&](SenderClient&) { fight.TouchPlace(kFirst); });
    EXPECT_EQ(heard, "20 down, 10 up, ");
}
