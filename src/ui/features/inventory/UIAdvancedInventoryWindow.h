#pragma once
#include "UIInventoryWindowBase.h"

class UIAdvancedInventoryItemCell;
class UIItemDetailPanel;

// The player's things as tiles, beside the details of the one that is chosen. Several can be chosen to be sold.
class UIAdvancedInventoryWindow : public UIInventoryWindowBase {
public:
    void Setup(InventoryWindowCategory category, bool isFromNorwendExteriorEdit, bool resetAllTab) override;
    void Open() override;
    void Close() override;
    static void OpenDismantling();  // only equipment that can be taken apart

    // ---- Selling several things (UISellManyWindow.cpp)
    void OpenSellManyWindow(bool changeWindowOnClose);  // closes it when it is open
    bool IsSelectManyMode() const { return isSelectManyMode_; }
    void ManuallyDeselectAll();
    bool IsSellManyProcess = false;  // sales are on their way, and the list waits for the last one

    const ItemInfo& ActiveItem() const { return activeItemInfo_; }

private:
    UIInventoryCellBase& CellTemplate() override;
    void RefreshCell(UIInventoryCellBase& cell, const ItemInfo& item) override;
    void OnListed(const Items& items) override;
    void SelectFirst(const Search& isMeant) override;
    bool CanUpdateInventoryInfo() const override { return !(isSelectManyMode_ && IsSellManyProcess); }
    int ColumnsFor(float width) override;
    void OnClickSwitchDisplayMode() override;

    void OnClickCell(const ItemInfo& item, std::uint64_t code);
    void Choose(const ItemInfo& item);
    void ShowDetail(const ItemInfo& item);
    ItemInfo Remembered(const Items& items) const;
    void OnClickClose();

    void OnClickOpenSellManyWindow() { OpenSellManyWindow(false); }
    void UpdateSellManyWindowElement(bool isOpen);
    void Pick(std::uint64_t code);
    void RefreshCellsManualSelectStatus();
    void RefreshManuallySelectCell(UIAdvancedInventoryItemCell& cell);

    Template<UIAdvancedInventoryItemCell> InventoryCell{"InventoryCell"};
    Bound<SceneObject> detailsView{"detailsView"};
    BoundList<UIItemDetailPanel> details{"details", 0};  // one for each kind of thing
    Bound<Label> sellManyButtonLabel{"sellManyButtonLabel", Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIAdvancedInventoryWindow::OnClickClose};
    Handler onClickOpenSellManyWindow_{"OnClickSellManyWindow", this,
                                       &UIAdvancedInventoryWindow::OnClickOpenSellManyWindow, Absent};

    ItemInfo activeItemInfo_;
    std::map<InventoryTabType, std::size_t> positions_;  // of what was chosen last
    std::map<InventoryTabType, ItemInfo> chosen_;
    bool isSelectManyMode_ = false;
    std::vector<std::uint64_t> selectingItemCodeList_;  // in their order
};
