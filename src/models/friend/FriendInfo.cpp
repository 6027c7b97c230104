/*
 * Turns four kinds of server record into the same list entry and words its last login. Each
 * constructor copies what its record offers and leaves the other fields at the defaults from the
 * class, then passes the login and the leader to the two setters, so both are derived alike
 * whatever the source. An entry is a snapshot; only LastLoginString reads the clock, at the moment
 * it is asked.
 */
#include "FriendInfo.h"

#include "core/GameTime.h"
#include "masterdata/StringTableHelper.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_friend_status.h"
#include "protocol/field_player_information_struct.h"
#include "protocol/friend_player_information_struct.h"
#include "protocol/friend_request_player_information_struct.h"
#include "protocol/search_player_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

static FriendInfo::FriendStatus ToStatus(std::uint32_t serverStatus) {
    using Status = FriendInfo::FriendStatus;
    switch (serverStatus) {
        case enum_friend_status::request:
            return Status::Requestings;
        case enum_friend_status::request_receive:
            return Status::Requesteds;
        case enum_friend_status::done:
            return Status::Friends;
        case enum_friend_status::blacklist:
            return Status::BlackList;
        // A number that is none of the four counts as no relation, so an unexpected status still
        // gives a valid entry.
        default:
            return Status::None;
    }
}

// A search result gives no rank here, so the entry starts with the fixed pair 1, 0. This is the
// one constructor that fills BattlePower.
FriendInfo::FriendInfo(const search_player_struct& found)
    : AccountId(found.account_id),
      AccountName(found.account_name),
      DisplayID(found.display_id),
      Status(ToStatus(found.friend_status)),
      ExplorerRank{1, 0},
      BattlePower(found.battlepower.player) {
    SetLastLogin(found.last_login);
    SetLeader(found.leader_character);
}

FriendInfo::FriendInfo(const field_player_information_struct& player, const last_login_struct& lastLogin)
    : AccountId(player.account_id),
      AccountName(player.account_name),
      DisplayID(player.display_id),
      ExplorerRank(player.explorer_rank) {
    SetLastLogin(lastLogin);
    SetLeader(player.leader_character);
}

// The caller names the status, because the same record serves a new request, a friend just won and
// a player just removed.
FriendInfo::FriendInfo(const friend_request_player_information_struct& player, FriendStatus status)
    : AccountId(player.account_id),
      AccountName(player.account_name),
      DisplayID(player.display_id),
      Status(status),
      RequestComment(player.comment),
      ExplorerRank(player.explorer_rank) {
    SetLastLogin(player.last_login);
    SetLeader(player.leader_character);
}

FriendInfo::FriendInfo(const friend_player_information_struct& player)
    : AccountId(player.account_id),
      AccountName(player.account_name),
      DisplayID(player.display_id),
      Status(ToStatus(player.status)),
      ExplorerRank(player.explorer_rank),
      IsAutoPiloting(UserInfoModel::IsAutoPiloting(player.stateflag)) {
    SetLastLogin(player.last_login);
    SetLeader(player.leader_character);
}

void FriendInfo::SetLastLogin(const last_login_struct& lastLogin) {
    LastLoginDate = ToLocalDate(lastLogin.time);
    isLogin = lastLogin.logined;
    // Time 0 means that no login is known. LastLoginDate then holds the converted zero, so test
    // this flag before using the date.
    isSetLoginDate = lastLogin.time != 0;
}

void FriendInfo::SetLeader(const leader_character_struct& leader) {
    LeaderCharacterData = FindLeaderCharacter(leader);
    LeaderCharacterLevel = leader.level;
}

std::string FriendInfo::LastLoginString() const {
    // Comes first because without a date there is nothing to count from; isLogin is not consulted
    // in this case.
    if (!isSetLoginDate)
        return Zoz::StringTableHelper::Get("DIC_GUILD_MEMBER_LOGIN_NOW");
    return LastLoginText(isLogin, IsAutoPiloting, LastLoginDate, GameTime::DateTimeNow());
}

}  // namespace Norwend::Models
