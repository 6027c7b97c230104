#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"

namespace Norwend::Models {

struct AccessorySortModel {
    // `Rarity` and `Level` begin with the highest, what ends in Desc with the lowest.
    enum class Key { Default, DefaultDesc, Rarity, RarityDesc, Level, LevelDesc, None };
    using Accessories = std::vector<Shared<AccessoryInventoryInfo>>;

    static Accessories Sort(const Accessories& target, Key sortKey);  // `None` is no order: an error
    static bool IsDescending(Key key);
    static Accessories FilterSort(const Accessories& target);  // with the player's filter, by abilities
};

}  // namespace Norwend::Models
