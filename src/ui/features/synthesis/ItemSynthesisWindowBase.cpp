#include "ItemSynthesisWindowBase.h"

#include "engine/ComponentType.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"

COMPONENT(ItemSynthesisWindowBase);

void ItemSynthesisWindowBase::OpenInventory(InventoryTabType tab, const Callback<UIInventoryWindowBase&>& onOpen) {
    synthesisModel().CurrentItemSynthesisWindow = ThisWindowIndex;
    using Category = UIInventoryWindowBase::InventoryWindowCategory;
    const bool isPart = tab == InventoryTabType::NorwendParts;  // tiles have all that can be done with one
    UIInventoryWindowBase::ShowInventory(isPart ? Category::Norwend : Category::Others, tab,
                                         {.onInventoryOpen = onOpen, .needsTiles = isPart});
    WindowBase::Close();
}
