#pragma once
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

class BattleFormation;

// The order of every list of characters.
struct CharacterSorting {
    using List = ItemInventoryModel::List<CharacterInventoryInfo>;

    // Those of the list that pass the filter, in the order of the key; a tutorial clears parts of the filter. `isSelf`:
    // the player's own characters. The battle is that of RegulationBattle.
    static List GetSortedCharacters(const List& list, InventorySortKey sortKey,
                                    Ptr<InventoryFilterModel::CharacterFilter> filter, bool isSelf,
                                    InventorySortType sortType = {}, std::uint32_t battleCode = 0);
    // Of all that the player owns.
    static List SortedCharacterInventoryInfoDic(InventorySortKey sortKey, bool isFilter,
                                                InventorySortType sortType = {}, std::uint32_t battleCode = 0);
    static bool IsDescending(InventorySortKey sortKey);
    static Shared<const BattleFormation> GetBattleFormation();  // of the moment
};

}  // namespace Norwend::Models
