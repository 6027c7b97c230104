/*
 * Buys several offers of a shop in one go, where some open only after another is bought to its
 * limit. CalculateTotalCurrencyCost adds up the chosen counts by currency and sets the sliders and
 * the button. Buy has Plan sort the chosen cells into steps and sends one request for each; a
 * response starts the next step or ends in ShowResult. steps_ and stepUpRequestIndex_ carry the
 * purchase from one response to the next, the index counting the steps already sent.
 */
#include "UIPurchaseItemListWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIPurchaseItemListWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_result_state;
using Norwend::Network::mission_protocol::shopbuylineupitem_struct;

void UIPurchaseItemListWindow::Setup(std::uint32_t shopCode, const Infos& itemList, const Callback<>& onBought) {
    shopCode_ = shopCode;
    onBought_ = onBought;
    UIUtility::DeleteObjects(purchaseItemCellList_);
    for (const auto& info : itemList) {
        auto& cell = *UIUtility::Instantiate(itemTable, basePurchaseItemCell);
        cell.GetObject().SetActive(true);
        cell.Setup(info);
        cell.OnCurrentCountChanged = {this, &UIPurchaseItemListWindow::CalculateTotalCurrencyCost};
        purchaseItemCellList_.emplace_back(cell);
    }
    // Waits until all cells exist, since StepBefore searches the whole list and a slider may
    // depend on a cell that comes later.
    CalculateTotalCurrencyCost();
    itemScrollView->ResetPosition();
}

void UIPurchaseItemListWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIPurchaseItemListWindow::CalculateTotalCurrencyCost);
}

// ---- What it costs

Ref<UIPackagePurchaseItemCell> UIPurchaseItemListWindow::StepBefore(const Cell& cell) const {
    // A stepShopCode of 0 means nothing comes before. Null is also the result when the earlier
    // offer isn't in this list; the slider is then free, but Plan lets a deactivated offer wait in
    // vain.
    for (const auto& other : purchaseItemCellList_)
        if (cell.Data().stepShopCode && other->Data().shopItemCode == cell.Data().stepShopCode)
            return other;
    return nullptr;
}

// The player has chosen each step after the one before it.
void UIPurchaseItemListWindow::CalculateTotalCurrencyCost() {
    std::vector<std::pair<std::uint64_t, std::uint64_t>> costs;  // by currency, in the order of the things
    for (const auto& cell : purchaseItemCellList_) {
        const auto before = StepBefore(*cell);
        cell->SetSliderActive(!before || !cell->ShopInfo()->IsDeactivated || before->IsAtPurchaseLimit());
        const std::uint64_t currency = cell->Data().priceCode;
        // Prices of 100 gold, 30 stones and 50 gold end as two entries, gold 150 and stones 30.
        // The iterator is taken from insert because growing the vector may move its storage.
        auto cost = std::find_if(costs.begin(), costs.end(), [=](const auto& one) { return one.first == currency; });
        if (cost == costs.end())
            cost = costs.insert(costs.end(), {currency, 0});
        cost->second += cell->Cost();
    }
    // Each currency has to cover its own cost. The sum mixes currencies and only tells whether
    // anything is to be paid at all: at 0 the button is off and neither label shows.
    bool isPayable = true;
    std::uint64_t sum = 0;
    for (const auto& [currency, cost] : costs) {
        isPayable &= static_cast<std::uint64_t>(ItemInventoryModel::Get().GetPossessionCount(currency)) >= cost;
        sum += cost;
    }
    currencyCellList_.Show(
        currencyTable, baseCurrencyCell, costs,
        [](UIPackagePurchaseCurrencyCell& cell, const auto& cost) { cell.Setup(cost.first, cost.second); });
    UIUtility::SetActive(enabledPurchaseLabel, isPayable && sum > 0);
    UIUtility::SetActive(disabledPuchaseLabel, !isPayable);
    UIUtility::EnableButton(purchaseButton, isPayable && sum > 0);
}

// ---- The purchase

void UIPurchaseItemListWindow::OnClickPuchaseButton() {
    CommonDialogManager::Open_TwoEditedText(
        TextOf("DIC_SHOP_PACKAGEBUY_MESSAGE_CONFIRM"), TextOf("DIC_SHOP_PACKAGEBUY_BUTTON_OK"),
        TextOf("DIC_SHOP_PACKAGEBUY_BUTTON_CANCEL"), {this, &UIPurchaseItemListWindow::Buy}, {}, true);
}

// False: something would have to wait for what isn't bought, or not to its end.
bool UIPurchaseItemListWindow::Plan() {
    Cells waiting, bought;
    for (const auto& cell : purchaseItemCellList_)
        if (cell->Count())
            waiting.push_back(cell);
    steps_.clear();
    // Each round takes what can be bought now. With three offers that follow one another, the
    // first open and all chosen to their limits, this gives three steps of one cell each. If the
    // first is below its limit, the second never becomes free and both later ones stay in
    // `waiting`.
    while (!waiting.empty()) {
        // Keeps the order of the list within a step. `bought` holds only earlier rounds here, so
        // an offer never shares a request with the one it waits for.
        const auto later = std::stable_partition(waiting.begin(), waiting.end(), [&](const auto& cell) {
            const auto before = StepBefore(*cell);
            return !cell->ShopInfo()->IsDeactivated ||
                   (before && before->IsAtPurchaseLimit() && Contains(bought, before));
        });
        // Nothing moved to the front, so another round would find the same and the loop would
        // never end.
        if (later == waiting.begin())
            break;
        steps_.emplace_back(waiting.begin(), later);
        // The cells must be copied to both lists before the erase, which removes them and
        // invalidates `later`.
        bought.insert(bought.end(), waiting.begin(), later);
        waiting.erase(waiting.begin(), later);
    }
    return waiting.empty() && !steps_.empty();
}

