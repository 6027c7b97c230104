/*
 * Runs two clients against one local world and checks what one of them hears when the other walks,
 * fishes, fights, duels or changes a party. The fixture logs the friend in first and keeps his
 * connection as mate, then logs the player in on network and gives the client models his account.
 * Handlers copy arriving messages into plain fields; a test sends a request and waits with Until
 * for such a field, or for the world's own record, to change. A field that still holds an old
 * answer has to be reset first, or the next wait ends at once.
 */
#include <cmath>

#include "GameServersTest.h"
#include "engine/Contains.h"
#include "localworld/Ground.h"
#include "masterdata/GuildDailyRewardData.h"
#include "models/Listeners.h"
#include "models/guild/GuildHistoryInfo.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/area_position_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/block_move_stop_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/colosseum_result_struct.h"
#include "protocol/colosseum_setting_struct.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_party_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/worldserver_information_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::FieldPartyModel;

namespace {

// Two games in one world: the player's, and that of his friend.
class TogetherTest : public GameServersTest {
public:
    // The friend accepts from within the handler, so a test that invites him only has to wait for
    // the party to grow. The leader's id is kept to check who the invitation came from.
    void OnFriendInvited(const field_party_struct& party) {
        invitedBy = party.leaderid;
        mate->GetSender()->C2A_pop_invite_party(1);
    }
    void OnFriendsParty(const field_party_struct& party) { friendsParty = party; }
    // Counts the heroes of both teams together. It stays 0 until a battle has been set up for the
    // player, so tests also use it as the sign that he is in.
    void OnFight(const battle_initialize_base_struct& battle) { fighters = battle.objects.characters.size(); }
    // The player follows a party member into battle without being told to by the test. The request
    // goes through the party model, with the account and battle number just as they were
    // announced.
    void OnMemberFights(std::uint32_t account, std::uint32_t battle) {
        FieldPartyModel::Get().RequestEncountPartyMember(account, battle, true, 1);
    }
    // Holds whoever joined a battle last. The constructor attaches this to the friend's receiver
    // only; a test in which the player himself waits for help has to attach it to his own as well.
    void OnHelp(const battle_playerinformation_struct& player) { helper = player.playerid; }
    void OnSeasonsReward(std::uint32_t result) { rewards.push_back(result); }
    // One counter serves both clients, so a wave announced to the two of them counts as two.
    void OnWave() { ++waves; }

protected:
    // The order matters. The friend enters through network, which is then kept as mate before
    // AddClient puts a new connection in its place. He is therefore the first of the connected
    // players, and everything attached to network from here on belongs to the player.
    TogetherTest() : data(kSampleWorld) {
        friendId = EnterField().id;
        mate = network;
        AddClient();
        ownId = EnterField().id;
        Norwend::Models::Listeners::AttachField();
        Norwend::Models::UserInfoModel::Get().AccountId = ownId;
        auto& friendHears = mate->GetReceiver();
        friendHears.A2C_push_invite_party.Add(this, &TogetherTest::OnFriendInvited);
        friendHears.A2C_update_party.Add(this, &TogetherTest::OnFriendsParty);
        friendHears.A2C_battle_join_player.Add(this, &TogetherTest::OnHelp);
        auto& hears = network->GetReceiver();
        hears.A2C_push_encount_party_member.Add(this, &TogetherTest::OnMemberFights);
        hears.A2C_battle_initialize.Add(this, &TogetherTest::OnFight);
        // Both clients report to the same fields here: answers about rewards line up in one list
        // in the order they arrive, whoever asked.
        for (auto* both : {&hears, &friendHears}) {
            both->A2C_battle_update_wave_information.Add(this, &TogetherTest::OnWave);
            both->A2C_response_new_colosseum_get_reward.Add(this, &TogetherTest::OnSeasonsReward);
        }
    }
    // The models are reached through Get() and shared by the whole process, so what one test has
    // left in them would otherwise be met by the next.
    ~TogetherTest() override { Norwend::Models::Database::DeleteModelAll(); }
    // Asks for the data of the area and then reports that loading has ended. Tests use it to put a
    // client into the block, and also to bring him back there after a battle.
    static void Arrive(const NetworkManager& one) {
        one.GetSender()->C2A_request_initialize_data(0);
        one.GetSender()->C2A_end_area_initialize(0);
    }

