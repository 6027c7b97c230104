/*
 * Fills the entry that the guild lists show for an application, an invitation or a found guild,
 * either from a server record or value by value.
 */
#include "GuildRequestInfo.h"

#include "protocol/guild_request_information_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// The record's only level is that of the leader character, so AccountLevel and LeaderLevel start
// out equal. The server's date is kept as it came beside its local form.
GuildRequestInfo::GuildRequestInfo(const guild_request_information_struct& request)
    : AccountId(request.accept_account_id),
      AccountName(request.account_name),
      AccountLevel(request.leader_character.level),
      GuildId(request.guild_id),
      GuildName(request.guild_name),
      Comment(request.comment),
      AcceptDateRoot(request.accept_date),
      AcceptDate(ToLocalDate(request.accept_date)),
      Type(request.accept_type),
      LeaderLevel(request.leader_character.level),
      LeaderCharacterData(FindLeaderCharacter(request.leader_character)),
      GuildInfoData(request.guild_data.guild),
      GuildSettingInfoData(request.guild_data.setting) {}

// A search result describes a guild and no person, so account, comment and date keep the defaults
// of the class.
GuildRequestInfo::GuildRequestInfo(const guild_search_data_struct& found)
    : GuildInfoData(found.guild), GuildSettingInfoData(found.setting) {}

// Overwrites only what it is given: AcceptDateRoot, Type and both guild records keep their former
// values. AcceptDate takes the login date here.
void GuildRequestInfo::SetData(std::uint32_t account_id, const std::string& name, std::uint32_t lv,
                               std::uint32_t guild_id, const std::string& guild_name, const std::string& member_comment,
                               DateTime login_date, bool is_login, std::uint64_t leader_character_code,
                               std::uint32_t leader_character_gender, std::uint32_t leader_level) {
    AccountId = account_id;
    AccountName = name;
    AccountLevel = lv;
    GuildId = guild_id;
    GuildName = guild_name;
    Comment = member_comment;
    AcceptDate = login_date;
    isLogin = is_login;
    LeaderCharacterData = FindLeaderCharacter({leader_character_code, leader_character_gender, leader_level});
    LeaderLevel = leader_level;
}

}  // namespace Norwend::Models
