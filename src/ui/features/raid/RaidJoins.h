#pragma once
#include <algorithm>
#include <cstdint>
#include <string>

// How many raids of a kind a player may join in a day.
struct RaidJoins {
    std::uint32_t limit = 0, used = 0;
    const char* titleKey = "";
    std::uint32_t Left() const { return limit - std::min(limit, used); }

    static RaidJoins Of(std::uint32_t counterType);           // enum_raid_join_counter_type
    static std::string Summary(bool hasDoom, bool hasEvent);  // of all kinds that there are now
};
