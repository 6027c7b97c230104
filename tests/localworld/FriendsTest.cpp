/*
 * Plays two clients against one local world and checks friendship, blacklists, profiles and party
 * invitations from both ends. A request goes out through a client's sender, the world answers
 * while a test waits in Until, and the result is read either in the client's models or straight
 * from the world's record through StatusOf. Small listener structs catch answers that no model
 * keeps. Both players must be in the field before a test begins, which the fixture's constructor
 * sees to.
 */
#include <cmath>
#include <tuple>

#include "GameServersTest.h"
#include "localworld/Friends.h"
#include "localworld/Rankings.h"
#include "models/Listeners.h"
#include "models/friend/FriendModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/area_position_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_playerinformation_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_request_friend_response.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/search_player_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::FieldPartyModel;
using Norwend::Models::FriendModel;
using Status = enum_friend_status;

namespace {

// Two players of one world. The friend model is that of the second one.
class FriendsTest : public GameServersTest {
protected:
    // The order counts: the base class has already made one client, and that one enters first. It
    // has to be kept in firstClient before AddClient, which turns network to the new client. From
    // then on network speaks for second.
    FriendsTest() : data(kSampleWorld) {
        first = Enter();
        firstClient = network;
        AddClient();
        second = Enter();
        Norwend::Models::Listeners::AttachField();
    }
    // Runs before the members and the base class are torn down, so the models go while the master
    // data and the clients still exist.
    ~FriendsTest() override { Norwend::Models::Database::DeleteModelAll(); }
    std::uint32_t Enter() {
        // The reference leads to the world's own player, so the wait sees lastLogin change in
        // place. EXPECT is used since ASSERT cannot stand in a function that returns a value.
        const auto& player = EnterField();
        EXPECT_TRUE(Until([&] { return player.company.lastLogin != 0; }));
        return player.id;
    }
    // A status has a direction: what one holds of the other may differ from what the other holds
    // of him. It is read from the world, not from a client.
    std::uint32_t StatusOf(std::uint32_t one, std::uint32_t other) { return players.Find(one).company.StatusOf(other); }

    const MasterData data;
    Ref<NetworkManager> firstClient;
    std::uint32_t first = 0, second = 0;
};

}  // namespace

TEST_F(FriendsTest, TwoPlayersBecomeFriendsAndPart) {
    const auto& model = FriendModel::Get();
    auto& firstAsks = *firstClient->GetSender();
    firstAsks.C2A_request_friend(second, "We met at the harbour");
    // The receiver's model files a request under the id of whoever sent it. The wait has to end
    // well before Find is dereferenced below.
    ASSERT_TRUE(Until([&] { return model.FriendInfoRequestReceivingDict.Contains(first); }));
    EXPECT_EQ((*model.FriendInfoRequestReceivingDict.Find(first))->RequestComment, "We met at the harbour");

    // Here network is the second player's client, so the answer comes from the one who was asked.
    network->GetSender()->C2A_response_request_friend(first, enum_request_friend_response::approve);
    ASSERT_TRUE(Until([&] { return model.GetFriend(first) != nullptr; }));
    EXPECT_EQ(StatusOf(first, second), Status::done);
    players.Store();
    // A second set of players over the same accounts has nothing but what was stored, so both
    // halves of the friendship must have been written.
    LocalWorld::Players later(players.accounts);
    EXPECT_TRUE(later.Find(first).company.IsFriend(second) && later.Find(second).company.IsFriend(first));

    firstAsks.C2A_add_blacklist(second);  // who never hears of it
    // A blacklist is one-sided. The first player's record turns to blacklist and the second's to
    // none, while the second's client goes on showing a friend.
    ASSERT_TRUE(Until([&] { return StatusOf(first, second) == Status::blacklist; }));
    EXPECT_EQ(StatusOf(second, first), Status::none);
    EXPECT_TRUE(model.GetFriend(first));
    network->GetSender()->C2A_remove_friend(first);
    network->GetSender()->C2A_request_friend(first, "Hello?");
    // The second player may ask again and sees his request as pending, yet it does not replace the
    // blacklist entry on the other side.
    ASSERT_TRUE(Until([&] { return StatusOf(second, first) == Status::request; }));
    EXPECT_EQ(StatusOf(first, second), Status::blacklist);
}

