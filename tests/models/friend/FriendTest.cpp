/*
 * Plays the server's friend messages to FriendModel and checks its lists, the changes it reports
 * and the words shown to the player. Each test begins with the same people, sent in one player
 * update: 1 is a friend, 2 has been asked, 3 is blocked, and 5 is waiting for an answer. Changes
 * of status are collected by OnUpdate, and News hands them over and empties the list, so a
 * comparison covers just what came since the last one.
 */
#include "engine/TextFormat.h"
#include "models/friend/FriendModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

using Status = FriendInfo::FriendStatus;
// The limit of 2 is small enough for one friend and one sent request to reach it.
constexpr const char* kTables = R"({
    "GameSettings": {"FRIEND_LIMIT_NUM": ["2"]},
    "StringTable": {"DIC_FRIEND_REQUEST_SENT": "sent", "DIC_FRIEND_REQUEST_APPROVED": "friends with {0}",
                    "DIC_FRIEND_REQUEST_FRIEND_LIMIT": "their list", "DIC_FRIEND_REQUEST_SEND_LIMIT": "my list",
                    "DIC_GUILD_MEMBER_LOGIN_NOW": "online", "DIC_PLAYER_DETAIL_LAST_LOGIN_DAY": "{0} days",
                    "DIC_FIELD_AUTOPILOT_INDICATOR_MESSAGE": "auto"}})";

friend_player_information_struct Player(std::uint32_t id, std::uint32_t status) {
    friend_player_information_struct player;
    player.account_id = id;
    player.status = status;
    return player;
}
friend_request_player_information_struct Requester(std::uint32_t id) {
    friend_request_player_information_struct player;
    player.account_id = id;
    player.account_name = "P" + std::to_string(id);
    return player;
}

class FriendTest : public ServerGame {
public:
    void OnUpdate(const Shared<FriendInfo>& info) { updates.emplace_back(info->AccountId, info->Status); }

protected:
    FriendTest() : ServerGame(kTables) {
        // Listens before the first data is sent, so an empty News afterwards proves that loading
        // the lists is not reported as a change.
        friends.OnUpdateFriendInfo.Add(this, &FriendTest::OnUpdate);
        field_self_playerinformation_struct self;
        self.friendinfo.friends = {Player(1, enum_friend_status::done), Player(2, enum_friend_status::request),
                                   Player(3, enum_friend_status::blacklist),
                                   Player(4, enum_friend_status::request_receive)};
        self.friendinfo.requests = {Requester(5)};
        server.sender.A2C_area_updata_player(self);
    }
    using Updates = std::vector<std::pair<std::uint32_t, Status>>;
    Updates News() { return std::exchange(updates, {}); }

    FriendModel& friends = FriendModel::Get();
    Updates updates;
};

}  // namespace

TEST_F(FriendTest, KnowsWhoStandsWhere) {
    EXPECT_EQ(friends.GetFriendIdList(), std::vector<std::uint32_t>{1});
    EXPECT_TRUE(friends.FriendInfoRequestSendingDict.Contains(2));
    EXPECT_TRUE(friends.IsInBlackList(3));
    // Player 4 has the status of a received request and 5 is in the list of requests, yet one
    // entry results.
    EXPECT_EQ(friends.FriendInfoRequestReceivingDict.size(), 1u);
    EXPECT_TRUE(News().empty());
}

