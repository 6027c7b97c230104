/*
 * Lets the player gather things from the inventory, choose an amount for each and sell them in a
 * row. Pick keeps the ordered list of codes in the inventory window and mirrors each change into
 * the cells of UISellManyWindow. A cell reports a new amount through a callback, upon which price
 * and count are summed again. A click on sell copies the cells' data into the confirm window,
 * whose routine sends one request after the other and then calls back to clear both the cells and
 * the picked codes. IsSellManyProcess on the inventory window is up during these sales, except for
 * the last.
 */
#include "UISellManyWindow.h"

#include <algorithm>

#include "SaleQuestions.h"
#include "UIAdvancedInventoryItemCell.h"
#include "UIAdvancedInventoryWindow.h"
#include "core/NetworkManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UISellManyCell);
COMPONENT(UISellManyConfirmCell);
COMPONENT(UISellManyConfirmWindow);
COMPONENT(UISellManyWindow);

// ---- One kind of thing

void UISellManyCell::Setup(std::uint64_t itemCode, const Callback<>& onUpdatePrice) {
    const auto& owned = ItemInventoryModel::Get();
    // Equipment is searched first and the stacks only if that finds nothing. If both fail, info_
    // stays null and ItemCode() gives 0.
    info_ = owned.FindEquipment(itemCode);
    if (!info_)
        info_ = owned.FindStackItem(itemCode);
    const auto parameter = UIInventoryCellBase::ParameterOf(info_);
    itemData_ = parameter.Data;
    const int possession = owned.GetPossessionCount(itemCode);
    itemPossessionCountLabel->text = AmountText(possession);
    if (itemData_) {
        UIInventoryCellBase::ShowIcon(*icon, parameter);
        icon->ShowCollider = false;
        itemNameLabel->text = itemData_.Name.Str();
    }
    sellCount->Setup(1, possession, 1);
    // The new amount is dropped, because the window reads the amounts of all its cells again on
    // each change.
    sellCount->OnChange = {this, [onUpdatePrice](int) { onUpdatePrice(); }};
}
std::uint64_t UISellManyCell::SellPrice() const {
    // The price is widened to 64 bits before it is multiplied, so 300000 times 10000 gives
    // 3000000000, which a 32-bit int couldn't hold. A negative price counts as 0.
    return static_cast<std::uint64_t>(std::max<std::int64_t>(itemData_.SalePrice, 0) * sellCount->Count());
}
std::uint32_t UISellManyCell::ItemSellCount() const {
    return static_cast<std::uint32_t>(sellCount->Count());
}
// ---- All that are picked

void UISellManyWindow::Open() {
    WindowBase::Open();
    ClearAll();
}
void UISellManyWindow::Closed() {
    UIUtility::SetActive(confirmWindow, false);  // the last look goes with it
    WindowBase::Closed();
}
void UISellManyWindow::Setup(UIAdvancedInventoryWindow& inventory) {
    inventory_ = &inventory;
}
void UISellManyWindow::ShowWhatToDo(bool canSellAny, bool isFiltered) {
    // Exactly one of the three hints is on: the first if something can be sold, otherwise one of
    // the other two, depending on the filter.
    UIUtility::SetActive(pickHint, canSellAny);
    UIUtility::SetActive(nothingToPickHint, !canSellAny && !isFiltered);
    UIUtility::SetActive(nothingInFilterHint, !canSellAny && isFiltered);
}
void UISellManyWindow::ClearAll() {
    // cellList_ isn't cleared here, so OnUpdateList relies on DeleteObjects to leave the vector
    // empty.
    UIUtility::DeleteObjects(cellList_);
    OnUpdateList();
    cellScrollView->ResetPosition();
}
// Doesn't look for duplicates: Pick calls it just for codes that weren't in its list. The sum in
// OnUpdateList comes after the cell's Setup, so that it includes the new cell's amount.
void UISellManyWindow::AddToList(std::uint64_t itemCode) {
    auto* cell = UIUtility::Instantiate(cellTable, cellTemplate);
    UIUtility::SetActive(*cell, true);
    cellList_.push_back(cell);
    cell->Setup(itemCode, {this, &UISellManyWindow::UpdateSellPriceStatus});
    OnUpdateList();
}
void UISellManyWindow::DiscardFromList(std::uint64_t itemCode) {
    const auto cell =
        std::find_if(cellList_.begin(), cellList_.end(), [=](const auto& one) { return one->ItemCode() == itemCode; });
    if (cell == cellList_.end())
        return;
    // The object goes first, since erasing its slot invalidates the iterator that leads to it. A
    // code without a cell has already returned above.
    UIUtility::DeleteObject(*cell);
    cellList_.erase(cell);
    OnUpdateList();
}
void UISellManyWindow::OnUpdateList() {
    UIUtility::SetActive(noSellItemDescriptionObject, cellList_.empty());
    cellTable->Reposition();
    UpdateSellPriceStatus();
}
// Sums from scratch instead of applying a difference, so one method serves added cells, removed
// cells and changed amounts. The total is kept for OnClickSell, which passes it on without adding
// up again.
void UISellManyWindow::UpdateSellPriceStatus() {
    totalSellPrice_ = 0;
    std::uint32_t count = 0;
    for (const auto& cell : cellList_) {
        totalSellPrice_ += cell->SellPrice();
        count += cell->ItemSellCount();
    }
    const bool isTooMuch = SaleQuestions::LostGold(totalSellPrice_) != 0;
    totalSellPriceLabel->text = AmountText(totalSellPrice_);
    UIUtility::SetLabelColor(totalSellPriceLabel, isTooMuch ? sellLabelLimitWarningColor : sellLabelNormalColor);
    UIUtility::SetActive(overLimitDescriptionObject, isTooMuch);
    // Too much gold changes the colour and shows a description, but has no part in this condition:
    // the button goes by the count alone.
    WhyGrey::EnableButton(sellConfirmButton, count, "DIC_WHY_CHOOSE_SALE");
}

