#pragma once
#include <algorithm>

#include "Clock.h"
#include "protocol/norwend_mana_struct.h"

// What a wagon has of mana, which comes back by the minute.
namespace LocalWorld {

using Mana = Norwend::Network::mission_protocol::norwend_mana_struct;

inline constexpr std::int64_t kMillisecondsOfAMana = 60'000;
inline constexpr std::uint32_t kManaForAWay = 10;  // from one signpost to another

inline void SetMana(Mana& mana, std::uint32_t count) {
    const std::int64_t missing = mana.maxmana - std::min(count, mana.maxmana);
    mana.mana = count;
    mana.based_at = Now();
    mana.recovery_time = mana.based_at + static_cast<std::uint64_t>(missing * kMillisecondsOfAMana);
}
// False, and nothing changes, when there isn't enough.
inline bool ChangeMana(Mana& mana, std::int64_t difference) {
    const std::int64_t wait = static_cast<std::int64_t>(mana.recovery_time - Now());
    const std::int64_t missing = (std::max<std::int64_t>(wait, 0) + kMillisecondsOfAMana - 1) / kMillisecondsOfAMana;
    const std::int64_t recovered = mana.maxmana - missing;
    const std::int64_t count = std::max<std::int64_t>(mana.mana, recovered) + difference;
    if (count >= 0)
        SetMana(mana, static_cast<std::uint32_t>(count));
    return count >= 0;
}

}  // namespace LocalWorld
