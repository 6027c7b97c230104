#pragma once
#include "masterdata/GuildPrivilegeData.h"

// What members of a guild pay less for, in the order in which it is shown.
struct GuildPrivilege {
    const char* key;  // of its text
    std::uint32_t NorwendData::GuildPrivilegeData::*percent;
};
inline constexpr GuildPrivilege kGuildPrivileges[] = {
    {"DIC_GUILD_LEVELUP_PRVILEGE_MANA", &NorwendData::GuildPrivilegeData::mana},
    {"DIC_GUILD_LEVELUP_PRVILEGE_EQUIP", &NorwendData::GuildPrivilegeData::equipEnhancement},
    {"DIC_GUILD_LEVELUP_PRVILEGE_CHARACTER", &NorwendData::GuildPrivilegeData::levelUp},
    {"DIC_GUILD_LEVELUP_PRVILEGE_SKILL", &NorwendData::GuildPrivilegeData::skillLevelUp},
    {"DIC_GUILD_LEVELUP_PRVILEGE_EVOLUTION", &NorwendData::GuildPrivilegeData::evolution},
    {"DIC_GUILD_LEVELUP_PRVILEGE_LIMITBREAK", &NorwendData::GuildPrivilegeData::limitbreak}};