TEST_F(FriendsTest, TheRequestOfWhoeverIsBlockedWaits) {
    const auto& model = FriendModel::Get();
    auto& asks = *network->GetSender();
    firstClient->GetSender()->C2A_request_friend(second, "");
    ASSERT_TRUE(Until([&] { return model.FriendInfoRequestReceivingDict.Contains(first); }));
    asks.C2A_add_blacklist(first);
    ASSERT_TRUE(Until([&] { return model.IsInBlackList(first); }));
    // Blocking hides the sender but does not drop his request, neither in the client's model nor
    // in the lists that the world builds. That is why the status can return to request_receive
    // once the block is lifted.
    EXPECT_TRUE(model.FriendInfoRequestReceivingDict.Contains(first));
    EXPECT_EQ(LocalWorld::FriendsOf(players, players.Find(second)).requests.size(), 1u);  // in his next record, too
    asks.C2A_remove_blacklist(first);
    EXPECT_TRUE(Until([&] { return StatusOf(second, first) == Status::request_receive; }));

    asks.C2A_add_blacklist(first);
    ASSERT_TRUE(Until([&] { return model.IsInBlackList(first); }));
    // Withdrawing works through the block: the waiting request goes, and the blacklist entry stays
    // as it is.
    firstClient->GetSender()->C2A_cancel_request_friend(second);
    EXPECT_TRUE(Until([&] { return !model.FriendInfoRequestReceivingDict.Contains(first); }));
    EXPECT_EQ(StatusOf(second, first), Status::blacklist);
}

TEST_F(FriendsTest, WhoHasLeftIsAwayAtOnceAndFoundAllTheSame) {
    // The starting values are ones that the expected answers cannot leave standing: result must
    // fall from 99 to 0, found must rise to 1 and isHere must turn false.
    struct Ear : Tracked {
        void OnProfile(std::uint32_t told, const target_field_player_information_struct& target) {
            result = told;
            isHere = target.last_login.logined;
        }
        void OnFound(std::uint32_t, const std::vector<search_player_struct>& all) { found = all.size(); }
        std::uint32_t result = 99;
        std::size_t found = 0;
        bool isHere = true;
    } ear;
    network->GetReceiver().A2C_response_field_player_information.Add(&ear, &Ear::OnProfile);
    network->GetReceiver().A2C_request_search_player.Add(&ear, &Ear::OnFound);
    const auto& model = FriendModel::Get();
    firstClient->GetSender()->C2A_request_friend(second, "");
    ASSERT_TRUE(Until([&] { return model.FriendInfoRequestReceivingDict.Contains(first); }));
    network->GetSender()->C2A_response_request_friend(first, enum_request_friend_response::approve);
    // Waiting for isLogin as well makes sure that the later change to false is a real change and
    // not the state from the beginning.
    ASSERT_TRUE(Until([&] { return model.GetFriend(first) && model.GetFriend(first)->isLogin; }));

    firstClient->DisconnectServer();
    EXPECT_TRUE(Until([&] { return !model.GetFriend(first)->isLogin; }, std::chrono::seconds(10)));
    // Both questions are asked about somebody who is no longer connected, so the answers have to
    // come from what the world has kept of him.
    network->GetSender()->C2A_request_field_player_information(first, false);
    network->GetSender()->C2A_request_search_player_display_id(LocalWorld::DisplayIdOf(first));
    EXPECT_TRUE(Until([&] { return ear.result == 0 && ear.found == 1; }));
    EXPECT_FALSE(ear.isHere);
}

namespace {

struct ProfileEar : Tracked {
    explicit ProfileEar(NetworkManager& network) {
        network.GetReceiver().A2C_response_field_player_information.Add(this, &ProfileEar::OnProfile);
    }
    // Each answer overwrites target in place, so references into it stay good and show the latest
    // profile.
    void OnProfile(std::uint32_t, const target_field_player_information_struct& one) { target = one; }
    target_field_player_information_struct target;
};

}  // namespace