    const MasterData data;
    Ref<NetworkManager> mate;
    // Zero means that nothing has been heard yet. The tests rely on this when they wait for helper
    // to become an account, or check that it is still 0.
    std::uint32_t friendId = 0, ownId = 0, invitedBy = 0, helper = 0;
    field_party_struct friendsParty;
    std::size_t fighters = 0;
    int waves = 0;
    std::vector<std::uint32_t> rewards;
};

// First both travel to the same area and must be put between 1 and 3 apart. Then both return to a
// spot at the edge of the ground, where the place beside the first one may have nothing to stand
// on.
TEST_F(TogetherTest, WhoeverArriveTogetherStandSideBySide) {
    constexpr std::uint32_t kHarbour = 1021;
    struct Ear : Tracked {
        void OnArea(const field_menu_struct&, const area_data_struct&,
                    const field_self_playerinformation_struct& self) {
            place = self.displayinfo.blockobject.baseinformatin.position;
        }
        // An area code of 0 stands for not having arrived, which is what the waits below look at.
        area_position_struct place;
    } own, friends;
    network->GetReceiver().A2C_area_initialize.Add(&own, &Ear::OnArea);
    mate->GetReceiver().A2C_area_initialize.Add(&friends, &Ear::OnArea);
    for (const auto& one : {network, mate})
        one->GetSender()->C2A_request_areamove(kHarbour);
    ASSERT_TRUE(Until([&] { return own.place.areacode && friends.place.areacode; }));
    // These are references into the two records, not copies. After the second arrival they show
    // the new positions, which the last two checks depend on.
    const auto &here = own.place.position, &there = friends.place.position;
    const float distance = std::hypot(here.x - there.x, here.z - there.z);
    EXPECT_GT(distance, 1);
    EXPECT_LT(distance, 3);

    // The code of the harbour is split by integer division: 1021 / 10 gives area 102, and the
    // block is 1. The height of -999 is handed in as the answer for a spot without ground, so
    // comparing with it tells ground from none.
    constexpr std::uint32_t kArea = kHarbour / 10, kBlock = 1;
    constexpr float kNone = -999, kBeside = 1.4f;
    const auto heightAt = [](float x, float z) { return LocalWorld::Ground::HeightAt(kArea, kBlock, x, z, kNone); };
    // A copy, because the search moves it while the player's recorded position has to stay as it
    // is.
    vector3_direction_struct shore = here;
    shore.direction = 0;
    // Goes along x in steps of 1 until the spot 1.4 further on has no ground. From x = 10, ground
    // at 11.4 moves the search to 11, a spot which has not been looked at itself; hence the
    // separate check after the loop.
    while (heightAt(shore.x + kBeside, shore.z) != kNone)
        ++shore.x;
    ASSERT_NE(heightAt(shore.x, shore.z), kNone);
    // The friend goes first, so that he already stands on the shore when the player arrives at the
    // same coordinates. Clearing the record beforehand makes the wait see the new arrival instead
    // of the one at the harbour.
    for (const auto& one : {mate, network}) {
        auto& place = (one == mate ? friends : own).place;
        place = {};
        one->GetSender()->C2A_block_update_position(shore);
        one->GetSender()->C2A_request_initialize_data(0);
        ASSERT_TRUE(Until([&] { return place.areacode != 0; }));
    }
    // The player was moved off the occupied spot, yet not over the edge: a neighbour 1.4 further
    // along x would have had no ground.
    EXPECT_NE(here.x, shore.x);
    EXPECT_NE(heightAt(here.x, here.z), kNone);
}

// The friend's claim must not use up the player's, while the player's second claim for the same
// season is refused. The codes are therefore 0 for the friend, 0 for the player, then
// error_invalid.
TEST_F(TogetherTest, EachIsRewardedOnceForASeason) {
    world.Tell("colosseum season");
    for (const auto& asks : {mate, network, network}) {
        // Waiting for the list to grow before the next request keeps the answers in the order of
        // the requests, which the comparison at the end needs.
        const std::size_t before = rewards.size();
        asks->GetSender()->C2A_request_new_colosseum_get_reward(2);
        ASSERT_TRUE(Until([&] { return rewards.size() > before; }));
    }
    EXPECT_EQ(rewards, (std::vector<std::uint32_t>{0, 0, enum_result_state::error_invalid}));
}

// One of those who meet in a room for duels.
struct Duellist : Tracked {
    // Refusals of creating, joining and connecting all land in one field, since a duellist has one
    // such request open at a time. Success comes as another message, the address to go on to, and
    // so sets a flag of its own.
    explicit Duellist(NetworkManager& network) : network_(network) {
        auto& hears = network.GetReceiver();
        hears.A2C_response_create_duelroom.Add(this, &Duellist::OnRefused);
        hears.A2C_response_join_duelroom.Add(this, &Duellist::OnRefused);
        hears.A2C_response_colosseum_connect.Add(this, &Duellist::OnRefused);
        hears.A2C_reconnect_address_with_option.Add(this, &Duellist::OnLead);
        hears.B2C_colosseum_initialize.Add(this, &Duellist::OnMatch);
        hears.B2C_response_all_character_data.Add(this, &Duellist::OnSide);
        hears.B2C_send_colosseum_character_data.Add(this, &Duellist::OnOwnSide);
        hears.B2C_response_colosseum_result.Add(this, &Duellist::OnResult);
    }
    auto& Asks() { return *network_.GetSender(); }
    // The settings go first and the start of the match second. A host's settings become the terms
    // of his room; a guest may send empty ones and is told the host's in OnMatch.
    void Enter(const colosseum_setting_struct& setting) {
        Asks().C2B_request_colosseum_prepare_information(0, setting, {});
        Asks().C2B_colosseum_initialize(0, 0);
    }
    void OnRefused(std::uint32_t result) { refused = result; }
    void OnLead() { isLed = true; }
    void OnMatch(const battle_initialize_base_struct& battle, const battle_self_playerinformation_struct&,
                 std::uint64_t, const colosseum_setting_struct& setting) {
        team = battle.self_team_id;
        hidesCards = setting.cloption;
    }
    // Describes the opponent. Every message adds to the list, so a list that is no longer empty
    // means an opponent has been found, and comparing it with a single account also shows that he
    // was announced just once. The health is that of his first hero, and at() throws if he brought
    // none.
    void OnSide(std::uint32_t, const colosseum_data_struct& data) {
        others.push_back(data.playerinfo.account_id);
        othersScore = data.playerinfo.score;
        othersContribution = data.playerinfo.contribute;
        othersHealth = data.characters.at(0).hp;
    }
    // The rating comes from the player's own side, apart from the opponent's score above, so that
    // a test can tell the two from each other.
    void OnOwnSide(std::uint32_t, const colosseum_data_struct& data) { rating = data.playerinfo.matchingrate; }
    void OnResult(const colosseum_result_struct& told) {
        outcome = told;
        result = told.state;
    }

