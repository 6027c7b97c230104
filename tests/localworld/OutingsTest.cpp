/*
 * Sends players through areas, channels and events as their clients would, and compares the
 * server's answers with what the world holds. EnterVillage connects the handlers and brings a
 * player to area 101; after that a test sends requests or raises game events directly. Most
 * handlers turn an answer into a short text in heard, where the latest replaces the one before, so
 * a test that expects the same text again has to clear it first. Arrive has to follow each move to
 * another area, since it also confirms the arrival to the server.
 */
#include "GameServersTest.h"
#include "localworld/Residents.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/area_data_struct.h"
#include "protocol/channel_detail_struct.h"
#include "protocol/eventboss_event_detail_struct.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

// Players who go where others aren't, and come back.
class OutingsTest : public GameServersTest {
protected:
    OutingsTest() : data(kSampleWorld) {}
    // Handlers belong to the current client, so each AddClient needs its own call. They are added
    // before EnterField, or the first area could be announced unheard.
    LocalWorld::Player& EnterVillage() {
        auto& receiver = network->GetReceiver();
        receiver.A2C_area_initialize.Add(this, &OutingsTest::OnArea);
        receiver.A2C_block_remove_object.Add(this, &OutingsTest::OnGone);
        receiver.A2C_request_channel_move.Add(this, &OutingsTest::OnNoChannel);
        receiver.A2C_response_channel_list.Add(this, &OutingsTest::OnChannels);
        receiver.A2C_response_areamove_with_cost.Add(this, &OutingsTest::OnPaid);
        receiver.A2C_notify_leave_area_limited_time.Add(this, &OutingsTest::OnTimeUp);
        receiver.A2C_response_gps_get_bonus.Add(this, &OutingsTest::OnGift);
        receiver.A2C_response_eventboss_information.Add(this, &OutingsTest::OnBosses);
        receiver.A2C_response_eventenemylibrary_information.Add(this, &OutingsTest::OnEnemies);
        receiver.A2C_response_eventenemylibrary_get_extra_reward.Add(this, &OutingsTest::OnExtraReward);
        LocalWorld::Player& player = EnterField();
        Arrive(101);
        return player;
    }
    void Arrive(std::uint32_t area) {
        // Taking the area resets it to 0, so each arrival counts once: a second Arrive(101) needs
        // a new message and can't be satisfied by the old one.
        EXPECT_TRUE(Until([&] { return std::exchange(area_, 0) == area; })) << area;
        network->GetSender()->C2A_end_area_initialize(1);
    }
    void OnArea(const field_menu_struct&, const area_data_struct& area) { area_ = area.code; }
    void OnGone(std::uint32_t object) { gone = object; }
    void OnNoChannel() { heard = "no channel"; }
    void OnChannels(const std::vector<channel_detail_struct>& list) { channels = list; }
    void OnPaid(std::uint32_t result) { heard = "paid " + std::to_string(result); }
    void OnTimeUp() { heard = "time is up"; }
    // For example "10 of 40, felled 5": the enemies counted, how many draw out the boss, and how
    // often it has been defeated.
    void OnBosses(const std::vector<eventboss_event_detail_struct>& events) {
        const auto& boss = events.at(0).eventbosses.at(0);
        heard = std::to_string(boss.count) + " of " + std::to_string(boss.nextcount) + ", felled " +
                std::to_string(boss.destroycount);
    }
    void OnEnemies(const std::vector<eventenemylibrary_event_detail_struct>& events) {
        heard = "defeated " + std::to_string(events.at(0).eventenemies.at(0).count);
    }
    void OnExtraReward(std::uint32_t, std::uint32_t result) { heard = "extra " + std::to_string(result); }
    void OnGift(std::uint32_t result) { heard = "gift " + std::to_string(result); }
    // How far he is with the Ember Fox of an event once he has won so many more fights against others.
    std::string HuntAfter(LocalWorld::Player& player, int wins) {
        constexpr std::uint32_t kHome = 2, kFox = 12;
        // The wins are meant to count for the event, so the player is put into its block before
        // they are raised.
        player.block = kHome;
        for (int i = 0; i < wins; ++i)
            world.game.players.OnWin.Raise(player, kFox);
        // An answer to an earlier request must not be taken for this one.
        heard.clear();
        network->GetSender()->C2A_request_eventboss_information(1);
        EXPECT_TRUE(Until([&] { return !heard.empty(); }));
        return heard;
    }

