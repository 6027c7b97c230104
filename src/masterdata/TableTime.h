#pragma once
#include "core/GameTime.h"

namespace Norwend::Zoz {

// The dates of tables are Japan's, wherever the player is: this is now, as they would tell it.
inline DateTime TableTimeNow() {
    return GameTime::DateTimeNowUtc().AddSeconds(GameTime::DeltaHoursJST * 3600.0);
}

}  // namespace Norwend::Zoz