    // Team and rating begin with values that no test expects, 9 and 1. A beginner's rating is
    // expected to be 0, so a start at 0 would pass even if no message had come.
    std::uint32_t refused = 0, team = 9, hidesCards = 0, result = 0, othersScore = 0, othersContribution = 0,
                  rating = 1;
    std::uint64_t othersHealth = 0;
    colosseum_result_struct outcome;
    bool isLed = false;
    std::vector<std::uint32_t> others;

private:
    NetworkManager& network_;
};

}  // namespace

// The player watches while the friend does one thing after another, and each of these must reach
// the player under the friend's object id.
TEST_F(TogetherTest, WhoIsInTheSameBlockIsSeenToComeWalkStopAndLeave) {
    // An object id of a player is his account plus a million, so account 505 walks about as object
    // 1000505.
    const std::uint32_t friendsObject = 1'000'000 + friendId;
    // Each kind of message becomes a line of a verb and an object id. One list and one search can
    // then serve for all of them. Moves and stops are read from the first entry of their list
    // alone.
    struct Eyes : Tracked {
        void OnCome(const std::vector<field_another_playerinformation_struct>& others) {
            for (const auto& other : others)
                seen.push_back("comes " + std::to_string(other.displayinfo.blockobject.baseinformatin.objectid));
        }
        void OnWalk(const std::vector<blockobject_position_struct>& moves) {
            seen.push_back("walks " + std::to_string(moves.at(0).objectid));
        }
        void OnStop(const std::vector<block_move_stop_struct>& moves) {
            seen.push_back("stops " + std::to_string(moves.at(0).objectid));
        }
        void OnEmotion(std::uint32_t id) { seen.push_back("waves " + std::to_string(id)); }
        void OnFigure(std::uint32_t id) { seen.push_back("changes " + std::to_string(id)); }
        void OnLeave(std::uint32_t id) { seen.push_back("leaves " + std::to_string(id)); }
        std::vector<std::string> seen;
    } eyes;
    auto& hears = network->GetReceiver();
    hears.A2C_area_pop_player.Add(&eyes, &Eyes::OnCome);
    hears.A2C_block_update_position.Add(&eyes, &Eyes::OnWalk);
    hears.A2C_block_move_stop.Add(&eyes, &Eyes::OnStop);
    hears.A2C_blockobject_emotion.Add(&eyes, &Eyes::OnEmotion);
    hears.A2C_update_avatar.Add(&eyes, &Eyes::OnFigure);
    hears.A2C_block_remove_object.Add(&eyes, &Eyes::OnLeave);
    // Looks for the line anywhere in the list, so it says nothing of the order, and an older line
    // of the same kind would satisfy it.
    const auto sees = [&](const char* what) {
        const std::string line = std::string(what) + " " + std::to_string(friendsObject);
        EXPECT_TRUE(Until([&] { return Contains(eyes.seen, line); })) << line;
    };
    // The player has to be there first: the friend's coming is then announced to him as a new
    // arrival.
    Arrive(*network);
    Arrive(*mate);
    sees("comes");
    mate->GetSender()->C2A_block_update_position({3, 1, 3, 0});
    sees("walks");
    mate->GetSender()->C2A_request_move_stop(friendsObject, {4, 1, 3, 0});
    sees("stops");
    mate->GetSender()->C2A_request_blockobject_emotion(friendsObject, 1, 0);
    sees("waves");
    // The first connected player is the friend, as he was logged in before the player. The serial
    // is that of the hero he walks as.
    mate->GetSender()->C2A_request_costume_equip(players.Connected().at(0)->Walker().serial, 0);
    sees("changes");
    // The costume has already left a line about a change. Without clearing the list, the wait
    // after the change of equipment would find that one.
    eyes.seen.clear();
    // He is given a second sword of the kind he already wears, so even a change to an equal piece
    // has to be announced.
    const std::uint64_t sword = players.Connected().at(0)->Walker().equipment.at(0).itemcode;
    players.Connected().at(0)->belongings.Give(sword);
    mate->GetSender()->C2A_request_character_equipment(players.Connected().at(0)->Walker().serial, 0, sword);
    sees("changes");
    mate->DisconnectServer();
    sees("leaves");
}

