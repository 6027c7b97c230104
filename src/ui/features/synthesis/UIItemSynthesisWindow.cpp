#include "UIItemSynthesisWindow.h"

#include <algorithm>

#include "UIItemSynthesisMaterialCell.h"
#include "UIItemSynthesisResultDialog.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/FlagHold.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/ResultTexts.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/library/UIMaterialLibraryDetailWindow.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIItemSynthesisWindow);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;

static constexpr int kMostAtOnce = 10;

void UIItemSynthesisWindow::OnWake() {
    for (Cell& cell : costMaterialCellList) {
        cell.OnUpdateUseCountNotify = {this, &Me::OnMaterialsChanged};
        cell.OnTouchIcon = {this, &Me::OnTouchMaterialIcon};
        cell.RoomForMore = {this, [this, &cell] { return Need() - Taken() + cell.UseCount(); }};
    }
    count->Setup(1, 1, 1);
    count->OnChange = {this, &Me::OnCountChanged};
}
void UIItemSynthesisWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
}
// Whoever is sent away has left for good; else he may be choosing materials.
void UIItemSynthesisWindow::OnHidden() {
    isSynthesising_ = isSynthesising_ && !WayBack::IsBarred(*this);
}

// ---- What it makes, and of what

void UIItemSynthesisWindow::SetupUpward(std::uint64_t itemCode, Previous previous) {
    const auto item = StackedItemTableHelper::GetStackItem(itemCode, true);
    if (const auto cell = std::exchange(pickingFor_, nullptr)) {
        previousWindow = cameFrom_;
        return cell->Setup(*item);
    }
    const Previous from = synthesisModel().IsChoosingFirstItem() ? cameFrom_ : previous;
    ClearAll();
    itemCode_ = itemCode;
    if (!itemCode) {  // the player begins with an empty window
        cameFrom_ = previous;
        return;
    }
    const int owned = ItemInventoryModel::Get().GetPossessionCount(itemCode);
    SetGroup(item->groupId);
    count->SetCount(unitMaterialCostCount_ ? owned / unitMaterialCostCount_ : 1);
    costMaterialCellList[0].SetupWithUseCount(*item, std::min(owned, Need()));
    Begin(from);
}

void UIItemSynthesisWindow::SetupGenerate(std::uint64_t itemCode, Previous previous) {
    ClearAll();
    itemCode_ = itemCode;
    SetGroup(
        StackedItemConvertTableHelper::GetIngoingId(StackedItemTableHelper::GetStackItem(itemCode, true)->groupId));
    count->SetCount(kMostAtOnce);
    AddMaterials();
    const int owned = costMaterialCellList[0].PossessionCount();
    count->SetCount(unitMaterialCostCount_ ? owned / unitMaterialCostCount_ : 1);
    Spread();
    Begin(previous);
}

void UIItemSynthesisWindow::SetGroup(std::uint64_t groupId) {
    using Conversions = StackedItemConvertTableHelper;
    inGoingGroupId_ = groupId;
    count->Setup(1, kMostAtOnce, count->Count());
    unitMaterialCostCount_ = static_cast<int>(Conversions::GetRequiredNumber(groupId));
    unitPrice_ = Conversions::GetPrice(groupId);
    ShowProducts(Conversions::GetOutgoingId(groupId));
}
void UIItemSynthesisWindow::Begin(Previous previous) {
    if (!std::exchange(isSynthesising_, true))
        cameFrom_ = previous;
    previousWindow = cameFrom_;
    lastCount_ = count->Count();
    UpdateSynthesisableState();
}
void UIItemSynthesisWindow::ShowProducts(std::uint64_t groupId) {
    UIUtility::DeleteChildren(resultItemTable, true);
    if (groupId)
        for (const auto& item : StackedItemTableHelper::GetStackItemsByGroupId(groupId)) {
            auto& icon = *UIUtility::Instantiate(resultItemTable, baseResultItemCell);
            UIUtility::SetActive(icon, true);
            icon.Setup(*item);
        }
    resultItemTable->Reposition();
}