    const MasterData data;
    std::uint32_t gone = 0;
    std::vector<channel_detail_struct> channels;

private:
    // The area last announced and not yet taken by Arrive, or 0.
    std::uint32_t area_ = 0;
};

}  // namespace

TEST_F(OutingsTest, WhoeverChangesChannelsLeavesTheOthers) {
    EnterVillage();
    AddClient();
    const LocalWorld::Player& other = EnterVillage();
    // There is no third channel, so the request is refused and both players still see each other.
    // Around includes the player himself, hence 2 before the move and 1 after it.
    network->GetSender()->C2A_request_channel_move(3);
    EXPECT_TRUE(Hears("no channel"));
    EXPECT_EQ(players.Around(other).size(), 2u);
    network->GetSender()->C2A_request_channel_move(2);
    Arrive(101);
    // Both clients report to the same fixture; here it is the one who stayed that is told the
    // other's object is gone.
    EXPECT_TRUE(Until([&] { return gone == other.ObjectId(); }));
    EXPECT_EQ(players.Around(other).size(), 1u);
}

TEST_F(OutingsTest, WhoeverTravelsWithSomebodyIsInHisChannel) {
    LocalWorld::Player& player = EnterVillage();
    // The resident is made a fellow, so he must be listed in channel 2 behind the player, and
    // channel 1 must have one resident fewer.
    player.fellows = {LocalWorld::kResidents[0].id};
    player.channel = 2;
    network->GetSender()->C2A_request_channel_list(0, 0, 2);
    ASSERT_TRUE(Until([&] { return channels.size() == 2; }));
    EXPECT_EQ(channels[0].users.size(), std::size(LocalWorld::kResidents) - 1);
    EXPECT_EQ(channels[1].users, (std::vector{player.id, player.fellows[0]}));
}

TEST_F(OutingsTest, WhoeverHasPaidForAPlaceIsLedBackWhenHisTimeIsUp) {
    constexpr std::uint32_t kVault = 202;
    constexpr std::uint64_t kFeather = 8'000'000'002;
    LocalWorld::Player& player = EnterVillage();
    const std::uint32_t owned = player.belongings.CountOf(kFeather);
    // An offer of 100 feathers is refused with 16. Only the offer of one is accepted with 0, and
    // exactly one is taken.
    network->GetSender()->C2A_request_areamove_with_cost(kVault, {{kFeather, 100}});
    EXPECT_TRUE(Hears("paid 16"));
    network->GetSender()->C2A_request_areamove_with_cost(kVault, {{kFeather, 1}});
    EXPECT_TRUE(Hears("paid 0"));
    Arrive(kVault);
    EXPECT_EQ(player.belongings.CountOf(kFeather), owned - 1);
    world.Tell("field limit 2");
    network->GetSender()->C2A_response_leave_area_limited_time(0);  // not yet, and his time goes on
    // The client may ask to leave at any time, but before his time is up the server must not move
    // him.
    EXPECT_FALSE(HappensSoon([&] { return player.area != kVault; }));
    EXPECT_TRUE(Hears("time is up"));
    // The same answer as before, but now that the time is up it leads him back to the village.
    network->GetSender()->C2A_response_leave_area_limited_time(0);
    Arrive(101);
}

