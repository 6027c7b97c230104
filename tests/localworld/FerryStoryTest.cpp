/*
 * Plays a client against the local world to check a chain of quests about a lamp, a river and a
 * ferry, with the ways, hours and scenes that belong to them. Handlers of the fixture turn what
 * the server sends into a short text in heard, or into come, ledTo and dramas. A test enters the
 * field first, orders or achieves a quest, waits until it stands in the player's list, and then
 * compares the next answer. As heard keeps its last text, it is cleared where the same answer is
 * expected again.
 */
#include <set>

#include "GameServersTest.h"
#include "localworld/Clock.h"
#include "localworld/Rewards.h"
#include "localworld/WorldTables.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "protocol/blockobject_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/gametime_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/vector3_struct.h"

using namespace Norwend::Network::mission_protocol;

class FerryStoryTest : public GameServersTest {
public:
    FerryStoryTest() {
        auto& server = network->GetReceiver();
        server.A2C_play_drama.Add(this, &FerryStoryTest::OnDrama);
        server.A2C_play_eventscene.Add(this, &FerryStoryTest::OnScene);
        server.A2C_block_pop_object.Add(this, &FerryStoryTest::OnInhabitants);
        server.A2C_show_moveguide.Add(this, &FerryStoryTest::OnWay);
        server.A2C_show_moveguide_objectid.Add(this, &FerryStoryTest::OnWayTo);
        server.A2C_block_pop_object.Add(this, &FerryStoryTest::OnArrivals);
        server.A2C_response_gametime.Add(this, &FerryStoryTest::OnTime);
    }
    void OnDrama(const drama_struct& drama) {
        heard = "drama " + std::to_string(drama.code);
        ++dramas;
    }
    void OnScene(std::uint64_t code) { heard = "scene " + std::to_string(code); }
    void OnInhabitants(const std::vector<blockobject_struct>& inhabitants) {
        for (const auto& one : inhabitants)
            if (one.blocknpctableindex == kOldLamp)  // as quests know it
                heard = "lamp " + std::to_string(one.baseinformatin.code);
    }
    // The cast cuts x towards zero: -19.6 and -19.0 both read as "way to -19", so a test does not
    // depend on the exact spot.
    void OnWay(bool, const vector3_struct& place) { heard = "way to " + std::to_string(static_cast<int>(place.x)); }
    void OnWayTo(bool, std::uint32_t who) {
        heard = "way to somebody";
        ledTo = who;
    }
    // Numbers are added here and not taken out when an object goes. Whoever wants to see something
    // arrive a second time must clear come first.
    void OnArrivals(const std::vector<blockobject_struct>& objects) {
        for (const auto& object : objects)
            come.insert(object.baseinformatin.objectid);
    }
    // The time since servertime, divided by the length of a minute, is the number of game minutes;
    // its whole hours are taken modulo 24. So 1259 minutes give hour 20, and 1980 minutes, which
    // are 33 hours, give hour 9.
    void OnTime(const gametime_struct& time) {
        heard = "hour " + std::to_string((LocalWorld::Now() - time.servertime) / time.minuterate / 60 % 24);
    }

protected:
    // Quests and things in the field are numbered apart: 21 is both the quest kSoup and the lamp
    // that one touches, and 23 both kAsEver and the ferry. Has takes numbers of quests, while come
    // holds those of objects.
    static constexpr std::uint32_t kSoup = 21, kRiver = 80, kBook = 81, kLamp = 82, kThirsty = 83, kLight = 84,
                                   kTicket = 85, kMoss = 5, kAsEver = 23, kOldLamp = 21, kFerry = 23;
    static bool Has(const LocalWorld::Player& player, std::uint32_t quest) {
        return std::ranges::count(player.quests, quest, &quest_order_struct::code) != 0;
    }
    std::set<std::uint32_t> come;
    int dramas = 0;
    std::uint32_t ledTo = 0;
    // Returns while scene 1012 is still playing, so the caller decides when C2A_end_eventscene is
    // sent. The hour is set to 9 first, to tell it later from the 20 of the story. A failed ASSERT
    // leaves this helper alone, and the calling test goes on.
    void HearOfTheLight(const LocalWorld::Player& player) {
        world.Tell("field hour 9");
        world.Tell("field visit 102 2");
        network->GetSender()->C2A_request_order_quest(kLight);
        ASSERT_TRUE(Until([&] { return Has(player, kLight); }));
        network->GetSender()->C2A_block_objecttouch(player.ObjectId(), kOldLamp, false);
        EXPECT_TRUE(Hears("scene 1012")) << heard;
    }
    void Achieve(std::uint32_t quest) { world.Tell("quest achieve " + std::to_string(quest)); }
    void Read(float seconds) {
        for (float read = 0; read < seconds; read += frameSeconds)
            Frame();
    }
};

