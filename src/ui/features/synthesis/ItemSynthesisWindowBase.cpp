#include "ItemSynthesisWindowBase.h"

#include "engine/ComponentType.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"

COMPONENT(ItemSynthesisWindowBase);

void ItemSynthesisWindowBase::OpenInventory(InventoryTabType tab, const Callback<UIInventoryWindowBase&>& onOpen) {
    synthesisModel().CurrentItemSynthesisWindow = ThisWindowIndex;
    UIInventoryWindowBase::ShowInventory(UIInventoryWindowBase::InventoryWindowCategory::Others, tab,
                                         {.onInventoryOpen = onOpen});
    WindowBase::Close();
}
