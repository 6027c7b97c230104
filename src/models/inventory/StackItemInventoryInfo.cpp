/*
 * Fills stack entries from codes and counts, and compares a cost with what the player holds. The
 * held amount is a snapshot: later changes of the inventory show after UpdateInventoryInfo has run
 * again.
 */
#include "StackItemInventoryInfo.h"

#include "masterdata/ItemCountData.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/ItemCounts.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

StackItemInventoryInfo::StackItemInventoryInfo(const NorwendData::StackItem& row) {
    Set(row.id, 0);
}
void StackItemInventoryInfo::Set(std::uint64_t itemCode, std::uint32_t count) {
    ItemCode = itemCode;
    Count = count;
    Data = Zoz::StackedItemTableHelper::GetStackItem(itemCode, true);
}

RequirementItemModel::RequirementItemModel(const NorwendData::INorwendItemData& itemData, std::uint32_t requireCount)
    : ItemData(itemData), RequireCount(requireCount) {
    UpdateInventoryInfo();
}
RequirementItemModel::RequirementItemModel(const NorwendData::ItemCountData& cost)
    : RequirementItemModel(Zoz::ItemCountDataExtensions::GetItemData(cost), cost.count) {}

// Money that was paid for has a code of its own, and counts with the other.
void RequirementItemModel::UpdateInventoryInfo() {
    if (!ItemData)
        return;
    const auto held = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(ItemData.Code));
    // Holding none leaves the pointer null, which PossessionCount reads as 0. With 3 held and 5
    // required IsAchived is false; a requirement of 0 is met even then.
    inventoryInfo_ = held ? Shared<StackItemInventoryInfo>::Make(ItemData.Code, held) : nullptr;
}

}  // namespace Norwend::Models
