#pragma once
#include "models/friend/OtherPlayers.h"

namespace Norwend::Models {

// A guild's header.
class GuildInfo {
public:
    GuildInfo() = default;
    explicit GuildInfo(const Network::mission_protocol::guild_data_information_struct& guild);

    std::uint32_t GuildId = 0;  // 0: no guild
    std::string GuildName;
    std::uint32_t GuildLevel = 0;
    std::uint32_t GuildExp = 0;
    std::uint32_t MasterId = 0;
    std::string MasterName;
    std::uint32_t MemberNum = 0, MemberMax = 0;
    std::uint32_t LoginMemberCount = 0;  // who has made today's stamp
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;
};

// How a guild takes members and what it is like. The tables hold the choices in the order in which windows offer them,
// each with the key of its text.
class GuildSettingInfo {
public:
    struct Choice {
        std::uint32_t value;
        const char* key;
    };
    static constexpr Choice PermitValue[] = {{2, "DIC_GUILD_SETTING_PERMIT_BLANK"},
                                             {0, "DIC_GUILD_SETTING_PERMIT_APPLY"},
                                             {1, "DIC_GUILD_SETTING_PERMIT_INVITE"}};
    static constexpr Choice StyleValue[] = {{0, "DIC_GUILD_SETTING_STYLE_1"},
                                            {1, "DIC_GUILD_SETTING_STYLE_2"},
                                            {2, "DIC_GUILD_SETTING_STYLE_3"},
                                            {3, "DIC_GUILD_SETTING_STYLE_4"}};
    static constexpr Choice InfoLevelValue[] = {{0, "DIC_GUILD_SETTING_INFOLEVEL_2"},
                                                {1, "DIC_GUILD_SETTING_INFOLEVEL_3"},
                                                {2, "DIC_GUILD_SETTING_INFOLEVEL_4"},
                                                {3, "DIC_GUILD_SETTING_INFOLEVEL_5"}};
    static constexpr Choice NeedLevelValue[] = {{0, "DIC_GUILD_SETTING_NEEDLEVEL_1"},
                                                {1, "DIC_GUILD_SETTING_NEEDLEVEL_2"},
                                                {2, "DIC_GUILD_SETTING_NEEDLEVEL_3"},
                                                {3, "DIC_GUILD_SETTING_NEEDLEVEL_4"}};

    GuildSettingInfo() = default;
    explicit GuildSettingInfo(const Network::mission_protocol::guild_setting_information_struct& setting);

    std::uint32_t Permit = 0;  // enum_guild_permit
    std::uint32_t Style = 0;   // enum_guild_play_style
    std::uint32_t InfoLevel = 0;
    std::uint32_t NeedLevel = 0;
    std::string Comment;
    std::uint64_t FlagID = 0;  // the first flag of all while none is chosen
};

// The guild that is shown beside a player.
class GuildDisplayInfo {
public:
    explicit GuildDisplayInfo(const Network::mission_protocol::guild_display_information_struct& guild);
    GuildDisplayInfo(std::uint32_t id, std::string name, std::uint64_t flagId)
        : GuildId(id), GuildName(std::move(name)), GuildFlag(flagId) {}

    std::uint32_t GuildId = 0;
    std::string GuildName;
    std::uint64_t GuildFlag = 0;
};

}  // namespace Norwend::Models