int UIItemSynthesisWindow::Need() const {
    return unitMaterialCostCount_ * count->Count();
}
int UIItemSynthesisWindow::Taken() const {
    int sum = 0;
    for (const Cell& cell : costMaterialCellList)
        sum += cell.UseCount();
    return sum;
}
bool UIItemSynthesisWindow::IsEnough() const {
    return Need() > 0 && Taken() >= Need();
}
bool UIItemSynthesisWindow::HasMaterials() const {
    for (const Cell& cell : costMaterialCellList)
        if (!cell.IsEmpty())
            return true;
    return false;
}
SynthesisModel::Codes UIItemSynthesisWindow::Codes() const {
    SynthesisModel::Codes codes;
    for (const Cell& cell : costMaterialCellList)
        codes.push_back(cell.IconItemCode());
    return codes;
}
std::uint64_t UIItemSynthesisWindow::Price() const {
    return unitPrice_ * static_cast<std::uint64_t>(count->Count());
}

// ---- Choosing for the player

// What the player has most of. Without a facility nothing is recommended.
std::vector<Shared<StackItemInventoryInfo>> UIItemSynthesisWindow::ForEmptyPlaces() const {
    const auto limit = SynthesisModel::GetItemSynthesisLimitLevel(WindowIndex::ItemSynthesisWindow);
    const auto there = Codes();
    std::vector<Shared<StackItemInventoryInfo>> owned;
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic) {
        const bool isThere = Contains(there, code);
        if (item->Count && item->Data && item->Data->groupId == inGoingGroupId_ && !isThere &&
            static_cast<std::int32_t>(item->Data->rarity) <= limit)
            owned.push_back(item);
    }
    std::stable_sort(owned.begin(), owned.end(), [](const auto& a, const auto& b) { return a->Count > b->Count; });
    owned.resize(std::min(owned.size(), static_cast<std::size_t>(std::ranges::count(there, 0u))));
    return owned;
}
void UIItemSynthesisWindow::AddMaterials() {
    const auto owned = ForEmptyPlaces();
    const FlagHold filling(isFilling_);
    auto next = owned.begin();
    for (Cell& cell : costMaterialCellList)
        if (cell.IsEmpty() && next != owned.end())
            cell.Setup(*(*next++)->Data);
}

// What is needed comes from all places alike, as far as they have it. True when it is enough.
bool UIItemSynthesisWindow::Spread() {
    struct Stock {
        INorwendItemData item;
        int owned, taken = 0;
    };
    std::vector<Stock> stocks;
    for (const Cell& cell : costMaterialCellList)
        if (!cell.IsEmpty())
            stocks.push_back({cell.ItemData(), cell.PossessionCount()});
    std::stable_sort(stocks.begin(), stocks.end(), [](const auto& a, const auto& b) { return a.owned < b.owned; });
    int need = Need();
    for (bool isAnyLeft = true; need > 0 && isAnyLeft;) {
        isAnyLeft = false;
        for (Stock& stock : stocks)
            if (need > 0 && stock.taken < stock.owned) {
                ++stock.taken;
                --need;
                isAnyLeft = true;
            }
    }
    std::erase_if(stocks, [](const Stock& stock) { return !stock.taken; });
    std::stable_sort(stocks.begin(), stocks.end(), [](const auto& a, const auto& b) { return a.taken > b.taken; });
    const FlagHold filling(isFilling_);
    for (std::size_t i = 0; i < costMaterialCellList.size(); ++i)
        if (i < stocks.size())
            costMaterialCellList[i].SetupWithUseCount(stocks[i].item, stocks[i].taken);
        else
            costMaterialCellList[i].Clear();
    return need <= 0;
}
void UIItemSynthesisWindow::Recommend() {
    AddMaterials();
    Spread();
    UpdateSynthesisableState();
}
void UIItemSynthesisWindow::OnClickRecommendButton() {
    if (!inGoingGroupId_ || !HasMaterials())
        return;
    AddMaterials();
    const bool isEnough = Spread();
    UpdateSynthesisableState();
    CommonDialogManager::Open_Ok(
        TextOf(isEnough ? "DIC_ITEM_MERGE_RECOMMEND_END_SUCCESSED" : "DIC_ITEM_MERGE_RECOMMEND_END_FAILED"));
}

// ---- What the player changes

