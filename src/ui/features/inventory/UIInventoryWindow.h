#pragma once
#include "UIInventoryWindowBase.h"

class UIInventoryItemCell;

// The player's things as a list, each with buttons for what can be done with it.
class UIInventoryWindow : public UIInventoryWindowBase {
    UIInventoryCellBase& CellTemplate() override;
    void RefreshCell(UIInventoryCellBase& cell, const ItemInfo& item) override;
    void OnClickClose();
    void OnClickSellManyWindow();
    void OnChangeInventoryModeEvent(UIInventoryWindowBase& window);
    void RefreshWhenClosed(WindowBase& window);

    Template<UIInventoryItemCell> InventoryCell{"InventoryCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIInventoryWindow::OnClickClose};
    Handler onClickSellManyWindow_{"OnClickSellManyWindow", this, &UIInventoryWindow::OnClickSellManyWindow, Absent};
};
