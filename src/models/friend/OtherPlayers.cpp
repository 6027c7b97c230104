/*
 * Holds the conversions that records of other players share: server time to local date, leader to
 * character data, and last login to text. They keep no state, so callers pass in everything, the
 * current time included.
 */
#include "OtherPlayers.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/leader_character_struct.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

DateTime ToLocalDate(std::uint64_t seconds) {
    // The cap is applied before the cast, since a huge unsigned value would turn negative as a
    // signed one.
    constexpr std::uint64_t latest = 250'000'000'000;  // in the year 9892; what lies behind is no time
    return WallClock::ToLocal(DateTime::FromUnix(static_cast<std::int64_t>(std::min(seconds, latest))));
}

Ptr<const NorwendData::CharacterData> FindLeaderCharacter(
    const Network::mission_protocol::leader_character_struct& leader) {
    return leader.code ? Zoz::CharacterTableHelper::GetCharacterData(leader.code,
                                                                     static_cast<NorwendData::GENDER>(leader.gender))
                       : nullptr;
}

std::string LastLoginText(bool isLogin, bool isAutoPiloting, DateTime lastLogin, DateTime now) {
    if (isLogin)
        return StringTableHelper::Get(isAutoPiloting ? "DIC_FIELD_AUTOPILOT_INDICATOR_MESSAGE"
                                                     : "DIC_GUILD_MEMBER_LOGIN_NOW");
    // Whole days are counted, not dates: a login at 22:15 seen at 08:00 next morning is 9 hours 45
    // minutes ago, so 0 days, and the text is "22:15". After 47 hours it is 1 day.
    if (const std::int64_t days = (now.ticks - lastLogin.ticks) / DateTime::kTicksPerDay)
        return FormatText(StringTableHelper::Get("DIC_PLAYER_DETAIL_LAST_LOGIN_DAY"), days);
    return FormatText("{0:HH:mm}", lastLogin);
}

}  // namespace Norwend::Models
