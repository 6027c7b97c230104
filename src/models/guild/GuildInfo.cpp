/*
 * Turns the server's records of a guild's header, its settings and its short form into the objects
 * that windows read. The constructors mostly copy fields; two values are derived, the leader
 * character's data and the flag of a guild that has chosen none.
 */
#include "GuildInfo.h"

#include "masterdata/GuildFlagData.h"
#include "masterdata/lookups/Guilds.h"
#include "protocol/guild_data_information_struct.h"
#include "protocol/guild_display_information_struct.h"
#include "protocol/guild_setting_information_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

GuildInfo::GuildInfo(const guild_data_information_struct& guild)
    : GuildId(guild.guild_id),
      GuildName(guild.guild_name),
      GuildLevel(guild.guild_level),
      GuildExp(guild.guild_contribute),
      MasterId(guild.master_id),
      MasterName(guild.master_name),
      MemberNum(guild.member_num),
      MemberMax(guild.member_max),
      LoginMemberCount(guild.member_daily_count),
      LeaderCharacterData(FindLeaderCharacter(guild.leader_character)) {}

// The code of the table's first row, or 0 when the table is empty and has no row to read.
static std::uint64_t FirstFlag() {
    const auto flags = Zoz::GuildFlagTableHelper::GuildFlagTable();
    return flags.empty() ? 0 : flags.begin()->code;
}
GuildSettingInfo::GuildSettingInfo(const guild_setting_information_struct& setting)
    : Permit(setting.permit),
      Style(setting.style),
      InfoLevel(setting.info_level),
      NeedLevel(setting.need_level),
      Comment(setting.comment),
      FlagID(setting.flag_id ? setting.flag_id : FirstFlag()) {}

// Here a flag id of 0 stays 0; only GuildSettingInfo falls back on the first flag.
GuildDisplayInfo::GuildDisplayInfo(const guild_display_information_struct& guild)
    : GuildId(guild.guild_id), GuildName(guild.guild_name), GuildFlag(guild.flag_id) {}

}  // namespace Norwend::Models
