#pragma once
#include <chrono>
#include <cstdint>

#include "engine/WallClock.h"

namespace LocalWorld {

// The clocks of this world go with those of the device (engine/WallClock.h), and so a test that hurries through the
// game's time hurries this world, too. This one has the date.
struct Clock {
    using duration = std::chrono::milliseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::sys_time<duration>;
    static constexpr bool is_steady = false;

    static time_point now() { return time_point(duration(WallClock::UtcNow().ToUnixMilliseconds())); }
};
// For whatever lasts a while: it goes on evenly when somebody sets the device's date.
struct SteadyClock {
    using duration = std::chrono::milliseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<SteadyClock>;
    static constexpr bool is_steady = true;

    static time_point now() {
        return time_point(
            std::chrono::duration_cast<duration>(std::chrono::duration<double>(WallClock::SecondsSinceStart())));
    }
};

// Since 1970, as clients are told: most moments in milliseconds, some in seconds.
inline std::uint64_t Now() {
    return static_cast<std::uint64_t>(Clock::now().time_since_epoch().count());
}
inline std::uint64_t NowInSeconds() {
    return Now() / 1000;
}

}  // namespace LocalWorld
