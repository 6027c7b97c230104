#pragma once
#include "masterdata/Rows.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

// Something held in numbers: a material, a currency, a ticket.
class StackItemInventoryInfo : public ItemInventoryInfo {
public:
    explicit StackItemInventoryInfo(const Network::mission_protocol::stack_item_struct& item) { Set(item); }
    StackItemInventoryInfo(std::uint64_t itemCode, std::uint32_t count) { Set(itemCode, count); }
    explicit StackItemInventoryInfo(const NorwendData::StackItem& row);
    void Set(const Network::mission_protocol::stack_item_struct& item) { Set(item.itemcode, item.count); }
    void Set(std::uint64_t itemCode, std::uint32_t count);
    std::int32_t ItemCodeToken() const override { return Zoz::DataUtility::ToCodeToken(ItemCode); }

    std::uint32_t Count = 0;
    Ptr<const NorwendData::StackItem> Data;  // a placeholder names the code that no table knows

    Network::mission_protocol::stack_item_struct ReturnStruct() const { return {ItemCode, Count}; }
};

// How many of an item something takes, and how many the player has.
class RequirementItemModel {
public:
    RequirementItemModel(const NorwendData::INorwendItemData& itemData, std::uint32_t requireCount);
    explicit RequirementItemModel(const NorwendData::ItemCountData& cost);

    NorwendData::INorwendItemData ItemData;
    std::uint32_t RequireCount = 0;

    void UpdateInventoryInfo();
    std::uint32_t PossessionCount() const { return inventoryInfo_ ? inventoryInfo_->Count : 0; }
    bool IsAchived() const { return PossessionCount() >= RequireCount; }

private:
    Shared<StackItemInventoryInfo> inventoryInfo_;  // null while none is held
};

}  // namespace Norwend::Models