// Gives a thing that was never bought the form of a server result, so ShowResult can list both
// kinds alike.
static ShopModel::Result Failure(const UIPackagePurchaseItemCell& cell) {
    return {enum_result_state::error_injustice_status, {cell.Data().shopItemCode, cell.Count(), 0}};
}

void UIPurchaseItemListWindow::Buy() {
    stepUpRequestIndex_ = 0;
    if (Plan()) {
        SendNextStep();
        return;
    }
    // Without a complete plan nothing is sent, not even the steps that would have worked, and all
    // chosen things are listed as failed.
    Results all;
    for (const auto& cell : purchaseItemCellList_)
        if (cell->Count())
            all.push_back(Failure(*cell));
    ShowResult(all);
}
bool UIPurchaseItemListWindow::SendNextStep() {
    std::vector<shopbuylineupitem_struct> items;
    for (const auto& cell : steps_[stepUpRequestIndex_])
        items.push_back({cell->Data().shopItemCode, cell->Count(), 0});
    // The index moves on only after the request is taken. On false it still points to the step
    // that wasn't sent, which the caller then counts among the failures.
    if (!ShopModel::PackagePurchaseItems(shopCode_, items,
                                         {this, &UIPurchaseItemListWindow::OnResponsedPackageBuyItems}))
        return false;
    ++stepUpRequestIndex_;
    return true;
}

static void AddLine(std::string& lines, const std::string& line) {
    lines += (lines.empty() ? "" : "\n") + line;
}
void UIPurchaseItemListWindow::OnResponsedPackageBuyItems(const Results& results) {
    Results failed;
    // A result other than 0 is a failure. Things that went through still have their flags asked
    // for below, even when others in the same response failed.
    std::copy_if(results.begin(), results.end(), std::back_inserter(failed),
                 [](const auto& one) { return one.result; });
    for (const auto& [result, item] : results)
        if (const auto row = ShopTabLineUpItemTableHelper::Get(item.shopitemcode); row && !result)
            ShopPurchase::AskForFlags(*row);
    // When sending fails here, `failed` is empty and the code goes on: the steps from the index on
    // are listed without a reason.
    if (failed.empty() && stepUpRequestIndex_ < steps_.size() && SendNextStep())
        return;
    std::string why;
    // A reason shared by several things is written once.
    for (const auto& one : failed)
        if (const std::string reason = TextOfResult(one.result); why.find(reason) == why.npos)
            AddLine(why, reason);
    // The reasons are gathered above because these entries are now dropped. If the second of three
    // steps is refused this way, the index goes from 2 back to 1, and the loop lists the second
    // and third steps.
    if (std::erase_if(failed, [](const auto& one) { return !one.shopitem.shopitemcode; }))
        --stepUpRequestIndex_;  // a refusal needs not name what was asked for: that is all of the step
    for (; stepUpRequestIndex_ < steps_.size(); ++stepUpRequestIndex_)
        for (const auto& cell : steps_[stepUpRequestIndex_])
            failed.push_back(Failure(*cell));
    ShowResult(failed, why);
}

// The player may have left something at none, and with it what comes after that.
std::string UIPurchaseItemListWindow::TextOfSuccess() const {
    std::string bought, left;
    for (const auto& cell : purchaseItemCellList_)
        if (std::any_of(steps_.begin(), steps_.end(), [&](const Cells& step) { return Contains(step, cell); }))
            AddLine(bought, FormatText(TextOf("DIC_SHOP_PACKAGEBUY_ERROR_FORMAT"), cell->Data().name, cell->Count()));
        else
            AddLine(left, cell->Data().name.Str());
    return left.empty() ? TextOf("DIC_SHOP_PACKAGEBUY_SUCCESS")
                        : FormatText(TextOf("DIC_SHOP_PACKAGEBUY_PARTLY"), bought, left);
}

void UIPurchaseItemListWindow::ShowResult(const Results& failed, const std::string& why) {
    std::string lines;
    for (const auto& [result, item] : failed) {
        // For a code without a row the name is empty, but the line with the count is still
        // written.
        const auto row = ShopTabLineUpItemTableHelper::Get(item.shopitemcode);
        AddLine(lines, FormatText(TextOf("DIC_SHOP_PACKAGEBUY_ERROR_FORMAT"), OrEmpty(row).name, item.count));
    }
    std::string text = FormatText(TextOf("DIC_SHOP_PACKAGEBUY_ERROR"), lines);
    if (!why.empty())
        text += "\n\n" + why;
    // Runs after failures too, since earlier steps may have been bought by then. The window closes
    // before onBought_ is called.
    const Callback<> onRead(this, [this] {
        Close();
        CallOnce(onBought_);
    });
    CommonDialogManager::OpenOk(failed.empty() ? TextOfSuccess() : text, CommonDialogManager::InAnyCase(onRead), true,
                                !failed.empty());
}
