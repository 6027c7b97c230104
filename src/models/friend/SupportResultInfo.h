#pragma once
#include "engine/DateTime.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// Another player has helped: who, with what, and how much time it saved.
struct SupportResultInfo {
    explicit SupportResultInfo(const Network::mission_protocol::support_history_struct& record);

    std::uint32_t AccountId;
    Ptr<const NorwendData::CharacterData> LeaderCharacterData;  // null when no table knows it
    std::uint32_t Level;
    std::string Name;
    std::uint32_t HelpTime;     // seconds
    std::uint32_t SupportType;  // enum_support_type
    std::uint32_t GroupType;    // 1: a friend, 2: a member of the guild
    DateTime helpDate;          // local

    std::string SupportHistoryTimeString() const;
};

}  // namespace Norwend::Models
