#include "ItemSynthesisWindowBase.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::TextOf;

COMPONENT(ItemSynthesisWindowBase);

void ItemSynthesisWindowBase::OpenInventory(InventoryTabType tab, const Callback<UIInventoryWindowBase&>& onOpen) {
    synthesisModel().CurrentItemSynthesisWindow = ThisWindowIndex;
    using Category = UIInventoryWindowBase::InventoryWindowCategory;
    const bool isPart = tab == InventoryTabType::NorwendParts;  // tiles have all that can be done with one
    UIInventoryWindowBase::ShowInventory(isPart ? Category::Norwend : Category::Others, tab,
                                         {.onInventoryOpen = onOpen, .needsTiles = isPart});
    WindowBase::Close();
}

std::string ItemSynthesisWindowBase::WhatIsMissing(int need, int owned, std::uint64_t price) {
    const auto& inventory = ItemInventoryModel::Get();
    if (owned < need)
        return FormatText(TextOf("DIC_ITEM_MERGE_ONCE_MORE_MATERIALS"), need, owned);
    if (!inventory.HasEnoughGold(price))
        return FormatText(TextOf("DIC_ITEM_MERGE_ONCE_MORE_GOLD"), price, inventory.GetGoldCount());
    return {};
}