// The friend starts to fish and a call goes out before the player enters the block. What he missed
// must be told to him on arrival.
TEST_F(TogetherTest, WhoComesLaterSeesWhoFishesAndWhoCallsForABattle) {
    constexpr std::uint64_t kRod = 18000011001, kCrumbs = 17000001001;
    const std::uint32_t friendsObject = 1'000'000 + friendId;
    struct Eyes : Tracked {
        void OnAngler(std::uint32_t id, std::uint64_t, std::uint64_t rod) { rods[id] = rod; }
        void OnState(const std::vector<blockobject_change_state_struct>& changes) {
            for (const auto& change : changes)
                states[change.objectid] = change.newstate;
        }
        void OnCalls(const std::vector<std::string>& told) { calls = told.size(); }
        // A bite and the end of fishing raise the same counter, so that the last check, which
        // expects neither, has just one number to watch.
        void OnBite() { ++bites; }
        void OnEnd() { ++bites; }
        std::map<std::uint32_t, std::uint64_t> rods;
        std::map<std::uint32_t, std::uint32_t> states;
        std::size_t calls = 0;
        int bites = 0;
    } eyes;
    auto& hears = network->GetReceiver();
    hears.A2C_change_fishing_mode.Add(&eyes, &Eyes::OnAngler);
    hears.A2C_blockobject_change_state.Add(&eyes, &Eyes::OnState);
    hears.A2C_update_norwendbattle_worldcall.Add(&eyes, &Eyes::OnCalls);
    mate->GetReceiver().A2C_request_fishing_rodaction_start.Add(&eyes, &Eyes::OnBite);
    mate->GetReceiver().A2C_fishing_result.Add(&eyes, &Eyes::OnEnd);
    Arrive(*mate);
    mate->GetSender()->C2A_request_fishing_mode(1, kRod, 0);
    mate->GetSender()->C2A_request_fishing_start(kRod, kCrumbs, {});
    world.Tell("norwendbattle call");
    EXPECT_TRUE(Until([&] { return eyes.bites == 1; }));
    // The player was connected all the while and may have heard of these things already. Emptying
    // the fields makes sure that what is found below was told after he arrived.
    eyes.bites = 0;
    eyes.rods.clear();
    eyes.states.clear();
    eyes.calls = 0;
    Arrive(*network);
    // Looking up an id that is not in the maps yet adds a 0 for it, which equals neither the rod
    // nor the fishing state, so the wait simply goes on.
    EXPECT_TRUE(Until([&] {
        return eyes.rods[friendsObject] == kRod &&
               eyes.states[friendsObject] == std::uint32_t{enum_blockobjectstate_type::fishing};
    }));
    EXPECT_EQ(eyes.calls, 1u);

    Arrive(*mate);  // his line has stayed where he was
    // No bite may come at once, nor after the clock has moved on by 20 seconds, the time in which
    // a line still out could have had one.
    for (const int seconds : {0, 20}) {
        clock.Advance(seconds);
        EXPECT_FALSE(HappensSoon([&] { return eyes.bites != 0; }));
    }
}

// Both enter without a room and without each other. The opponents they get have to match their
// scores: below 100 for the newcomer, 1200 or more for the one whose score was raised, with more
// health as well.
TEST_F(TogetherTest, WhomNobodyPlaysIsAsGoodAsThePlayer) {
    Duellist newcomer(*network), master(*mate);
    // Written into the world's record before he enters, because the opponent is chosen by what
    // stands there.
    players.Find(friendId).colosseum.standings[0].score = 1200;
    newcomer.Enter({});
    master.Enter({});
    ASSERT_TRUE(Until([&] { return !newcomer.others.empty() && !master.others.empty(); }));
    EXPECT_LT(newcomer.othersScore, 100);
    EXPECT_GE(master.othersScore, 1200);
    EXPECT_EQ(newcomer.rating, 0u);  // and bears his own score
    EXPECT_EQ(master.rating, 1200u);
    EXPECT_LT(newcomer.othersHealth, master.othersHealth);
}

// Follows one match of a season from the request to the pay, and compares what the result
// announces with what the player then owns.
TEST_F(TogetherTest, AMatchOfASeasonPaysWhatItsResultTells) {
    constexpr std::uint64_t kLaurel = 14000000001;
    Duellist player(*network);
    const auto& owned = players.Find(ownId).belongings;
    const std::uint32_t laurels = owned.CountOf(kLaurel);
    // Asks the world afresh at each call, so the same expression serves before, during and after
    // the match.
    const auto stamina = [&] { return players.Find(ownId).CardStaminaOf(enum_colosseum_type::colosseum); };
    const std::uint32_t rested = stamina();
    player.Asks().C2A_request_colosseum_connect_setteamdata_byseasonid(enum_colosseum_type::colosseum, 1, 0, "", {});
    ASSERT_TRUE(Until([&] { return player.isLed; }));
    player.Enter({.seasonid = 1, .colosseum_type = enum_colosseum_type::colosseum});
    ASSERT_TRUE(Until([&] { return !player.others.empty(); }));
    EXPECT_EQ(stamina(), rested);  // who looks for somebody in vain keeps it
    // The attempt is paid for when loading ends, not when an opponent is found: the stamina goes
    // from rested to rested - 1 here.
    player.Asks().C2B_request_colosseum_load_end(0);
    ASSERT_TRUE(Until([&] { return stamina() == rested - 1; }));
    // Counted before the win, since the reward of the season is added to this. The last check
    // looks up the announced item and compares it with this count, so it also requires that item
    // to be gold.
    const std::uint32_t gold = owned.CountOf(10000000000);
    world.Tell("colosseum win");
    ASSERT_TRUE(Until([&] { return player.result != 0; }));
    // Checked first because the next comparison would hold for an honour of 0 even if nothing had
    // been paid.
    EXPECT_GT(player.outcome.addhonor, 0u);
    EXPECT_EQ(owned.CountOf(kLaurel), laurels + player.outcome.addhonor);
    const auto& reward = player.outcome.winnersreward;
    EXPECT_EQ(reward.season_now, 1u);
    ASSERT_EQ(reward.rewarditems.size(), 1u);
    EXPECT_EQ(owned.CountOf(reward.rewarditems[0].itemcode), gold + reward.rewarditems[0].count);
}

