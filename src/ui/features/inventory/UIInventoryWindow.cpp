/*
 * Fills the rows of the plain inventory list and wires their buttons. The base window hands each
 * row to RefreshCell, which sets what its buttons do before it initializes it. Accessory windows
 * opened from a row refresh the list when they close. Selling several things goes through a switch
 * to the tile window.
 */
#include "UIInventoryWindow.h"

#include "UIAdvancedInventoryWindow.h"
#include "UIInventoryItemCell.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/accessory/UIAccessoryCompositionWindow.h"
#include "ui/features/accessory/UIAccessoryEnhanceWindow.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIInventoryWindow);

UIInventoryCellBase& UIInventoryWindow::CellTemplate() {
    return InventoryCell.Original();
}
void UIInventoryWindow::RefreshCell(UIInventoryCellBase& base, const ItemInfo& item) {
    // Throws if the row isn't of this type, so CellTemplate must go on giving a
    // UIInventoryItemCell.
    auto& cell = dynamic_cast<UIInventoryItemCell&>(base);
    auto parameter = UIInventoryCellBase::ParameterOf(item);
    // A wish can disable a row but can't enable one that its own parameter disables.
    parameter.Disabled |= Wishes.Disables(*item);
    // Cleared first, since the row may have shown something usable before.
    cell.OnUseAction = {};
    if (parameter.IsNorwendItem || std::dynamic_pointer_cast<StackItemInventoryInfo>(item))
        cell.OnUseAction = {this, [this](const ItemInfo& used) { OnItemUse(used); }};
    const Callback<WindowBase&> refresh{this, &UIInventoryWindow::RefreshWhenClosed};
    using Accessory = UIInventoryItemCell::Accessory;
    cell.OnClickdAccessoryMergeItem = {
        this, [refresh](const Accessory& accessory) { UIAccessoryCompositionWindow::Create(accessory, refresh); }};
    cell.OnClickdEnhanceItem = {
        this, [refresh](const Accessory& accessory) { UIAccessoryEnhanceWindow::Create(accessory, refresh); }};
    cell.Initialize(item, parameter);
}
void UIInventoryWindow::RefreshWhenClosed(WindowBase& window) {
    // The list is filled again with its scroll position kept.
    window.ActionOnClosed = {this, [this](WindowBase&) { UpdateCurrentTabDisplay(false); }};
}

void UIInventoryWindow::OnClickClose() {
    // True means that the way back has been taken care of already.
    if (LeadsBackToSynthesis())
        return;
    Leave();
}

// Several things are sold in the other window, which leads back here.
void UIInventoryWindow::OnClickSellManyWindow() {
    if (CurrentTabType() == InventoryTabType::Accessory)
        return CommonDialogManager::Open_Ok(TextOf("PACKAGESELL_NO_SUPPORT_TYPE_ACCESSORY"));
    // Added before the switch, because the event is raised in the course of it.
    OnChangedInventoryMode.Add(this, &UIInventoryWindow::OnChangeInventoryModeEvent);
    SwitchDisplayMode();
}
void UIInventoryWindow::OnChangeInventoryModeEvent(UIInventoryWindowBase& window) {
    // Taken off at once, so that a later ordinary switch doesn't open the selling window.
    OnChangedInventoryMode.Remove(this, &UIInventoryWindow::OnChangeInventoryModeEvent);
    if (auto* advanced = dynamic_cast<UIAdvancedInventoryWindow*>(&window))
        advanced->OpenSellManyWindow(true);
}