TEST_F(FerryStoryTest, TheLampIsEmptyUntilWhoeverHasDrunkItsOilIsBeaten) {
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    // One lamp answers differently at each stage: drama 97 without a quest, 10082 with kLamp, 97
    // again with kThirsty, scene 1012 with kLight, and drama 98 once kTicket is there.
    const auto touch = [&](const std::string& answer) {
        sender.C2A_block_objecttouch(player.ObjectId(), kOldLamp, false);
        EXPECT_TRUE(Hears(answer)) << heard;
    };
    touch("drama 97");
    sender.C2A_end_play_drama(1);
    sender.C2A_request_order_quest(kLamp);
    ASSERT_TRUE(Until([&] { return Has(player, kLamp); }));
    touch("drama 10082");
    sender.C2A_end_play_drama(1);
    ASSERT_TRUE(Until([&] { return Has(player, kThirsty); }));
    touch("drama 97");
    Achieve(kThirsty);
    ASSERT_TRUE(Until([&] { return Has(player, kLight); }));
    touch("scene 1012");
    sender.C2A_end_eventscene(1012);
    EXPECT_TRUE(Until([&] { return Has(player, kTicket); }));
    touch("drama 98");
}

TEST_F(FerryStoryTest, TheLampBurnsFromTheMomentOnThatItIsLit) {
    const LocalWorld::Player& player = EnterField();
    world.Tell("field visit 102 2");
    world.Tell("field again");
    EXPECT_TRUE(Hears("lamp 18")) << heard;
    network->GetSender()->C2A_request_order_quest(kLight);
    ASSERT_TRUE(Until([&] { return Has(player, kLight); }));
    Achieve(kLight);
    // Nobody has asked for the field again at this point: the change from 18 to 27 has to reach a
    // player who is already standing there.
    EXPECT_TRUE(Hears("lamp 27")) << heard;
    heard.clear();
    world.Tell("field again");
    EXPECT_TRUE(Hears("lamp 27")) << heard;
}

// His connection was lost in the middle of it, and a lesson that he was offered since has ended.
TEST_F(FerryStoryTest, WhatNobodyHasHeardToItsEndIsToldAnew) {
    constexpr std::uint32_t kFenna = 3;
    LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_order_quest(kRiver);
    ASSERT_TRUE(Until([&] { return Has(player, kRiver); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kFenna, false);
    EXPECT_TRUE(Hears("scene 1011")) << heard;
    heard.clear();
    players.OnLogin.Raise(player);
    // This ends a drama and not the eventscene, so the story of the river must not count as told,
    // and touching Fenna has to bring scene 1011 once more.
    sender.C2A_end_play_drama(1);
    sender.C2A_block_objecttouch(player.ObjectId(), kFenna, false);
    EXPECT_TRUE(Hears("scene 1011")) << heard;
}

// An account of an earlier version has eaten the soup before there was anything to do afterwards.
TEST_F(FerryStoryTest, WhoeverHasEndedHisFirstEveningLongAgoGoesOnToo) {
    LocalWorld::Player& player = EnterField();
    const auto soup = LocalWorld::WorldTables().QuestTable.Find(kSoup);
    // clearIndex picks the number and clearBitPosition the bit in it: position 5 gives 32. The one
    // that is shifted has 64 bits, as a plain int would not reach the upper half.
    player.belongings.flags[LocalWorld::kEndedQuests][soup->clearIndex] = std::int64_t{1} << soup->clearBitPosition;
    player.hasBegun = true;
    player.quests.clear();
    network->GetSender()->C2A_request_quest_list(0);
    EXPECT_TRUE(Until([&] { return Has(player, kRiver); }));
    EXPECT_FALSE(Has(player, kBook));
}

TEST_F(FerryStoryTest, TheLastQuestOfItsKindLeavesOneThatComesAgain) {
    LocalWorld::Player& player = EnterField();
    player.hasBegun = true;
    player.quests.clear();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return !player.quests.empty(); }));
    // The first answer fills the list with other quests. They are thrown away so that front, which
    // stateOf reads, is kMoss or what follows it.
    player.quests.clear();
    sender.C2A_request_order_quest(kMoss);
    ASSERT_TRUE(Until([&] { return Has(player, kMoss); }));
    Achieve(kMoss);
    ASSERT_TRUE(Until([&] { return Has(player, kAsEver); }));
    const auto stateOf = [&] { return player.quests.front().stateflag; };
    Achieve(kAsEver);
    ASSERT_TRUE(Until([&] { return stateOf() == quest_list_flag::get_bounty; }));
    sender.C2A_request_quest_clear(kAsEver);
    // The quest has the same code before and after, so its state shows the new round: from
    // get_bounty back to order. Has goes first, since front must not be read from an empty list.
    EXPECT_TRUE(Until([&] { return Has(player, kAsEver) && stateOf() == quest_list_flag::order; }));
}

