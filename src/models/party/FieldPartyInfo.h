#pragma once
#include <optional>

#include "models/guild/GuildInfo.h"
#include "protocol/explorer_rank_struct.h"
#include "protocol/field_party_character_struct.h"

namespace Norwend::Zoz {
class FieldObjectData;
}

namespace Norwend::Models {

class FriendInfo;
class GuildMemberInfo;

// What a party is for, and what it is like: sets of sixteen kinds each, whose names are in the table of texts.
struct FieldPartyPurposeType {
    enum Value : std::uint32_t {
        NONE = 0,
        TYPE_1 = 1,
        TYPE_2 = 2,
        TYPE_3 = 4,
        TYPE_4 = 8,
        TYPE_5 = 16,
        TYPE_6 = 32,
        TYPE_7 = 64,
        TYPE_8 = 128,
        TYPE_9 = 256,
        TYPE_10 = 512,
        TYPE_11 = 1024,
        TYPE_12 = 2048,
        TYPE_13 = 4096,
        TYPE_14 = 8192,
        TYPE_15 = 16384,
        TYPE_16 = 32768,
        ALL = 65535
    };
};
using FieldPartyMoodType = FieldPartyPurposeType;

// Where a party looks for members.
struct RecruitChatTabType {
    enum Value : std::uint32_t { Default = 1, Guild = 2, NoThrow = 4 };
};

// A place in a party, or somebody who may be invited into one.
class FieldPartyMemberInfo {
public:
    FieldPartyMemberInfo() = default;
    explicit FieldPartyMemberInfo(const Network::mission_protocol::field_party_member_struct& member);
    explicit FieldPartyMemberInfo(const Zoz::FieldObjectData& player);
    FieldPartyMemberInfo(const GuildMemberInfo& member, const std::string& guildName, std::uint64_t flagId);
    explicit FieldPartyMemberInfo(const FriendInfo& player);

    std::uint32_t AccountId = 0;  // 0: an empty place
    std::string Name;
    std::uint32_t Level = 0;
    std::uint64_t CharacterCode = 0;
    std::uint32_t GenderCode = 0;
    std::uint32_t JoinAreaCode = 0, JoinBlockId = 0;
    std::uint32_t NearestWarpPointCode = 0;
    std::uint32_t JoinedServerInstanceId = 0;
    std::optional<GuildDisplayInfo> guildInfo;
    std::vector<Network::mission_protocol::field_party_character_struct> PartyCharacters;
    std::uint64_t FormationCode = 0;
    std::uint32_t BattlePower = 0;
    Network::mission_protocol::explorer_rank_struct ExplorerRank;
    std::uint32_t LeaderSkillCode = 0;

    std::string GuildName() const;
    Ptr<const NorwendData::CharacterData> GetMemberAsCharacter() const;
    std::string GetAreaName() const;
    std::string GetBlockName() const;

private:
    void SetCharacter(Ptr<const NorwendData::CharacterData> character);
};

// Players of the field who travel together.
class FieldPartyInfo {
public:
    enum OptionSettings : std::uint32_t {
        NOTH = 1,
        PUBLICPARTY = 2,
        QUICKPARTY = 4,
        PENETRABLEPARTY = 8,
        SHOWINCHAT = 16,
        INVIETONLY = 32,
        RECRUIT_DEFAULT_CHAT = 64,
        RECRUIT_GUILD_CHAT = 128,
        ALL = 255
    };

    FieldPartyInfo() = default;
    explicit FieldPartyInfo(const Network::mission_protocol::field_party_struct& party);

    std::uint32_t PartyId = 0;
    std::uint32_t LeaderId = 0;
    std::string PartyName;
    std::uint32_t OptionFlag = 0;  // a set of OptionSettings
    bool IsEnigmaAreaParty = false;
    std::uint32_t MaxMemberCount = 0;
    std::uint32_t PartyPurposeType = 0, PartyMoodType = 0;
    DateTime CreatedTime;  // local
    std::string CreatedTimeStr;
    std::vector<FieldPartyMemberInfo> PartyMemberList;  // every place, also the empty ones

    Ptr<const FieldPartyMemberInfo> GetMember(std::uint32_t accountId) const;  // null for who isn't in it
    Ptr<const FieldPartyMemberInfo> GetLeaderInfo() const { return GetMember(LeaderId); }
    std::uint32_t GetPartyMemberCount() const;
    bool IsPartyFull() const { return GetPartyMemberCount() >= MaxMemberCount; }

    bool IsPublicParty() const { return OptionFlag & PUBLICPARTY; }
    bool IsInviteOnlyParty() const { return OptionFlag & INVIETONLY; }
    bool ShouldThrowDefaultChat() const { return OptionFlag & RECRUIT_DEFAULT_CHAT; }
    bool ShouldThrowGuildChat() const { return OptionFlag & RECRUIT_GUILD_CHAT; }
    std::uint32_t GetRecruitChatTabType() const { return OptionFlag >> 6 & 3; }  // a set of RecruitChatTabType

    void SetUpOption(const std::string& name, std::uint32_t options) {
        PartyName = name;
        OptionFlag = options;
    }
    void SetAsPublicParty(bool isPublic) { SetOption(OptionFlag, PUBLICPARTY, isPublic); }
    void SetAsPenetrableParty(bool isPenetrable) { SetOption(OptionFlag, PENETRABLEPARTY, isPenetrable); }
    void SetAsInviteOnlyParty(bool isInviteOnly) { SetOption(OptionFlag, INVIETONLY, isInviteOnly); }
    void SetAsRecruitChatTab(std::uint32_t chatTabType) { SetRecruitChatTab(OptionFlag, chatTabType); }
    void SetLeaderId(std::uint32_t id) { LeaderId = id; }

    // The same on the flags of a party that is still to be founded.
    static void SetOption(std::uint32_t& flags, OptionSettings option, bool on) {
        flags = on ? flags | option : flags & ~option;
    }
    static void SetRecruitChatTab(std::uint32_t& flags, std::uint32_t chatTabType);
};

}  // namespace Norwend::Models
