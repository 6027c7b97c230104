#pragma once
#include "core/GameTime.h"
#include "engine/WallClock.h"

namespace Norwend::Zoz {

// The dates of tables are Japan's, wherever the player is: this is now, as they would tell it.
inline DateTime TableTimeNow() {
    return GameTime::DateTimeNowUtc().AddSeconds(GameTime::DeltaHoursJST * 3600.0);
}

// One of their dates on the player's own clock. None stays none.
inline DateTime ToLocalTime(DateTime table) {
    return table.ticks ? WallClock::ToLocal(UnixTime::ConvertJapanTime(table)) : table;
}

}  // namespace Norwend::Zoz
