/*
 * Turns the server's record of a guild member into the object that lists and windows read, and
 * tells the member's level and last login. The raw times come in two units, and each needs its own
 * conversion: the daily stamp and the item request are in milliseconds, the last login and
 * EstablishDate in seconds.
 */
#include "GuildMemberInfo.h"

#include "core/GameTime.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/guild_member_information_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::enum_guild_auth_level;

GuildMemberInfo::GuildMemberInfo(const Network::mission_protocol::guild_member_information_struct& member)
    : AccountId(member.account_id),
      Level(member.leader_character.level),
      Name(member.name),
      GuildId(member.guild_id),
      AuthLevel(member.authlevel),
      TotalHelpLabel(member.help_count),
      TotalGuildDuel(member.duel_count),
      TotalPresent(member.request_contribute),
      TotalContribute(member.contribute),
      MemberComment(member.member_comment),
      LeaderCharacterData(FindLeaderCharacter(member.leader_character)),
      DailyTimestamp(MillisecondsToLocalDate(member.daily_timestamp)),
      DailyContinue(member.daily_continue),
      LastGuildLoginDate(ToLocalDate(member.last_login.time)),
      RequestDateRoot(member.request_at),
      RequestDate(MillisecondsToLocalDate(member.request_at)),
      EstablishDate(ToLocalDate(member.establish_at)),
      isLogin(member.last_login.logined),
      isSetLoginDate(member.last_login.time != 0),
      IsAutoPiloting(UserInfoModel::IsAutoPiloting(member.stateflag)),
      ExplorerRank(member.explorer_rank) {}

// Levels are compared for equality, not by size; wider rights such as IsAceHigher are put together
// from these three tests.
bool GuildMemberInfo::IsMaster() const {
    return AuthLevel == enum_guild_auth_level::master;
}
bool GuildMemberInfo::IsSubMaster() const {
    return AuthLevel == enum_guild_auth_level::sub_master;
}
bool GuildMemberInfo::IsAce() const {
    return AuthLevel == enum_guild_auth_level::ace;
}

std::string GuildMemberInfo::LastLoginString() const {
    // Tested first: a member whose time was sent as 0 gets a dash, even with isLogin set.
    if (!isSetLoginDate)
        return "-";
    return LastLoginText(isLogin, IsAutoPiloting, LastGuildLoginDate, GameTime::DateTimeNow());
}

}  // namespace Norwend::Models
