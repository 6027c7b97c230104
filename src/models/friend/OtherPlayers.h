#pragma once
#include <string>

#include "engine/DateTime.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

namespace NorwendData {
struct CharacterData;
}

// What the records of other players, of friends, guild members and the like, have in common.

namespace Norwend::Models {

// The server's times, as the device's own calendar shows them.
DateTime ToLocalDate(std::uint64_t seconds);
inline DateTime MillisecondsToLocalDate(std::uint64_t milliseconds) {
    return ToLocalDate(milliseconds / 1000);
}

// The character that a player shows as their face; null for none.
Ptr<const NorwendData::CharacterData> FindLeaderCharacter(
    const Network::mission_protocol::leader_character_struct& leader);

// What lists tell of a player's last login, seen from `now`; both dates are local.
std::string LastLoginText(bool isLogin, bool isAutoPiloting, DateTime lastLogin, DateTime now);

}  // namespace Norwend::Models
