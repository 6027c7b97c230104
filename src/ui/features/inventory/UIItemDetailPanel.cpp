/*
 * Fills the parts that the detail panels share and handles their sell, merge and build buttons.
 * Initialize keeps the item, and the click handlers later act on that kept item, so it has to run
 * before a button is touched. Derived panels extend Initialize and use ShowButton for their own
 * buttons.
 */
#include "UIItemDetailPanel.h"

#include <algorithm>

#include "InventoryActions.h"
#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ItemInventoryModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIItemDetailPanel);

void UIItemDetailPanel::Initialize(const ItemInfo& item) {
    // Kept even if there is no data to show; in that case the icon and the texts stay as they
    // were.
    itemInfo_ = item;
    const auto parameter = UIInventoryCellBase::ParameterOf(item);
    if (!parameter.Data)
        return;
    UIInventoryCellBase::ShowIcon(*itemIcon, parameter);
    itemNameLabel->text = UIInventoryCellBase::NameOf(parameter.Data);
    itemDescription->text = UITextAnalysis::Analysis(parameter.Data.Description.Str());
    const int owned = ItemInventoryModel::Get().GetPossessionCount(item->ItemCode);  // each may be an entry of its own
    // The larger number wins: no count and 3 owned gives 3, a count of 5 and none owned gives 5.
    itemCount->text = AmountText(std::max(static_cast<int>(parameter.Count.value_or(1)), owned));
}

void UIItemDetailPanel::ShowButton(Button& button, bool isShown, bool isPossible) {
    UIUtility::SetActive(button, isShown);
    // A hidden button keeps its last colour state.
    if (isShown)
        WidgetExtensions::SetColorState(button, isPossible ? Button::State::Normal : Button::State::Disabled, true);
}

void UIItemDetailPanel::OnClickSellItem() {
    InventoryActions::OpenInfo(itemInfo_, false);
}
void UIItemDetailPanel::OnClickMergeItem() {
    InventoryActions::Merge(itemInfo_);
}
void UIItemDetailPanel::OnClickBuildItem() {
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    if (!inventory)
        return;
    // The callback holds its own share of the item, so it doesn't depend on what this panel shows
    // later. The interior or exterior is opened before the item is handed over; for other tokens
    // neither is.
    WindowManager::ShowGameMenu([item = itemInfo_, inventory](UIGameMenu& menu) {
        if (item->ItemCodeToken() == Token::norwend_facilities)
            menu.OpenInterior();
        else if (item->ItemCodeToken() == Token::norwend_parts)
            menu.OpenExterior();
        menu.OpenWithItemInventory(item, inventory.Get(), {});
    });
}
