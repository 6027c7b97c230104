#pragma once
#include "engine/WallClock.h"

// The dates of tables are Japan's, wherever the player is.

namespace Norwend::Zoz {

inline constexpr std::int64_t kJapansHours = 9;  // in front of UTC

inline DateTime ToTableTime(DateTime utc) {
    return utc.AddSeconds(kJapansHours * 3600.0);
}
inline DateTime FromTableTime(DateTime japan) {  // to the second
    return {japan.ticks - japan.ticks % DateTime::kTicksPerSecond - kJapansHours * 3600 * DateTime::kTicksPerSecond};
}
DateTime TableTimeNow();  // by the game server's clock: core/GameTime.cpp

// One of their dates on the player's own clock. None stays none.
inline DateTime ToLocalTime(DateTime table) {
    return table.ticks ? WallClock::ToLocal(FromTableTime(table)) : table;
}

// What is always on ends in some far year, which tells players nothing.
inline bool IsEndless(DateTime end) {
    constexpr int kFar = 20;
    return end.Year() > TableTimeNow().Year() + kFar;
}

}  // namespace Norwend::Zoz