TEST_F(TogetherTest, FriendsMeetInARoom) {
    using Error = enum_result_state;
    using Result = enum_colosseum_result_state;
    Duellist host(*mate), guest(*network);
    host.Asks().C2A_request_create_duelroom("lantern");
    ASSERT_TRUE(Until([&] { return host.isLed; }));
    host.Enter({.password = "lantern", .cloption = 1});
    ASSERT_TRUE(Until([&] { return host.team == 1; }));

    guest.Asks().C2A_request_create_duelroom("lantern");  // there is one already
    // The refusals are told apart by their codes, so the field need not be reset between these two
    // requests.
    ASSERT_TRUE(Until([&] { return guest.refused == Error::error_duelroom_password_already; }));
    guest.Asks().C2A_request_join_duelroom("candle");
    ASSERT_TRUE(Until([&] { return guest.refused == Error::error_duelroom_password_nomatch; }));
    guest.Asks().C2A_request_join_duelroom("lantern");
    ASSERT_TRUE(Until([&] { return guest.isLed; }));
    guest.Enter({});
    // The two sides are told of each other by separate messages, so both lists have to be waited
    // for before either is compared.
    ASSERT_TRUE(Until([&] { return !host.others.empty() && !guest.others.empty(); }));
    EXPECT_EQ(host.others, std::vector{ownId});
    EXPECT_EQ(guest.others, std::vector{friendId});
    EXPECT_EQ(guest.team, 2u);
    EXPECT_EQ(guest.hidesCards, 1u);  // on the terms of the room

    // Giving up ends the match for both at once: the one who stays gets a win without doing
    // anything.
    guest.Asks().C2B_request_colosseum_surrender(0);
    ASSERT_TRUE(Until([&] { return host.result && guest.result; }));
    EXPECT_EQ(host.result, Result::win);
    EXPECT_EQ(guest.result, Result::lose);
}

TEST_F(TogetherTest, ARoomForDuelsIsFreeOnceItsHostHasLeftWithoutAWord) {
    Duellist host(*mate), guest(*network);
    host.Asks().C2A_request_create_duelroom("lantern");
    ASSERT_TRUE(Until([&] { return host.isLed; }));
    host.Enter({.password = "lantern"});
    ASSERT_TRUE(Until([&] { return host.team == 1; }));
    mate->DisconnectServer();
    // The world has to notice the lost connection first. Otherwise the guest's request could still
    // find the host in his room.
    ASSERT_TRUE(Until([&] { return !players.IsPlaying(friendId); }));
    guest.Asks().C2A_request_join_duelroom("lantern");
    // Waits for either answer, so that a wrong one shows in the check below instead of as a wait
    // that runs out.
    ASSERT_TRUE(Until([&] { return guest.refused || guest.isLed; }));
    EXPECT_FALSE(guest.isLed);
    // The refusal just received would otherwise end the next wait before its answer has come.
    guest.refused = 0;
    guest.Asks().C2A_request_create_duelroom("lantern");
    ASSERT_TRUE(Until([&] { return guest.refused || guest.isLed; }));
    EXPECT_TRUE(guest.isLed);
}

// A challenge in the guild's history goes through three stages: nobody waits behind it, it is
// open, it has been taken up. The guest asks at every stage, and only the open one may lead him to
// a match.
TEST_F(TogetherTest, WhoAnswersAGuildsChallengeFightsWhoPostedIt) {
    using Kind = enum_colosseum_type;
    constexpr std::uint32_t kSeason = 3;
    auto& guilds = players.guilds;
    LocalWorld::Guild& guild = guilds.Found("Teapot");
    guilds.Enter(guild, friendId, enum_guild_auth_level::master);
    guilds.Enter(guild, ownId, enum_guild_auth_level::rank1);
    // An arbitrary sum that the guest must see as his opponent's contribution, and to which the
    // points of the win are added later.
    guild.Find(friendId)->contribute = 300;
    Duellist host(*mate), guest(*network);
    // Posting and answering are the same request. With opponent 0 the words are posted as a
    // challenge; with an account the request answers that member's challenge.
    const auto ask = [](Duellist& one, std::uint32_t opponent, const std::string& words) {
        one.Asks().C2A_request_colosseum_connect_setteamdata_byseasonid(Kind::guild, kSeason, opponent, words, {});
    };
    constexpr std::uint32_t kLeaver = 99;  // of the guild
    guild.Write(enum_guild_log_type::duel, kLeaver, {"Any time!"});
    // The friend has posted nothing yet, and the entry of the other has nobody waiting behind it.
    // Both attempts are refused, and the second also turns that stale entry into duel_end.
    for (const std::uint32_t opponent : {friendId, kLeaver}) {
        guest.refused = 0;
        ask(guest, opponent, "");
        ASSERT_TRUE(Until([&] { return guest.refused != 0; }));  // nobody waits there
    }
    EXPECT_EQ(guild.history.back().type, std::uint32_t{enum_guild_log_type::duel_end});
    ask(host, 0, "Who dares?");
    ASSERT_TRUE(Until([&] { return host.isLed; }));
    guest.refused = 0;
    ask(guest, friendId, "");
    ASSERT_TRUE(Until([&] { return guest.refused != 0; }));  // he is still on his way there
    // The challenge is written when the host has entered, not when he was led there. From then on
    // the last entry bears his words, and the same request that was refused a moment ago succeeds.
    host.Enter({.colosseum_type = Kind::guild});
    ASSERT_TRUE(Until([&] { return host.team == 1; }));
    EXPECT_EQ(guild.history.back().keyword, std::vector<std::string>{"Who dares?"});
    EXPECT_EQ(guild.history.back().type, std::uint32_t{enum_guild_log_type::duel});
    ask(guest, friendId, "");
    ASSERT_TRUE(Until([&] { return guest.isLed; }));
    EXPECT_EQ(guild.history.back().type, std::uint32_t{enum_guild_log_type::duel_end});  // nobody else can take it up
    guest.Enter({.colosseum_type = Kind::guild});
    ASSERT_TRUE(Until([&] { return !host.others.empty() && !guest.others.empty(); }));
    EXPECT_EQ(host.others, std::vector{ownId});
    EXPECT_EQ(guest.others, std::vector{friendId});
    EXPECT_EQ(guest.othersContribution, 300u);

    // Taken after the challenge was closed, so that the difference is what the result alone has
    // written.
    const std::size_t before = guild.history.size();
    guest.Asks().C2B_request_colosseum_surrender(0);
    ASSERT_TRUE(Until([&] { return host.result && guest.result; }));
    EXPECT_GT(host.outcome.addpoint, 0);
    // The points are signed in the result and were just found to be above 0, so the cast keeps
    // their value: with 20 points the contribution would be 320.
    EXPECT_EQ(guild.Find(friendId)->contribute, 300u + static_cast<std::uint32_t>(host.outcome.addpoint));
    EXPECT_TRUE(guild.Find(ownId)->duel_count && guild.Find(friendId)->duel_count);  // also if both leave the game now
    EXPECT_EQ(guild.history.size(), before + 1);                                     // one entry for both
    // Reads the world's entry with the client's own model, which shows that the replay in it can
    // be taken apart again. The host was team 1 and the guest gave up, so the first side is the
    // friend's and has won.
    const Norwend::Models::GuildHistoryInfo told(guild.history.back());
    ASSERT_TRUE(told.Replay && told.Replay->Team1Data && told.Replay->Team2Data);
    EXPECT_EQ(told.Replay->Team1Data->AccountId, friendId);
    EXPECT_EQ(told.Replay->Team1Data->Result, std::uint32_t{enum_colosseum_result_state::win});
}

