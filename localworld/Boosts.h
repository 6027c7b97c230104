#pragma once
#include <algorithm>
#include <vector>

#include "localworld/Clock.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/StackBoostItem.h"
#include "protocol/boost_struct.h"

namespace LocalWorld {

using Boosts = std::vector<Norwend::Network::mission_protocol::boost_struct>;

// What this thing does for its player, in place of anything else of its kind. It would end now, unless it runs already:
// whoever asks for it makes it last.
inline Boosts::value_type& BoostOf(Boosts& boosts, std::uint64_t itemCode) {
    auto boost = std::find_if(boosts.begin(), boosts.end(),
                              [=](const auto& running) { return running.from_item_code == itemCode; });
    if (boost == boosts.end()) {
        const auto row = WorldTables().StackedBoostItemTable.Find(itemCode);
        const std::uint32_t type = row ? static_cast<std::uint32_t>(row->boostType) : 0;
        std::erase_if(boosts, [=](const auto& running) { return running.type == type; });
        boost = boosts.insert(boosts.end(),
                              {.type = type, .value = row ? row->effectValue : 0, .from_item_code = itemCode});
    }
    boost->expired_at = std::max(boost->expired_at, Now());
    return *boost;
}

}  // namespace LocalWorld
