#pragma once
#include "core/GameTime.h"

namespace Norwend {

// A stretch of the server's time, in its milliseconds: how far it is, and what is left of it.
struct ServerPeriod {
    std::uint64_t StartedAt = 0, ExpiredAt = 0;

    double SecondsLeft(GameTime now = GameTime::Now()) const {  // negative: for so long it has been over
        return static_cast<double>(GameTime(ExpiredAt) - now) / 1000;
    }
    bool IsOver(GameTime now = GameTime::Now()) const { return GameTime(ExpiredAt) < now; }
    float Progress(GameTime now = GameTime::Now()) const {  // 0 to 1
        if (now >= GameTime(ExpiredAt))
            return 1;
        if (now <= GameTime(StartedAt))
            return 0;
        return static_cast<float>(now - GameTime(StartedAt)) / static_cast<float>(ExpiredAt - StartedAt);
    }
};

}  // namespace Norwend
