#pragma once
#include <cstdint>

#include "models/OrderedMap.h"
#include "protocol/raid_history_struct.h"

// What a raid has brought its player: codes of rewards, 0 for none.
struct RaidRewards {
    explicit RaidRewards(const Norwend::Network::mission_protocol::raid_history_struct& raid);
    std::uint64_t result = 0, score = 0, rank = 0, guild = 0;

    using Counts = OrderedMap<std::uint64_t, std::uint32_t>;  // by item code
    void AddTo(Counts& counts) const;                         // all that is in them
    static void Show(std::uint64_t rewardCode, const char* titleKey, const std::string& description = "");
};