void UISellManyWindow::OnClickSell() {
    // Cells with an amount of 0 are left out; if none remain, the confirm window doesn't open.
    std::vector<UISellManyConfirmWindow::SellData> sellList;
    for (const auto& cell : cellList_)
        if (cell->ItemSellCount())
            sellList.push_back({cell->Item(), cell->ItemData(), cell->ItemSellCount()});
    if (sellList.empty() || !inventory_)
        return;
    confirmWindow->Open();
    // The callback clears both sides, the cells here and the codes in the inventory. They have to
    // stay in step, as Pick looks a code up in its own list and then adds or discards the cell
    // here.
    confirmWindow->Setup(std::move(sellList), totalSellPrice_, *inventory_, {this, [this] {
                                                                                 ClearAll();
                                                                                 if (inventory_)
                                                                                     inventory_->ManuallyDeselectAll();
                                                                             }});
}

// ---- The last look

void UISellManyConfirmWindow::Setup(std::vector<SellData> sellList, std::uint64_t totalPrice,
                                    UIAdvancedInventoryWindow& inventory, const Callback<>& onSold) {
    // Orders by token, then by rarity from high to low because of the minus, then by code. Within
    // one token, rarities 3, 5, 5 with codes 10, 30, 20 come out as codes 20, 30, 10.
    const auto keysOf = [](const SellData& sold) {
        return std::tuple(DataUtility::ToCodeToken(sold.data.Code), -sold.data.Rarity, sold.data.Code);
    };
    std::stable_sort(sellList.begin(), sellList.end(),
                     [&](const auto& a, const auto& b) { return keysOf(a) < keysOf(b); });
    sortedSellList_ = std::move(sellList);
    totalPrice_ = totalPrice;
    inventory_ = &inventory;
    onSold_ = onSold;

    // Filled through the reference in the callback below, so the warning can be switched only
    // after Show has gone through the list.
    bool isAnyRare = false;
    cells_.Show(table, cellTemplate, sortedSellList_, [&](UISellManyConfirmCell& cell, const SellData& sold) {
        const bool isRare = ItemInventoryModel::IsWarnDeleting(sold.data);
        isAnyRare |= isRare;
        cell.icon->ShowCollider = false;
        cell.icon->SetupWithReceiveCount(sold.data, sold.count);
        cell.icon->ShowWarningObject(isRare);
    });
    scrollView->ResetPosition();
    sellPriceLabel->text = AmountText(totalPrice);
    UIUtility::SetLabelColor(
        sellPriceLabel, SaleQuestions::LostGold(totalPrice) ? overflowSellPriceLabelColor : normalSellPriceLabelColor);
    UIUtility::SetActive(warningVisibleObject, isAnyRare);
}

void UISellManyConfirmWindow::OnClickClose() {
    // Closing is ignored while the sales run; SellRoutine closes the window itself when it is
    // through.
    if (!sale_.IsRunning())
        Close();
}
void UISellManyConfirmWindow::OnClickConfirm() {
    if (!sale_.IsRunning())
        SaleQuestions::ConfirmGold(totalPrice_, {this, &UISellManyConfirmWindow::Sell});
}
void UISellManyConfirmWindow::Sell() {
    // This runs as the callback of ConfirmGold, so the state that OnClickConfirm checked may have
    // changed. A second start or an empty list is turned away here.
    if (!sale_.IsRunning() && !sortedSellList_.empty())
        sale_ = Start(SellRoutine());
}

// One after the other, whatever comes of the one before. Without a connection the rest stays.
Routine UISellManyConfirmWindow::SellRoutine() {
    // Of three sales, the flag is up for the first two and goes down just before the third is
    // sent. If the loop ends early for lack of a connection, OnHidden lowers it.
    inventory_->IsSellManyProcess = true;
    // A refusal doesn't stop the loop but is remembered, so several of them lead to a single
    // dialog at the end.
    bool isRefused = false;
    for (std::size_t i = 0; i < sortedSellList_.size() && NetworkManager::ExistSender(); ++i) {
        // A copy, so that the entry and its shared info stay valid while the routine waits,
        // whatever happens to the vector.
        const SellData sold = sortedSellList_[i];
        if (inventory_ && i + 1 == sortedSellList_.size())
            inventory_->IsSellManyProcess = false;  // it is drawn anew with the last one
        const Answer answer = InventoryRequests::SendSellItem(*sold.info, sold.count);
        co_await answer;
        isRefused |= !answer;
    }
    if (isRefused)
        CommonDialogManager::Open_Ok(TextOf("PACKAGESELL_ERRORDIALOG"));
    // Entries that weren't sent are dropped too. With the list empty, Sell does nothing until
    // Setup brings a new one.
    sortedSellList_.clear();
    onSold_();
    Close();
}
void UISellManyConfirmWindow::OnHidden() {
    if (inventory_)
        inventory_->IsSellManyProcess = false;
}

