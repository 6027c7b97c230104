#pragma once
#include <algorithm>

#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"

// Whom a list proposes to give away: the weakest of those who may go, however the player has sorted it. Null: nobody.
template <class Test>
Shared<Norwend::Models::CharacterInventoryInfo> WhoLeaves(
    const Norwend::Models::ItemInventoryModel::List<Norwend::Models::CharacterInventoryInfo>& list,
    const Test& mayLeave) {
    using namespace Norwend::Models;
    const auto weakestFirst = CharacterSorting::GetSortedCharacters(list, InventorySortKey::Default, nullptr, true,
                                                                    InventorySortType::MonsterDischarge);
    const auto found = std::ranges::find_if(weakestFirst, [&](const auto& character) { return mayLeave(*character); });
    return found == weakestFirst.end() ? nullptr : *found;
}
