/*
 * Builds the client's view of field parties and their members. A member can come from a party
 * message, a player in the field, a guild member or a friend, and each source fills only the
 * fields it knows, leaving the others at their defaults. A party turns its message into a list
 * with a fixed number of places, where an account of 0 marks an empty one, and its lookups and
 * counts rely on that. CreatedTimeStr is made from CreatedTime, so those two fields must keep
 * their order in the class.
 */
#include "FieldPartyInfo.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/friend/FriendInfo.h"
#include "models/guild/GuildMemberInfo.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/field_party_struct.h"
#include "protocol/guild_information_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using NorwendData::OrEmpty;
using Zoz::CharacterTableHelper;
using Zoz::StringTableHelper;

// ---- Members

static std::uint32_t LeaderSkillOf(std::uint64_t characterCode) {
    return OrEmpty(OrEmpty(CharacterTableHelper::GetCharacterData(characterCode)).skill).leaderSkillCode;
}

FieldPartyMemberInfo::FieldPartyMemberInfo(const field_party_member_struct& member) : ExplorerRank{1, 0} {
    // An empty place keeps its defaults, apart from the explorer rank of {1, 0} set above.
    if (!member.accountid)
        return;
    AccountId = member.accountid;
    Name = member.name;
    Level = member.level;
    CharacterCode = member.icon.charactercode;
    GenderCode = member.icon.gender;
    JoinAreaCode = member.joinareacode;
    JoinBlockId = member.join_blockid;
    NearestWarpPointCode = member.warp_code;
    JoinedServerInstanceId = member.joininstance;
    if (member.guild.guild_id)
        guildInfo.emplace(member.guild);
    PartyCharacters = member.formation.characters;
    FormationCode = member.formation.formation_code;
    BattlePower = member.battlepower.player;
    ExplorerRank = member.explorer_rank;
    // The skill comes from the leader of the formation, which needn't be the character shown in
    // the icon.
    LeaderSkillCode = LeaderSkillOf(member.formation.leader_character_code);
}

FieldPartyMemberInfo::FieldPartyMemberInfo(const Zoz::FieldObjectData& player)
    : AccountId(player.AccountID()),
      Name(player.BaseInfo().name),
      Level(player.BaseInfo().level),
      BattlePower(OrEmpty(player.battleData()).battlePower),
      ExplorerRank(player.ExplorerRank) {
    const auto& guild = player.GuildInfo();
    // Without a guild guildInfo stays unset, as it does for a party message with a guild id of 0.
    if (guild.guild.guild_id)
        guildInfo.emplace(guild.guild.guild_id, guild.guild.guild_name, guild.setting.flag_id);
    SetCharacter(player.charaData());
}

// Name and flag of the guild come from the caller. BattlePower isn't filled from this source and
// stays 0.
FieldPartyMemberInfo::FieldPartyMemberInfo(const GuildMemberInfo& member, const std::string& guildName,
                                           std::uint64_t flagId)
    : AccountId(member.AccountId),
      Name(member.Name),
      Level(member.Level),
      guildInfo(std::in_place, member.GuildId, guildName, flagId),
      ExplorerRank{member.ExplorerRank, 0} {
    SetCharacter(member.LeaderCharacterData);
}

FieldPartyMemberInfo::FieldPartyMemberInfo(const FriendInfo& player)
    : AccountId(player.AccountId),
      Name(player.AccountName),
      Level(player.LeaderCharacterLevel),
      BattlePower(player.BattlePower),
      ExplorerRank(player.ExplorerRank) {
    SetCharacter(player.LeaderCharacterData);
}

void FieldPartyMemberInfo::SetCharacter(Ptr<const NorwendData::CharacterData> character) {
    // Without a character the codes and the leader skill stay 0.
    if (!character)
        return;
    CharacterCode = character->code;
    GenderCode = static_cast<std::uint32_t>(character->gender);
    LeaderSkillCode = LeaderSkillOf(CharacterCode);
}

std::string FieldPartyMemberInfo::GuildName() const {
    // The id is checked as well, because the constructor for guild members sets guildInfo whatever
    // the id is.
    return guildInfo && guildInfo->GuildId ? guildInfo->GuildName
                                           : StringTableHelper::Get("DIC_GUILD_DIALOG_SELF_NO_JOINING_GUILD");
}
Ptr<const NorwendData::CharacterData> FieldPartyMemberInfo::GetMemberAsCharacter() const {
    return CharacterTableHelper::GetCharacterData(CharacterCode, static_cast<NorwendData::GENDER>(GenderCode));
}
std::string FieldPartyMemberInfo::GetAreaName() const {
    return std::string(OrEmpty(Zoz::WorldAreaTableHelper::Get(JoinAreaCode)).name);
}
std::string FieldPartyMemberInfo::GetBlockName() const {
    // The block is looked up by area and block id together.
    const auto block = Zoz::BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(JoinAreaCode, JoinBlockId);
    return std::string(OrEmpty(block).blockName);
}

// ---- Parties

FieldPartyInfo::FieldPartyInfo(const field_party_struct& party)
    : PartyId(party.id),
      LeaderId(party.leaderid),
      PartyName(party.name),
      OptionFlag(party.optionflag),
      IsEnigmaAreaParty(party.members.size() == Zoz::GameSettingsHelper::FieldPartyMaxMembersInEnigma()),
      MaxMemberCount(FieldPartyModel::FieldPartyMaxMembersCount()),
      PartyPurposeType(party.purpose),
      PartyMoodType(party.mood),
      CreatedTime(MillisecondsToLocalDate(party.createtime)),
      CreatedTimeStr(
          FormatText(StringTableHelper::Get("DIC_CMN_TIME_FORMAT2"), CreatedTime.Hour(), CreatedTime.Minute())) {
    // Fills up with empty members to the full number of places. With 5 places and 2 members,
    // entries 0 and 1 are real and 2 to 4 are empty; members beyond the last place would be left
    // out.
    for (std::size_t i = 0; i < MaxMemberCount; ++i)
        PartyMemberList.emplace_back(i < party.members.size() ? party.members[i] : field_party_member_struct());
}

Ptr<const FieldPartyMemberInfo> FieldPartyInfo::GetMember(std::uint32_t accountId) const {
    const auto found = std::find_if(PartyMemberList.begin(), PartyMemberList.end(),
                                    [=](const auto& member) { return accountId && member.AccountId == accountId; });
    return found == PartyMemberList.end() ? nullptr : &*found;
}
std::uint32_t FieldPartyInfo::GetPartyMemberCount() const {
    // The size of the list is the number of places, so the members have to be counted by their
    // account.
    return static_cast<std::uint32_t>(std::count_if(PartyMemberList.begin(), PartyMemberList.end(),
                                                    [](const auto& member) { return member.AccountId != 0; }));
}

void FieldPartyInfo::SetRecruitChatTab(std::uint32_t& flags, std::uint32_t chatTabType) {
    // NoThrow on its own switches both chats off.
    if (chatTabType == RecruitChatTabType::NoThrow)
        chatTabType = 0;
    // Both bits are written each time, so the new choice replaces the old one. With flags of 66
    // (public, default chat) and Guild, 64 is cleared and 128 set, which gives 130;
    // GetRecruitChatTabType reads that back as 130 >> 6 & 3 = 2, Guild again.
    SetOption(flags, RECRUIT_DEFAULT_CHAT, chatTabType & RecruitChatTabType::Default);
    SetOption(flags, RECRUIT_GUILD_CHAT, chatTabType & RecruitChatTabType::Guild);
}

}  // namespace Norwend::Models
