#pragma once
#include "models/guild/GuildInfo.h"

namespace Norwend::Models {

// An application to a guild, an invitation, or what a search has found.
class GuildRequestInfo {
public:
    GuildRequestInfo() = default;
    explicit GuildRequestInfo(const Network::mission_protocol::guild_request_information_struct& request);
    explicit GuildRequestInfo(const Network::mission_protocol::guild_search_data_struct& found);
    // A player who was found, in the shape of an application.
    void SetData(std::uint32_t account_id, const std::string& name, std::uint32_t lv, std::uint32_t guild_id,
                 const std::string& guild_name, const std::string& member_comment, DateTime login_date, bool is_login,
                 std::uint64_t leader_character_code, std::uint32_t leader_character_gender,
                 std::uint32_t leader_level);

    std::uint32_t AccountId = 0;  // who applies or is invited
    std::string AccountName;
    std::uint32_t AccountLevel = 0;  // of the leader character, as LeaderLevel
    std::uint32_t GuildId = 0;
    std::string GuildName;
    std::string Comment;
    std::uint64_t AcceptDateRoot = 0;  // of the request, in the server's seconds
    DateTime AcceptDate;               // local
    bool isLogin = false;
    std::uint32_t Type = 0;  // enum_guild_accept_type
    std::uint32_t LeaderLevel = 0;
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;
    GuildInfo GuildInfoData;
    GuildSettingInfo GuildSettingInfoData;
};

}  // namespace Norwend::Models
