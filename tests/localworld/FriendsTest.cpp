#include "GameServersTest.h"
#include "localworld/Friends.h"
#include "models/Listeners.h"
#include "models/friend/FriendModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_request_friend_response.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::FieldPartyModel;
using Norwend::Models::FriendModel;
using Status = enum_friend_status;

namespace {

// Two players of one world. The friend model is that of the second one.
class FriendsTest : public GameServersTest {
protected:
    FriendsTest() : data(kSampleWorld) {
        first = Enter();
        firstClient = network;
        AddClient();
        second = Enter();
        Norwend::Models::Listeners::AttachField();
    }
    ~FriendsTest() override { Norwend::Models::Database::DeleteModelAll(); }
    std::uint32_t Enter() {
        const auto& player = EnterField();
        EXPECT_TRUE(Until([&] { return player.company.lastLogin != 0; }));
        return player.id;
    }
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
    ASSERT_TRUE(Until([&] { return model.FriendInfoRequestReceivingDict.Contains(first); }));
    EXPECT_EQ((*model.FriendInfoRequestReceivingDict.Find(first))->RequestComment, "We met at the harbour");

    network->GetSender()->C2A_response_request_friend(first, enum_request_friend_response::approve);
    ASSERT_TRUE(Until([&] { return model.GetFriend(first) != nullptr; }));
    EXPECT_EQ(StatusOf(first, second), Status::done);
    players.Store();
    LocalWorld::Players later(players.accounts);
    EXPECT_TRUE(later.Find(first).company.IsFriend(second) && later.Find(second).company.IsFriend(first));

    firstAsks.C2A_add_blacklist(second);  // who never hears of it
    ASSERT_TRUE(Until([&] { return StatusOf(first, second) == Status::blacklist; }));
    EXPECT_EQ(StatusOf(second, first), Status::none);
    EXPECT_TRUE(model.GetFriend(first));
    network->GetSender()->C2A_remove_friend(first);
    network->GetSender()->C2A_request_friend(first, "Hello?");
    ASSERT_TRUE(Until([&] { return StatusOf(second, first) == Status::request; }));
    EXPECT_EQ(StatusOf(first, second), Status::blacklist);
}

TEST_F(FriendsTest, ResidentsLikeToMakeFriends) {
    constexpr std::uint32_t kElowen = 501, kNobody = 7777;
    network->GetSender()->C2A_request_friend(kNobody, "");
    network->GetSender()->C2A_request_friend(kElowen, "");
    EXPECT_TRUE(Until([&] { return FriendModel::Get().GetFriend(kElowen) != nullptr; }));
    EXPECT_EQ(StatusOf(second, kNobody), Status::none);
}

TEST_F(FriendsTest, WhoeverIsOnTheRoadAloneComesAlong) {
    constexpr std::uint32_t kElowen = 501, kHesper = 505;  // the former leads a party of her own
    using Invitation = FieldPartyModel::InviteState;
    auto& party = FieldPartyModel::Get();
    std::ignore = party.SendRequestCreateParty("To the harbour", 74, 0, 0);
    ASSERT_TRUE(Until([&] { return party.isJoiningParty(); }));
    party.SendRequestInvitePeopleJoin(kElowen);
    EXPECT_TRUE(Until([&] { return party.inviteState == Invitation::Cancel; }));
    party.SendRequestInvitePeopleJoin(kHesper);
    EXPECT_TRUE(Until([&] { return party.inviteState == Invitation::Successed; }));
}