// The one beside him waits until he has gone.
TEST_F(FerryStoryTest, WhoComesToWhereAMonsterLivesIsLedToAnotherOne) {
    constexpr std::uint32_t kOther = 31, kHunter = 41;
    EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_block_update_position({-14, 1, -10, 0});
    sender.C2A_request_initialize_data(0);
    sender.C2A_request_start_auto_questtarget_move(kMoss);
    ASSERT_TRUE(Hears("way to somebody"));
    EXPECT_EQ(ledTo, kOther);

    world.Tell("field visit 102 1");  // where a single crab lives
    sender.C2A_block_update_position({14, 1, -2, 0});
    sender.C2A_request_initialize_data(0);
    sender.C2A_request_start_auto_questtarget_move(kHunter);
    EXPECT_TRUE(Hears("way to -19")) << "there are others behind the gate";
    // What came before is forgotten, so that the next arrival can be noticed as the one that
    // returns once he has walked off.
    come.clear();
    sender.C2A_block_update_position({0, 1, -2, 0});
    ASSERT_TRUE(Until([&] { return !come.empty(); }, std::chrono::seconds(30)));
    sender.C2A_block_update_position({14, 1, -2, 0});
    sender.C2A_request_start_auto_questtarget_move(kHunter);
    EXPECT_TRUE(Hears("way to somebody")) << "it has come back";
}

TEST_F(FerryStoryTest, TheWayToTheOtherBlockLeadsThroughItsGate) {
    LocalWorld::Player& player = EnterField();
    player.area = 102;
    player.block = 1;
    network->GetSender()->C2A_request_start_auto_questtarget_move(kThirsty);
    EXPECT_TRUE(Hears("way to -19")) << heard;
}

TEST_F(FerryStoryTest, FishAreCaughtInTheNearestWater) {
    constexpr std::uint32_t kFish = 9;
    LocalWorld::Player& player = EnterField();
    const struct {
        std::uint32_t area, block;
        const char* answer;
    } places[] = {{101, 1, "way to -8"}, {102, 1, "way to 0"}, {102, 2, "way to -19"}, {111, 1, "drama 117"}};
    for (const auto& place : places) {
        player.area = place.area;
        player.block = place.block;
        heard.clear();
        network->GetSender()->C2A_request_start_auto_questtarget_move(kFish);
        EXPECT_TRUE(Hears(place.answer)) << heard;
    }
}

// His client asks for the way by itself when he arrives somewhere for another reason, unless he has given it up.
TEST_F(FerryStoryTest, NobodyIsToldThatThereAreNoFishBeforeHeAsks) {
    constexpr std::uint32_t kFish = 9, kIsle = 111;
    EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_start_auto_questtarget_move(kFish);
    EXPECT_TRUE(Hears("way to -8")) << heard;
    world.Tell("field visit " + std::to_string(kIsle) + " 1");
    sender.C2A_end_area_initialize(0);
    Read(4);
    sender.C2A_request_battle_team_get_flag(0);  // the arrival is over
    dramas = 0;
    // Two questions after one arrival give one drama: the first is taken for the client's own and
    // brings none, the second for the player's.
    sender.C2A_request_start_auto_questtarget_move(kFish);
    sender.C2A_request_start_auto_questtarget_move(kFish);
    // A request for the hour marks the end of the queue: once its answer is there, those to the
    // earlier questions have come as well. heard is emptied first, or an hour from before would
    // do.
    const auto awaitWorld = [&] {
        heard.clear();
        sender.C2A_request_gametime(0);
        EXPECT_TRUE(Until([&] { return heard.starts_with("hour"); })) << heard;
    };
    awaitWorld();
    EXPECT_EQ(dramas, 1);  // for the second question

    // No question follows this arrival by itself. Four seconds later a single one has to be taken
    // as the player's own and answered at once.
    sender.C2A_end_block_change(0);
    awaitWorld();
    Read(4);
    sender.C2A_request_start_auto_questtarget_move(kFish);
    EXPECT_TRUE(Hears("drama 117")) << heard;
}

TEST_F(FerryStoryTest, TheFerryIsAtItsPierOnceTheLampBurns) {
    const LocalWorld::Player& player = EnterField();
    world.Tell("field visit 102 2");
    network->GetSender()->C2A_request_order_quest(kLight);
    ASSERT_TRUE(Until([&] { return Has(player, kLight); }));
    EXPECT_FALSE(come.contains(kFerry));
    Achieve(kLight);
    EXPECT_TRUE(Until([&] { return come.contains(kFerry); }));
}

