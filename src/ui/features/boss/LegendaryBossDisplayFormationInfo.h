#pragma once
#include "models/party/FieldPartyInfo.h"
#include "protocol/legendaryboss_team_member_struct.h"

// A member of the party that gets ready for a boss, and whom he brings.
struct LegendaryBossDisplayFormationInfo {
    explicit LegendaryBossDisplayFormationInfo(
        const Norwend::Network::mission_protocol::legendaryboss_team_member_struct& record);

    std::uint32_t Status = 0;  // enum_legendaryboss_team_member_status
    bool IsSelf = false, IsPartyLeader = false;
    Norwend::Models::FieldPartyMemberInfo Member;  // with the team that he has chosen

    bool IsReady() const;
    bool MayFight() const;  // he is ready, or could be
};