TEST_F(FriendTest, RequestsAreSentAnsweredAndWithdrawn) {
    server.sender.A2C_request_friend_result(0, Requester(6));
    EXPECT_EQ(Told(), "sent");
    // A repeated answer changes nothing: no message and no second Requestings in the news below.
    server.sender.A2C_request_friend_result(0, Requester(6));  // once more
    EXPECT_EQ(Told(), "");
    // The last argument is the answer: 0 makes 6 a friend, 1 ends the request to 2. Both leave the
    // dictionary of sent requests, which is then empty.
    server.sender.A2C_notify_response_request_friend(Requester(6), 0);
    EXPECT_EQ(FieldNotificationModel::Get().First(), "friends with P6");
    server.sender.A2C_notify_response_request_friend(Requester(2), 1);
    EXPECT_EQ(News(), (Updates{{6, Status::Requestings}, {6, Status::Friends}, {2, Status::None}}));
    EXPECT_TRUE(friends.FriendInfoRequestSendingDict.empty());

    // A request from a blocked player is dropped without news, so the list below begins with 7.
    server.sender.A2C_notify_request_friend(Requester(3));  // from somebody who is blocked
    server.sender.A2C_notify_request_friend(Requester(7));
    server.sender.A2C_notify_cancel_request_friend(Requester(7));
    EXPECT_EQ(News(), (Updates{{7, Status::Requesteds}, {7, Status::None}}));

    server.sender.A2C_response_request_friend_result(0, Requester(5), 0);
    EXPECT_EQ(Told(), "friends with P5");
    server.sender.A2C_remove_friend_result(0, Player(5, enum_friend_status::done));
    // Removing somebody who is no longer a friend is not reported again.
    server.sender.A2C_remove_friend_result(0, Player(5, enum_friend_status::done));
    EXPECT_EQ(News(), (Updates{{5, Status::Friends}, {5, Status::None}}));
}

TEST_F(FriendTest, TellsWhoseListIsFull) {
    // The server sends the same error whichever list is full, so the model has to count its own.
    // Friend 1 and the request to 2 reach the limit of 2; once that request is withdrawn, one is
    // left and the other side must be full. Received requests don't count.
    server.sender.A2C_request_friend_result(enum_result_state::error_friend_limited, Requester(6));
    EXPECT_EQ(Told(), "my list");  // one friend and one request
    server.sender.A2C_cancel_request_friend_result(0, Requester(2));
    server.sender.A2C_request_friend_result(enum_result_state::error_friend_limited, Requester(6));
    EXPECT_EQ(Told(), "their list");
}

TEST_F(FriendTest, BlockingEndsAFriendship) {
    server.sender.A2C_add_blacklist_result(0, Player(1, enum_friend_status::blacklist));
    EXPECT_FALSE(friends.GetFriend(1));
    // Keeps a handle of its own, because the entry leaves the dictionary below and its status is
    // still to be checked.
    const auto blocked = *friends.FriendInfoBlacklistDict.Find(1);
    server.sender.A2C_remove_blacklist_result(0, 1);
    EXPECT_FALSE(friends.IsInBlackList(1));
    EXPECT_EQ(blocked->Status, Status::None);
    EXPECT_EQ(News(), (Updates{{1, Status::BlackList}, {1, Status::None}}));
}

TEST_F(FriendTest, LastLoginsAreToldInWords) {
    const std::uint64_t now = 1'700'000'000;
    target_field_player_information_struct seen;
    seen.player_info.account_id = 1;
    // The answers below update this same object, so it is fetched once.
    const auto info = friends.GetFriend(1);
    EXPECT_EQ(info->LastLoginString(), "online");  // no time is known
    info->isSetLoginDate = true;
    // 25 hours make one full day and are told in days; 23 hours are less than a day and are told
    // as a time of day.
    seen.last_login.time = now - 25 * 3600;
    server.sender.A2C_response_field_player_information(0, seen);
    EXPECT_EQ(info->LastLoginString(), "1 days");
    seen.last_login.time = now - 23 * 3600;
    server.sender.A2C_response_field_player_information(0, seen);
    // The expected text goes through ToLocalDate too, so the test holds in any time zone.
    EXPECT_EQ(info->LastLoginString(), FormatText("{0:HH:mm}", ToLocalDate(now - 23 * 3600)));
    EXPECT_EQ(ToLocalDate(5'000'000'000).Year(), 2128);  // beyond 32 bits
    // Even the largest possible input gives a date instead of failing.
    EXPECT_EQ(ToLocalDate(~0ull).Year(), 9892);
}
