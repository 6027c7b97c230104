#pragma once
#include <chrono>
#include <cstdint>

namespace LocalWorld {

// Since 1970, as clients are told: most moments in milliseconds, some in seconds.
inline std::uint64_t Now() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return static_cast<std::uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}
inline std::uint64_t NowInSeconds() {
    return Now() / 1000;
}

}  // namespace LocalWorld
