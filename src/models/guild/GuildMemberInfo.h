#pragma once
#include "models/friend/OtherPlayers.h"

namespace Norwend::Models {

// A member of a guild. All dates are local.
class GuildMemberInfo {
public:
    explicit GuildMemberInfo(const Network::mission_protocol::guild_member_information_struct& member);

    std::uint32_t AccountId = 0;
    std::uint32_t Level = 0;  // of the leader character
    std::string Name;
    std::uint32_t GuildId = 0;
    std::uint32_t AuthLevel = 0;  // enum_guild_auth_level
    std::uint32_t TotalHelpLabel = 0;
    std::uint32_t TotalGuildDuel = 0;
    std::uint32_t TotalPresent = 0;  // contributed through item requests
    std::uint32_t TotalContribute = 0;
    std::string MemberComment;
    std::uint32_t duelRank = 1, colosseumRank = 1;
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;
    DateTime DailyTimestamp;          // of the last daily stamp
    std::uint32_t DailyContinue = 0;  // stamps in a row
    DateTime LastGuildLoginDate;
    std::uint64_t RequestDateRoot = 0;  // of the last item request, in the server's milliseconds
    DateTime RequestDate;
    DateTime EstablishDate;
    bool isLogin = false;
    bool isSetLoginDate = false;
    bool IsAutoPiloting = false;
    std::uint32_t ExplorerRank = 0;

    bool IsMaster() const;
    bool IsSubMaster() const;
    bool IsAce() const;
    bool IsMaintainer() const { return IsMaster() || IsSubMaster(); }  // settings, members, comments
    bool IsPermitSkipping() const { return IsMaintainer(); }           // in the guild's enigma
    bool IsAceHigher() const { return IsAce() || IsMaintainer(); }     // invitations

    std::string LastLoginString() const;
};

}  // namespace Norwend::Models