// The world's list is cut to three heroes before the party is founded, so the expected codes are
// known in full.
TEST_F(TogetherTest, APartyShowsEachHeroOfAPlayerOnce) {
    auto& own = world.game.players.Find(ownId).belongings.inventory.character.characters;
    own.resize(3);
    std::vector<std::uint64_t> codes, shown;
    for (const auto& one : own)
        codes.push_back(one.code);
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Three heroes", 74, 0, 0);
    ASSERT_TRUE(Until([&] { return party.isJoiningParty(); }));
    for (const auto& one : party.fieldPartyInfo->GetMember(ownId)->PartyCharacters)
        shown.push_back(one.code);
    // The order is free but the number is not: for heroes a, b, c the list c, a, b passes, while
    // a, a, b or a, b, c, c does not.
    EXPECT_TRUE(std::ranges::is_permutation(shown, codes));
}

TEST_F(TogetherTest, APartyIsFoundedJoinedHandedOnAndLeft) {
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Two of us", 74, 0, 0);
    ASSERT_TRUE(Until([&] { return party.IsLeader(); }));
    party.SendRequestInvitePeopleJoin(friendId);
    ASSERT_TRUE(Until([&] { return party.GetFieldPartyMemberCount() == 2; }));
    EXPECT_EQ(invitedBy, ownId);
    EXPECT_EQ(party.inviteState, FieldPartyModel::InviteState::Successed);

    party.SendRequestChangeLeader(friendId);
    // The friend has to hear that he leads before he sends the player away, as the kick is a
    // leader's request.
    ASSERT_TRUE(Until([&] { return friendsParty.leaderid == friendId; }));
    mate->GetSender()->C2A_request_kick_party_member(ownId);
    EXPECT_TRUE(Until([&] { return !party.isJoiningParty(); }));

    // Now the other way round. Nothing answers for the player, so the invitation stays in the
    // model until the test accepts it.
    mate->GetSender()->C2A_request_invite_party(ownId);
    ASSERT_TRUE(Until([&] { return party.pushInvitePartyInfo != nullptr; }));
    party.SendRequestInviteAnswer(1);
    ASSERT_TRUE(Until([&] { return party.isJoiningParty(); }));
    EXPECT_FALSE(party.IsLeader());
    party.SendRequestLeaveParty();
    // The friend is still in the party, and the last state he was told of lists him alone.
    EXPECT_TRUE(Until([&] { return friendsParty.members.size() == 1; }));
}