TEST_F(FriendsTest, AProfileShowsTheDecksThatThePlayerFightsWith) {
    ProfileEar ear(*network);
    colosseum_team_struct deck{2, "Mine", {{2, 1, 7}}};
    network->GetSender()->C2A_request_change_colosseum_team(2, {deck});
    // Nobody waits for the answer to the change of decks. The profile requested right behind it
    // must already show the new deck, with the 2 sent along as the active team.
    network->GetSender()->C2A_request_field_player_information(second, false);
    ASSERT_TRUE(Until([&] { return ear.target.player_info.account_id == second; }));
    EXPECT_EQ(ear.target.active_team_id, 2u);
    EXPECT_EQ(ear.target.teams.at(0), deck);
}

// Their profile, their heroes and the rankings agree.
TEST_F(FriendsTest, ResidentsTravelWithEverybodyWhoCountsForTheirPower) {
    ProfileEar ear(*network);
    for (const LocalWorld::Resident& one : LocalWorld::kResidents) {
        network->GetSender()->C2A_request_field_player_information(one.id, false);
        // These refer into ear.target and change with each answer. The id has to match first, or
        // the figures would still be those of the resident before.
        const auto& known = ear.target.player_info;
        const auto& power = ear.target.battlepower;
        ASSERT_TRUE(Until([&] { return known.account_id == one.id; }));
        // The average hero must weigh as much as the average member of the team. With a total of
        // 1000 for ten heroes and a team of five, for instance, the player's own power would have
        // to be 500.
        EXPECT_EQ(power.total / known.characters_info.size(), power.player / LocalWorld::kTeamOfResident) << one.name;
        for (const auto& character : known.characters_info)
            EXPECT_EQ(character.level.level, known.account_level) << one.name;
    }
}

TEST_F(FriendsTest, ResidentsLikeToMakeFriends) {
    constexpr std::uint32_t kElowen = 501, kNobody = 7777;
    // The request to nobody goes first. Once Elowen, asked after him, has become a friend, his has
    // had its turn too, and the last check needs no wait of its own.
    network->GetSender()->C2A_request_friend(kNobody, "");
    network->GetSender()->C2A_request_friend(kElowen, "");
    EXPECT_TRUE(Until([&] { return FriendModel::Get().GetFriend(kElowen) != nullptr; }));
    EXPECT_EQ(StatusOf(second, kNobody), Status::none);
}

TEST_F(FriendsTest, WhoeverIsOnTheRoadAloneComesAlong) {
    constexpr std::uint32_t kElowen = 501;  // her own party has nobody else
    using Invitation = FieldPartyModel::InviteState;
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("To the harbour", 74, 0, 0);
    ASSERT_TRUE(Until([&] { return party.isJoiningParty(); }));
    // No client plays Elowen, so the world itself has to accept for her. The state then moves from
    // Successed to Cancel at the second invitation, which keeps the two waits apart.
    party.SendRequestInvitePeopleJoin(kElowen);
    EXPECT_TRUE(Until([&] { return party.inviteState == Invitation::Successed; }));
    party.SendRequestInvitePeopleJoin(kElowen);  // she travels with somebody now
    EXPECT_TRUE(Until([&] { return party.inviteState == Invitation::Cancel; }));
}

