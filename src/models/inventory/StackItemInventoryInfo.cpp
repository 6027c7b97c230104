#include "StackItemInventoryInfo.h"

#include "masterdata/lookups/ItemCounts.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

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

void RequirementItemModel::UpdateInventoryInfo() {
    if (!ItemData)
        return;
    const auto* held = ItemInventoryModel::Get().StackItemInventoryInfoDic.Find(ItemData.Code);
    inventoryInfo_ = held ? *held : nullptr;
}

}  // namespace Norwend::Models
