#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// What one character has learned.
struct AutoSearchResultCharcterExpInfo {
    std::uint32_t serial = 0;
    std::uint64_t OldExp = 0, NewExp = 0;
    Shared<CharacterInventoryInfo> InventoryInfo() const;  // null when it is no longer owned
};

// What the characters have brought back from searching while the player was away.
class AutoSearchResultModel : public Tracked {
public:
    explicit AutoSearchResultModel(const Network::mission_protocol::autosearch_result_struct& result);

    std::uint64_t checkSecond, EarnedExperience, EarnedGold;
    std::vector<StackItemInventoryInfo> EarnedStackedItems;  // one of each kind, in the order of warehouses
    std::vector<Shared<CharacterInventoryInfo>> EarnedMonsters;
    std::vector<AutoSearchResultCharcterExpInfo> ExpResults;

    bool IsEmpty() const;
};

}  // namespace Norwend::Models