// ---- Picking among the tiles

void UIAdvancedInventoryWindow::OpenSellManyWindow(bool changeWindowOnClose) {
    // Works as a toggle: if the window is already open, the call closes it, and its ActionOnClose
    // leaves the picking mode.
    const auto open = WindowManager::GetWindow<UISellManyWindow>();
    if (open && open->IsOpen())
        return open->Close();
    if (CurrentTabType() == InventoryTabType::Accessory)
        return CommonDialogManager::Open_Ok(TextOf("PACKAGESELL_NO_SUPPORT_TYPE_ACCESSORY"));
    const Callback<UISellManyWindow&> setUp{
        this, [this, changeWindowOnClose](UISellManyWindow& window) {
            window.Setup(*this);
            UpdateSellManyWindowElement(true);
            window.ActionOnClose = {this, [this, changeWindowOnClose](WindowBase& closed) {
                                        UpdateSellManyWindowElement(false);
                                        if (!changeWindowOnClose)
                                            return;
                                        // Switches back only if the inventory stays open: not when
                                        // it is closing itself, nor when WayBack bars it for the
                                        // closed window.
                                        if (IsOpen() && !isDuringCloseAnimation() && !WayBack::IsBarred(closed))
                                            SwitchDisplayMode();
                                    }};
        }};
    WindowManager::CreateAndOpen<UISellManyWindow>(setUp);
}

void UIAdvancedInventoryWindow::UpdateSellManyWindowElement(bool isOpen) {
    UIUtility::SetLabelText(sellManyButtonLabel, TextOf(isOpen ? "PACKAGESELL_RETURN" : "PACKAGESELL_MAINBUTTUN"));
    // Picks are dropped on entering as well as on leaving; the cells of the other window are
    // cleared by its own Open.
    selectingItemCodeList_.clear();
    IsSellManyProcess = false;
    // exchange stores the new mode and returns the old one, so the tab is drawn again only if the
    // mode really changed.
    if (std::exchange(isSelectManyMode_, isOpen) != isOpen && IsOpen())
        UpdateCurrentTabDisplay(false);
}

// The other window knows nothing of what is picked here.
void UIAdvancedInventoryWindow::OnClickSwitchDisplayMode() {
    const auto change = [this] { UIInventoryWindowBase::OnClickSwitchDisplayMode(); };
    if (selectingItemCodeList_.empty())
        change();
    else
        CommonDialogManager::Open_OkCancel(TextOf("PACKAGESELL_LEAVE"), {this, change});
}

void UIAdvancedInventoryWindow::Pick(std::uint64_t code) {
    const auto window = WindowManager::GetWindow<UISellManyWindow>();
    if (!window)
        return;
    // erase returns how many it removed, so it both tests and unpicks. With picks {7, 9}, Pick(7)
    // leaves {9}, and Pick(7) again gives {9, 7}. At the maximum a new code is ignored, while
    // unpicking still works.
    if (std::erase(selectingItemCodeList_, code)) {
        window->DiscardFromList(code);
    } else if (static_cast<int>(selectingItemCodeList_.size()) < GameSettingsHelper::ItemInventorySelectMax()) {
        selectingItemCodeList_.push_back(code);
        window->AddToList(code);
    }
    RefreshCellsManualSelectStatus();
}
void UIAdvancedInventoryWindow::ManuallyDeselectAll() {
    // Clears the codes alone. The caller has to clear the cells of the sell window, as the
    // callback in OnClickSell does.
    selectingItemCodeList_.clear();
    RefreshCellsManualSelectStatus();
}
void UIAdvancedInventoryWindow::RefreshCellsManualSelectStatus() {
    // Every cell is refreshed, since an unpicked code moves up those behind it: if 7 leaves {7,
    // 9}, code 9 goes from number 2 to 1. The cast throws std::bad_cast for a cell of another
    // type.
    for (auto* cell : Cells())
        RefreshManuallySelectCell(dynamic_cast<UIAdvancedInventoryItemCell&>(*cell));
}
void UIAdvancedInventoryWindow::RefreshManuallySelectCell(UIAdvancedInventoryItemCell& cell) {
    const auto& codes = selectingItemCodeList_;
    const auto place = std::find(codes.begin(), codes.end(), cell.ItemCode);
    // The number is the place in the order of picking, counted from 1; nullopt means not picked.
    cell.SetSelectNum(place == codes.end() ? std::nullopt : std::optional(static_cast<int>(place - codes.begin()) + 1));
}