// What is too much is taken back from all places alike.
void UIItemSynthesisWindow::TakeBack() {
    const FlagHold filling(isFilling_);
    while (Taken() > Need())
        for (Cell& cell : costMaterialCellList)
            if (cell.UseCount() && Taken() > Need())
                cell.SetUseCount(cell.UseCount() - 1);
}
void UIItemSynthesisWindow::OnCountChanged(int now) {
    const bool isMore = now > std::exchange(lastCount_, now);
    if (!HasMaterials())
        count->SetCount(lastCount_ = 1);
    else if (isMore)
        return Recommend();
    TakeBack();
    UpdateSynthesisableState();
}
void UIItemSynthesisWindow::OnMaterialsChanged() {
    if (isFilling_)
        return;
    TakeBack();
    UpdateSynthesisableState();
}
void UIItemSynthesisWindow::OnInventoryUpdated() {
    {
        const FlagHold filling(isFilling_);
        for (Cell& cell : costMaterialCellList)
            if (!cell.IsEmpty())
                cell.UpdatePossesionInfo();
    }
    OnMaterialsChanged();
}

void UIItemSynthesisWindow::UpdateSynthesisableState() {
    const bool isEnough = IsEnough();
    const bool isPaid = ItemInventoryModel::Get().HasEnoughGold(Price());
    currentMaterialNumLabel->text = AmountText(Taken());
    requireMaterialNumLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), Need());
    priceNum->text = AmountText(Price());
    const char* recipe = count->Count() == 1 ? "DIC_ITEM_MERGE_RECIPE_FOR_ONE" : "DIC_ITEM_MERGE_RECIPE_FOR_SEVERAL";
    recipeLabel->text = Need() ? FormatText(TextOf(recipe), unitMaterialCostCount_, Need(), count->Count()) : "";
    for (Cell& cell : costMaterialCellList)
        cell.ShowSteps();
    UIUtility::SetLabelColor(currentMaterialNumLabel, isEnough ? enoughColor : requireColor);
    UIUtility::SetLabelColor(priceNum, isPaid ? enoughColor : requireColor);
    confirmButtonLabel->text = TextOf(isEnough && !isPaid ? "DIC_CMN_GOLD" : "DIC_INVENTORY_CELL_BUTTON_MERGE");
    WhyGrey::EnableButton(confirmButton, isEnough, HasMaterials() ? "DIC_WHY_CHOOSE_MORE" : "DIC_WHY_CHOOSE_MATERIALS");
    WhyGrey::EnableButton(recommendButton, HasMaterials(), "DIC_WHY_CHOOSE_FIRST_MATERIAL");
}

// ---- Picking a material in the inventory

void UIItemSynthesisWindow::OnTouchMaterialIcon(Cell& cell) {
    if (!cell.IsEmpty()) {
        cell.Clear();
        if (!HasMaterials()) {
            ClearAll();
            synthesisModel().EndInventorySynthesisMode();
        }
        if (const auto inventory = WindowManager::GetOpenedInventoryWindow())
            lastTab_ = inventory->CurrentTabType();
        return;
    }
    if (IsEnough())
        return CommonDialogManager::Open_Ok(TextOf("DIC_WHY_ENOUGH_MATERIALS"));
    for (const Cell& other : costMaterialCellList)
        if (DataUtility::ToCodeToken(other.IconItemCode()) == enum_item_code_token::stack)
            lastTab_ = InventoryTabType::Others;
    pickingFor_ = Taken() ? &cell : nullptr;
    OpenInventory(lastTab_.value_or(InventoryTabType::Materials), {this, &Me::OnInventoryOpened});
}
void UIItemSynthesisWindow::OnInventoryOpened(UIInventoryWindowBase& inventory) {
    using enum Norwend::Models::InventoryTabType;
    if (!HasMaterials()) {
        UIInventoryWindowBase::KeepTabListOnToggle = true;
        return inventory.ShowOnlySpecifiedTab({Accessory, Materials, Evolution, Rune, Others});
    }
    synthesisModel().StartInventorySynthesisMode(inventory, inGoingGroupId_, Codes());
}

// ---- The synthesis