// Beside the player, in his fights and in the party's chat, until they part.
TEST_F(FriendsTest, WhoeverComesAlongIsReallyThere) {
    // A resident's object in the field is numbered 1,000,000 above the resident: 505 becomes
    // 1,000,505. Chat and battle use the plain id, the field messages the object's.
    constexpr std::uint32_t kHesper = 505, kHespersObject = 1'000'505, kMonster = 11, kHarbour = 102, kVault = 311;
    struct Ear : Tracked {
        void OnCome(const std::vector<field_another_playerinformation_struct>& others) {
            for (const auto& other : others)
                if (const auto& base = other.displayinfo.blockobject.baseinformatin; base.objectid == kHespersObject)
                    place = base.position;
        }
        // A step carries coordinates but no area, so only the position is replaced and the
        // areacode from OnCome stays.
        void OnWalk(const std::vector<blockobject_position_struct>& moves) {
            for (const auto& move : moves)
                if (move.objectid == kHespersObject)
                    place.position = move.position;
        }
        void OnGo(std::uint32_t id) { isGone |= id == kHespersObject; }
        void OnLines(const std::vector<chatmessagedata_struct>& lines) {
            // Counts Hesper's lines in the party's chat alone. The test compares exact totals: one
            // on joining, two after the question, three at the vault and four on parting.
            for (const auto& line : lines)
                said += line.tolkerid == kHesper && line.chattype == enum_chattype::party;
        }
        void OnHelp(const battle_playerinformation_struct& player) { helper = player.playerid; }
        area_position_struct place;
        int said = 0;
        std::uint32_t helper = 0;
        bool isGone = false;
    } ear;
    auto& hears = network->GetReceiver();
    hears.A2C_area_pop_player.Add(&ear, &Ear::OnCome);
    hears.A2C_block_update_position.Add(&ear, &Ear::OnWalk);
    hears.A2C_block_remove_object.Add(&ear, &Ear::OnGo);
    hears.A2C_recv_chat_messsage.Add(&ear, &Ear::OnLines);
    hears.A2C_battle_join_player.Add(&ear, &Ear::OnHelp);
    auto& asks = *network->GetSender();
    auto& party = FieldPartyModel::Get();
    asks.C2A_end_area_initialize(0);
    std::ignore = party.SendRequestCreateParty("To the harbour", 74, 0, 0);
    ASSERT_TRUE(Until([&] { return party.isJoiningParty(); }));
    party.SendRequestInvitePeopleJoin(kHesper);
    // Measures on the ground, leaving out the height. A place still at the origin is exactly 3
    // away from (0, -3) and does not count as beside it.
    const auto isBeside = [&](float x, float z) {
        return std::hypot(ear.place.position.x - x, ear.place.position.z - z) < 3;
    };
    EXPECT_TRUE(Until([&] { return isBeside(0, -3) && ear.said == 1; }));
    asks.C2A_block_update_position({20, 1, 9, 0});
    // From (0, -3) to (20, 9) is about 23, so the earlier place cannot satisfy this wait; he must
    // have walked along.
    EXPECT_TRUE(Until([&] { return isBeside(20, 9); }));
    asks.C2A_send_chat_message(enum_chattype::party, "Foxes?", "");
    EXPECT_TRUE(Until([&] { return ear.said == 2; }));

    asks.C2A_block_objecttouch(1, kMonster, true);
    asks.C2A_battle_response_select_team(1);
    asks.C2A_end_battle_initialize(0);
    // The helper is told of while the battle is being set up, so the player has to touch the
    // monster, choose a team and report himself ready first.
    EXPECT_TRUE(Until([&] { return ear.helper == kHesper; }));
    asks.C2A_request_initialize_data(0);
    asks.C2A_end_area_initialize(0);

    const auto arriveAt = [&](std::uint32_t area) {
        // Emptied before the journey, so that an areacode seen afterwards comes from the new area
        // and not from the last one.
        ear.place = {};
        world.Tell("field visit " + std::to_string(area) + " 1");
        asks.C2A_end_area_initialize(0);
    };
    arriveAt(kHarbour);
    EXPECT_TRUE(Until([&] { return ear.place.areacode == kHarbour; }));
    arriveAt(kVault);
    EXPECT_TRUE(Until([&] { return ear.said == 3; }));  // that he waits outside
    // Checked after his line has arrived, when the world has already dealt with the visit. An
    // areacode of 0 means that he has not appeared.
    EXPECT_FALSE(HappensSoon([&] { return ear.place.areacode != 0; }));
    arriveAt(kHarbour);
    EXPECT_TRUE(Until([&] { return ear.place.areacode == kHarbour; }));
    std::ignore = party.SendRequestRemoveMember(kHesper);
    EXPECT_TRUE(Until([&] { return ear.isGone && ear.said == 4; }));
}
