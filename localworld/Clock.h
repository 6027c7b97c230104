#pragma once
#include <chrono>
#include <cstdint>

#include "engine/WallClock.h"

namespace LocalWorld {

// The one clock of this world. It goes with the device's (engine/WallClock.h), and so a test that hurries through the
// game's time hurries this world, too.
struct Clock {
    using duration = std::chrono::milliseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::sys_time<duration>;
    static constexpr bool is_steady = false;

    static time_point now() { return time_point(duration(WallClock::UtcNow().ToUnixMilliseconds())); }
};

// Since 1970, as clients are told: most moments in milliseconds, some in seconds.
inline std::uint64_t Now() {
    return static_cast<std::uint64_t>(Clock::now().time_since_epoch().count());
}
inline std::uint64_t NowInSeconds() {
    return Now() / 1000;
}

}  // namespace LocalWorld