TEST_F(OutingsTest, EachDayAnotherPierHasAGift) {
    std::vector<std::string> places;
    // The clock moves on a day after each request, so the four places belong to four successive
    // days. There are three piers in turn, so the fourth day has the first one again.
    for (int day = 0; day < 4; ++day, clock.Advance(24 * 3600))
        places.emplace_back(Wait(HttpRequest::Get(world.ForClients().location)).Bytes());
    EXPECT_EQ(places[3], places[0]);

    EnterVillage();
    const auto look = [&](const std::string& place) {
        float latitude = 0, longitude = 0;
        std::istringstream(place) >> latitude >> longitude;
        network->GetSender()->C2A_request_gps_get_bonus(latitude, longitude);
    };
    for (int day = 0; day < 3; ++day) {
        look(places[day]);
        EXPECT_TRUE(Hears("gift 0")) << places[day];
        // Without this the "gift 0" of one pier would pass for that of the next.
        heard.clear();
    }
    // The same pier as places[0], so its gift is refused the second time.
    look(places[3]);
    EXPECT_TRUE(Hears("gift 162"));  // he has it already
}

TEST_F(OutingsTest, VictoriesAddToWhatAllWorldsDoTogetherAndEachPrizeComesOnce) {
    LocalWorld::Player& player = EnterVillage();
    auto& presents = player.company.presents;
    presents.clear();
    // Returns all presents so far, not only the new ones.
    const auto win = [&](int times) {
        for (int i = 0; i < times; ++i)
            world.game.players.OnWin.Raise(player, 0);
        return presents.size();
    };
    // From 1,240 to 2,000 it is 760, or 10 for each of 76 victories: 75 bring him to 1,990, one
    // short of the prize. The victory after it must not bring the prize again.
    EXPECT_EQ(win(75), 0u);
    EXPECT_EQ(win(1), 1u);  // he had 1,240, and has 2,000 now
    EXPECT_EQ(win(1), 1u);
}

TEST_F(OutingsTest, SoManyEnemiesOfAnEventDrawOutTheirBoss) {
    LocalWorld::Player& player = EnterVillage();
    EXPECT_EQ(HuntAfter(player, 0), "10 of 10, felled 4");  // it is there
    // With the boss there, a win fells it instead of counting as an enemy: the count stays at 10
    // and the goal rises to 40. Thirty wins then fill it, and the next boss felled starts the
    // round anew at 0 of 10.
    EXPECT_EQ(HuntAfter(player, 1), "10 of 40, felled 5");
    EXPECT_EQ(HuntAfter(player, 30), "40 of 40, felled 5");
    EXPECT_EQ(HuntAfter(player, 1), "0 of 10, felled 6");
}

TEST_F(OutingsTest, ANewcomerIsRewardedForTheFirstBossOfAnEvent) {
    // Has to be set before he enters; otherwise he would start with the progress of the test
    // above, four bosses felled.
    world.game.players.newcomersArePoor = true;
    LocalWorld::Player& player = EnterVillage();
    EXPECT_EQ(HuntAfter(player, 10), "10 of 10, felled 0");
    const std::size_t before = player.company.presents.size();
    EXPECT_EQ(HuntAfter(player, 1), "10 of 40, felled 1");
    // Ten wins only draw the boss out; the present comes with the one that fells it.
    EXPECT_EQ(player.company.presents.size(), before + 1);
}

TEST_F(OutingsTest, AnEventCountsItsEnemiesFromTheFirstOneOn) {
    constexpr std::uint64_t kEmberFox = 610000002;
    world.game.players.newcomersArePoor = true;
    LocalWorld::Player& player = EnterVillage();
    // Reports several defeats as one deed, so the count itself must be added: 2 and 18 make the 20
    // that the extra reward asks for.
    const auto defeat = [&](std::uint32_t count) {
        world.game.players.OnDeed.Raise(player, quest_clear_type::destory_enemy, kEmberFox, count);
    };
    auto& sender = *network->GetSender();
    defeat(2);
    sender.C2A_request_eventenemylibrary_information(1);
    EXPECT_TRUE(Hears("defeated 2")) << heard;
    sender.C2A_request_eventenemylibrary_get_extra_reward(1);
    EXPECT_TRUE(Hears("extra 1")) << heard;  // he has yet to defeat 20
    defeat(18);
    sender.C2A_request_eventenemylibrary_get_extra_reward(1);
    EXPECT_TRUE(Hears("extra 0")) << heard;
}