TEST_F(TogetherTest, WhoPassesByAFightSeesItAndMayHelp) {
    constexpr std::uint32_t kMonster = 11;
    struct Passer : Tracked {
        void OnState(const std::vector<blockobject_change_state_struct>& changes) { seen = changes.at(0); }
        void OnOffer(const battle_join_info_struct& offer) { room = offer.remain_join_num; }
        blockobject_change_state_struct seen;
        std::uint32_t room = 0;
    } passer;
    auto& hears = network->GetReceiver();
    hears.A2C_blockobject_change_state.Add(&passer, &Passer::OnState);
    hears.A2C_request_battle_visit.Add(&passer, &Passer::OnOffer);
    auto& asks = *network->GetSender();
    // A fight begins with two messages: touching the monster, then choosing a team. The second is
    // sent without waiting for an answer to the first.
    mate->GetSender()->C2A_block_objecttouch(1, kMonster, true);
    mate->GetSender()->C2A_battle_response_select_team(1);
    ASSERT_TRUE(Until([&] { return passer.seen.newstate == enum_blockobjectstate_type::battle; }));
    EXPECT_EQ(passer.seen.objectid, LocalWorld::Player::ObjectIdOf(friendId));
    EXPECT_EQ(passer.seen.statetarget, kMonster);

    // Touching a monster somebody already fights brings an offer to join in place of a fight of
    // one's own. The free places in it are not 0, which makes them usable as the sign that it has
    // come.
    asks.C2A_block_objecttouch(1, kMonster, true);
    ASSERT_TRUE(Until([&] { return passer.room != 0; }));
    asks.C2A_response_battle_visit(enum_response_battle_visit::join);
    asks.C2A_battle_response_select_team(1);
    // Two views of the same event: the friend hears who has joined, and the player gets the battle
    // itself.
    ASSERT_TRUE(Until([&] { return helper == ownId && fighters > 0; }));
    EXPECT_EQ(fighters, 12u);  // two teams

    asks.C2A_request_initialize_data(0);  // he flees, and later the other one
    ASSERT_TRUE(Until([&] { return !players.Find(ownId).isFighting; }));
    mate->GetSender()->C2A_request_initialize_data(0);
    EXPECT_TRUE(Until([&] { return passer.seen.newstate == enum_blockobjectstate_type::normal; }));
}

// The player accepts an offer after the fight it was for has ended and another has begun. He must
// be told that he missed the first, and not be put into the second.
TEST_F(TogetherTest, WhoWantsToHelpComesToNoOtherFight) {
    constexpr std::uint32_t kMonster = 11, kNext = 12;
    struct Passer : Tracked {
        void OnOffer() { ++offers; }
        void OnRefusal(std::uint32_t, std::uint32_t monster) { missed = monster; }
        int offers = 0;
        std::uint32_t missed = 0;
    } passer;
    network->GetReceiver().A2C_request_battle_visit.Add(&passer, &Passer::OnOffer);
    network->GetReceiver().A2C_battle_visit_fail.Add(&passer, &Passer::OnRefusal);
    // An ASSERT in a lambda leaves only the lambda, not the test, so after a failure here the
    // following steps still run.
    const auto fight = [&](std::uint32_t monster) {
        mate->GetSender()->C2A_block_objecttouch(1, monster, true);
        mate->GetSender()->C2A_battle_response_select_team(1);
        ASSERT_TRUE(Until([&] { return players.Find(friendId).isFighting; }));
    };
    fight(kMonster);
    // The touch is sent again each time the condition is checked, so more than one offer may
    // arrive. That is why the count is compared with 0 and not with 1.
    ASSERT_TRUE(Until([&] {
        network->GetSender()->C2A_block_objecttouch(1, kMonster, true);
        return passer.offers > 0;
    }));
    mate->GetSender()->C2A_request_initialize_data(0);  // while he thinks it over
    ASSERT_TRUE(Until([&] { return !players.Find(friendId).isFighting; }));
    fight(kNext);
    // The answer names no monster, so the world has to go by the one that was offered, 11,
    // although 12 is being fought by now.
    network->GetSender()->C2A_response_battle_visit(enum_response_battle_visit::join);
    network->GetSender()->C2A_battle_response_select_team(1);
    EXPECT_TRUE(Until([&] { return passer.missed == kMonster; }));
    EXPECT_EQ(helper, 0u);
}

TEST_F(TogetherTest, WhoHelpsAMemberFightsTheSameBattle) {
    constexpr std::uint32_t kMonster = 11;
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Two of us", 74, 0, 0);
    party.SendRequestInvitePeopleJoin(friendId);
    ASSERT_TRUE(Until([&] { return party.GetFieldPartyMemberCount() == 2; }));
    // The test sends no request for the player to join: the announcement to the party reaches
    // OnMemberFights, which does it.
    mate->GetSender()->C2A_block_objecttouch(1, kMonster, true);
    mate->GetSender()->C2A_battle_response_select_team(1);
    ASSERT_TRUE(Until([&] { return helper == ownId && fighters > 0; }));
    EXPECT_EQ(fighters, 12u);         // two teams
    // The clients finish loading one after the other. After the first the shared counter must stop
    // at 1, after the second at 2, so neither gets a wave early or twice.
    for (const int heard : {1, 2}) {  // each of them once
        (heard == 1 ? network : mate)->GetSender()->C2A_end_battle_initialize(0);
        EXPECT_TRUE(Until([&] { return waves == heard; }));
        EXPECT_FALSE(HappensSoon([&] { return waves > heard; }));
    }

    mate->GetSender()->C2A_request_initialize_data(0);  // who has begun it flees
    // Waiting for this makes the player the last one in the battle when he leaves it, and the
    // monster must still be counted as fought by him.
    ASSERT_TRUE(Until([&] { return !players.Find(friendId).isFighting; }));
    network->GetSender()->C2A_request_initialize_data(0);
    EXPECT_TRUE(Until([&] { return players.Find(ownId).fought.contains(kMonster); })) << "it was his, too";
}