void UIItemSynthesisWindow::OnClickConfirmButton() {
    if (!IsEnough() || !CheckGold(Price()))
        return;
    CommonDialogManager::Open_OkCancel(TextOf("DIC_ITEM_MERGE_WINDOW_CONFIRM_DIALOG") + "\n" +
                                           FormatText(TextOf("DIC_ITEM_MERGE_WILL_MAKE"), count->Count()),
                                       {this, &Me::Request});
}
void UIItemSynthesisWindow::Request() {
    SynthesisModel::Items materials;
    for (const Cell& cell : costMaterialCellList)
        if (cell.UseCount())
            materials.push_back({cell.IconItemCode(), static_cast<std::uint32_t>(cell.UseCount())});
    Start(Make(materials));
}
Routine UIItemSynthesisWindow::Make(SynthesisModel::Items materials) {
    const auto answer = SynthesisModel::SendRequestItemSynthesis(
        materials, static_cast<std::uint32_t>(unitMaterialCostCount_), static_cast<std::uint32_t>(count->Count()));
    co_await answer;
    if (answer.Worked())
        OnResult(std::get<0>(*answer));
}

void UIItemSynthesisWindow::OnResult(const SynthesisModel::Results& results) {
    UIItemSynthesisResultDialog::Products products;
    for (const auto& entry : results) {
        if (entry.result == enum_result_state::error_injustice_param)
            return CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_ERROR_INJUSTICE_PARAM"));
        const bool isGreat = entry.result == enum_result_state::success_great;
        if (!isGreat && entry.result != enum_result_state::success &&
            entry.result != enum_result_state::error_product_fail) {
            TellRefusal(entry.result);
            return ClearClose(false);
        }
        if (!entry.product_items.empty())
            products.push_back({entry.product_items[0].itemcode, entry.product_items[0].count, isGreat});
    }
    if (products.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
    UIItemSynthesisResultDialog::Show(products, UIItemSynthesisResultDialog::UIType::Merge, {this, &Me::OnceMore},
                                      {this, [this] { return WhatIsMissingForMore(); }});
}

void UIItemSynthesisWindow::OnceMore() {
    const auto isReady = [this] { return IsEnough() && ItemInventoryModel::Get().HasEnoughGold(Price()); };
    if (isReady())
        return Request();
    Recommend();
    if (!isReady())
        CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01"));
}

std::string UIItemSynthesisWindow::WhatIsMissingForMore() const {
    int owned = 0;
    for (const Cell& cell : costMaterialCellList)
        if (!cell.IsEmpty())
            owned += ItemInventoryModel::Get().GetPossessionCount(cell.IconItemCode());
    for (const auto& item : ForEmptyPlaces())
        owned += static_cast<int>(item->Count);
    return WhatIsMissing(Need(), owned, Price());
}

// ---- Its end

void UIItemSynthesisWindow::ClearAll() {
    {
        const FlagHold filling(isFilling_);
        for (Cell& cell : costMaterialCellList)
            cell.Clear();
    }
    unitMaterialCostCount_ = 0;
    unitPrice_ = 0;
    lastTab_ = {};
    pickingFor_ = nullptr;
    count->Setup(1, 1, lastCount_ = 1);  // of nothing
    ShowProducts(0);
    UpdateSynthesisableState();
}
void UIItemSynthesisWindow::Leave() {
    ClearAll();
    isSynthesising_ = false;
}
void UIItemSynthesisWindow::ClearClose(bool forceCloseInventory) {
    Leave();
    const auto library = WindowManager::GetWindow<UIMaterialLibraryDetailWindow>();
    if (library && previousWindow == WindowIndex::MaterialLibraryDetailWindow)
        library->SetUpByStackItemId(itemCode_, false, true);
    synthesisModel().CurrentItemSynthesisWindow = {};
    synthesisModel().EndInventorySynthesisMode();
    const bool leadsAboard = previousWindow == WindowIndex::NorwendFacilityEdit;
    if (forceCloseInventory || leadsAboard)  // where it was only opened to pick from
        WindowManager::Close({WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow});
    const auto isInventory = [](const auto& index) {
        return index == WindowIndex::InventoryWindow || index == WindowIndex::AdvancedInventoryWindow;
    };
    if (const auto inventory = WindowManager::GetOpenedInventoryWindow(); inventory && isInventory(previousWindow))
        previousWindow = inventory->ThisWindowIndex;  // the player may have changed to the other one
    if (!leadsAboard)
        OpenPreviousWindow();
    Close();
}
