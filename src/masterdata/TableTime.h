#pragma once
#include "core/GameTime.h"
#include "engine/WallClock.h"

namespace Norwend::Zoz {

// The dates of tables are Japan's, wherever the player is. This is how they would tell a date in UTC.
inline DateTime ToTableTime(DateTime utc) {
    return utc.AddSeconds(GameTime::DeltaHoursJST * 3600.0);
}
inline DateTime TableTimeNow() {
    return ToTableTime(GameTime::DateTimeNowUtc());
}

// One of their dates on the player's own clock. None stays none.
inline DateTime ToLocalTime(DateTime table) {
    return table.ticks ? WallClock::ToLocal(UnixTime::ConvertJapanTime(table)) : table;
}

// What is always on ends in some far year, which tells players nothing.
inline bool IsEndless(DateTime end) {
    constexpr int kFar = 20;
    return end.Year() > TableTimeNow().Year() + kFar;
}

}  // namespace Norwend::Zoz