TEST_F(TogetherTest, WhomNobodyPlaysIsSeenByAllOfTheParty) {
    constexpr std::uint32_t kHesper = 505, kHespersObject = 1'000'505, kMonster = 11;
    struct Eyes : Tracked {
        void OnCome(const std::vector<field_another_playerinformation_struct>& others) {
            // Adds to what is known: a later message about others does not undo that she was seen.
            // Only her removal sets it back.
            for (const auto& other : others)
                isThere |= other.displayinfo.blockobject.baseinformatin.objectid == kHespersObject;
        }
        void OnGo(std::uint32_t id) {
            if (id == kHespersObject) {
                isThere = false;
                ++goings;
            }
        }
        void OnFight(const battle_initialize_base_struct& battle) {
            for (const auto& player : battle.objects.players)
                fighters.push_back(player.playerid);
        }
        bool isThere = false;
        int goings = 0;
        std::vector<std::uint32_t> fighters;
    } eyes;
    auto& friendHears = mate->GetReceiver();
    friendHears.A2C_area_pop_player.Add(&eyes, &Eyes::OnCome);
    friendHears.A2C_block_remove_object.Add(&eyes, &Eyes::OnGo);
    friendHears.A2C_battle_initialize.Add(&eyes, &Eyes::OnFight);
    Arrive(*network);
    Arrive(*mate);
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Three of us", 74, 0, 0);
    // One invitation at a time, each compared with the count before it, so it is clear which of
    // the two has failed to join.
    for (const std::uint32_t one : {friendId, kHesper}) {
        const auto before = party.GetFieldPartyMemberCount();
        party.SendRequestInvitePeopleJoin(one);
        ASSERT_TRUE(Until([&] { return party.GetFieldPartyMemberCount() > before; }));
    }
    EXPECT_TRUE(Until([&] { return eyes.isThere; }));

    network->GetSender()->C2A_block_objecttouch(1, kMonster, true);
    network->GetSender()->C2A_battle_response_select_team(1);
    network->GetSender()->C2A_end_battle_initialize(0);
    // This time the player began the fight, so he is the one to hear of the helper. The handler is
    // attached to his receiver too, and the old value is dropped.
    helper = 0;
    network->GetReceiver().A2C_battle_join_player.Add(this, &TogetherTest::OnHelp);
    ASSERT_TRUE(Until([&] { return helper == kHesper; }));
    mate->GetSender()->C2A_pop_encount_party_member(ownId, 0, 1, 1);
    // The friend comes last, and the battle he is given has to list those already in it: the
    // player and the one nobody plays.
    EXPECT_TRUE(Until([&] { return Contains(eyes.fighters, ownId); }));
    EXPECT_TRUE(Contains(eyes.fighters, kHesper));

    Arrive(*network);
    Arrive(*mate);
    // A condition that never holds makes this a plain pause, and its result is not used.
    HappensSoon([] { return false; });  // until all of them are there
    // She is in sight already, so waiting for that alone would prove nothing. Her going has to be
    // counted first, and then her coming back beside the friend.
    eyes.goings = 0;
    party.SendRequestLeaveParty();  // they go on without him
    EXPECT_TRUE(Until([&] { return eyes.goings != 0; }));
    EXPECT_TRUE(Until([&] { return eyes.isThere; }));
}

TEST_F(TogetherTest, WhomNobodyPlaysGoesOnWithWhoIsStillThere) {
    constexpr std::uint32_t kHesper = 505;
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Three of us", 74, 0, 0);
    for (const std::uint32_t one : {friendId, kHesper}) {
        const auto before = party.GetFieldPartyMemberCount();
        party.SendRequestInvitePeopleJoin(one);
        ASSERT_TRUE(Until([&] { return party.GetFieldPartyMemberCount() > before; }));
    }
    // As long as the player is there she belongs to him, so the friend has no fellows yet. After
    // the player's connection is gone she has to be found with the friend.
    EXPECT_TRUE(players.Find(friendId).fellows.empty());
    network->DisconnectServer();
    EXPECT_TRUE(Until([&] { return Contains(players.Find(friendId).fellows, kHesper); }));
}

TEST_F(TogetherTest, APartyGoesOnAfterARestart) {
    constexpr std::uint32_t kElowen = 501;  // who leads a party of her own
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("Two of us", 74, 0, 0);
    party.SendRequestInvitePeopleJoin(kElowen);
    ASSERT_TRUE(Until([&] { return party.GetFieldPartyMemberCount() == 2; }));
    std::ignore = party.SendRequestGetPartyList(FieldPartyModel::PartyRequestCount);
    ASSERT_TRUE(Until([&] { return !party.fieldPartyInfoList.empty(); }));
    for (const auto& open : party.fieldPartyInfoList)
        EXPECT_NE(open->LeaderId, kElowen) << "nobody would find her there";
    party.SendRequestChangeLeader(kElowen);
    EXPECT_TRUE(Until([&] { return party.IsLeader(); })) << "nobody plays her";

    // Builds a second world while the first still runs and raises the login by hand, as no client
    // connects to it. What it knows of the party comes from what was stored; 0 means none.
    const auto partyOfTomorrow = [this] {
        LocalWorld::World tomorrow;
        LocalWorld::Player& returned = tomorrow.game.players.Find(ownId);
        tomorrow.game.players.OnLogin.Raise(returned);
        return returned.party;
    };
    EXPECT_EQ(partyOfTomorrow(), players.Find(ownId).party);
    party.SendRequestLeaveParty();
    // The second world may be asked again only after the first has let the player out of the
    // party.
    ASSERT_TRUE(Until([&] { return !players.Find(ownId).party; }));
    EXPECT_EQ(partyOfTomorrow(), 0u);
}
