#include "ItemSynthesisWindowBase.h"

#include "engine/ComponentType.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"

COMPONENT(ItemSynthesisWindowBase);

void ItemSynthesisWindowBase::OpenInventory(InventoryTabType tab, const Callback<UIInventoryWindowBase&>& onOpen) {
    synthesisModel().CurrentItemSynthesisWindow = ThisWindowIndex;
    using Category = UIInventoryWindowBase::InventoryWindowCategory;
    const auto category = tab == InventoryTabType::NorwendParts ? Category::Norwend : Category::Others;
    UIInventoryWindowBase::ShowInventory(category, tab, {.onInventoryOpen = onOpen});
    WindowBase::Close();
}