// He comes back to the pier as the story has left it.
TEST_F(FerryStoryTest, TheStoryEndsInTheWorldThatItHasToldOf) {
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    HearOfTheLight(player);
    sender.C2A_request_gametime(0);  // other things may have to be read first
    EXPECT_TRUE(Hears("hour 9")) << heard;
    EXPECT_FALSE(come.contains(kFerry));
    // Ending the scene early must bring everything that would have come while it played: the hour
    // 20, told here without a question, and the ferry.
    sender.C2A_end_eventscene(1012);  // which may be at once
    EXPECT_TRUE(Hears("hour 20")) << heard;
    EXPECT_TRUE(Until([&] { return Has(player, kTicket) && come.contains(kFerry); }));
    world.Tell("field visit 101 1");  // elsewhere it is as late as for all others
    sender.C2A_request_gametime(0);
    EXPECT_TRUE(Hears("hour 9")) << heard;
}

// He reads for long before it begins. While it has an hour of its own, his client asks for no other.
TEST_F(FerryStoryTest, TheNightAndTheFerryComeWhileTheStoryCoversThePier) {
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    HearOfTheLight(player);
    // Asked after about 10 and 20 seconds of the scene, the hour is still 9; after 13 more it has
    // to be 20 and the ferry there. The change thus falls between the second question and the end
    // of the last wait.
    for (int question = 0; question < 2; ++question) {
        Read(10);
        sender.C2A_request_gametime(0);
        EXPECT_TRUE(Hears("hour 9")) << heard;
        heard.clear();
    }
    EXPECT_FALSE(come.contains(kFerry));
    Read(13);
    EXPECT_TRUE(come.contains(kFerry));
    sender.C2A_request_gametime(0);
    EXPECT_TRUE(Hears("hour 20")) << heard;
    sender.C2A_end_eventscene(1012);
    EXPECT_TRUE(Until([&] { return Has(player, kTicket); }));
    heard.clear();
    sender.C2A_request_gametime(0);
    EXPECT_TRUE(Hears("hour 20")) << heard;
}

// Fenna tells of the river at night, whatever the hour is.
TEST_F(FerryStoryTest, AStoryThatChangesNothingGivesTheHourBack) {
    constexpr std::uint32_t kFenna = 3;
    const LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    world.Tell("field hour 9");
    sender.C2A_request_order_quest(kRiver);
    ASSERT_TRUE(Until([&] { return Has(player, kRiver); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kFenna, false);
    EXPECT_TRUE(Hears("scene 1011")) << heard;
    sender.C2A_end_eventscene(1011);
    EXPECT_TRUE(Until([&] { return Has(player, kBook); }));
    sender.C2A_request_gametime(0);
    EXPECT_TRUE(Hears("hour 9")) << heard;
}

TEST_F(FerryStoryTest, WhoeverComesToTheHarbourForTheFirstTimeHasWalkedAllDay) {
    constexpr std::uint32_t kHarbour = 1, kOrla = 1;
    LocalWorld::Player& player = EnterField();
    auto& sender = *network->GetSender();
    sender.C2A_request_quest_list(0);
    ASSERT_TRUE(Until([&] { return Has(player, 11); }));
    world.Tell("quest achieve 11");
    ASSERT_TRUE(Until([&] { return LocalWorld::HasEnded(player, 11); }));
    world.Tell("field hour 9");
    world.Tell("field visit 102 1");
    sender.C2A_request_order_quest(kHarbour);
    ASSERT_TRUE(Until([&] { return Has(player, kHarbour); }));
    sender.C2A_block_objecttouch(player.ObjectId(), kOrla, false);
    EXPECT_TRUE(Hears("scene 1001")) << heard;
    sender.C2A_end_eventscene(1001);
    EXPECT_TRUE(Hears("hour 18")) << heard;
}

// Nobody stands there with a task and without a way to whom or what it is about.
TEST_F(FerryStoryTest, EachQuestLeadsToWhatItIsAbout) {
    LocalWorld::Player& player = EnterField();
    for (const auto& row : Norwend::Zoz::AllRows(LocalWorld::WorldTables().QuestTable)) {
        // Fights and talks are the two kinds that need somebody to go to. For others a place may
        // be the answer, or no way at all, as the fish show.
        if (row->clearType != quest_clear_type::destory_enemy && row->clearType != quest_clear_type::talk)
            continue;
        SCOPED_TRACE(std::to_string(row->code) + " " + row->name.Str());
        EXPECT_TRUE(row->IsAutoMove());
        if (row->areaCode) {  // else it is done anywhere
            player.area = row->areaCode;
            player.block = row->blockid;
        }
        // Each row expects the same words, so an answer left from the row before would hide a
        // quest without a way.
        heard.clear();
        network->GetSender()->C2A_request_start_auto_questtarget_move(row->code);
        EXPECT_TRUE(Hears("way to somebody"));
    }
}
