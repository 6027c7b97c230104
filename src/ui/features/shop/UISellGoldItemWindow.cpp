#include "UISellGoldItemWindow.h"

#include <limits>

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/inventory/UIConfirmSellGoldOverflowDialog.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UISellGoldItemWindow);

void UISellGoldItemWindow::OpenSellGoldItemWindow(std::uint64_t missingGold) {
    WindowManager::CreateAndOpen<UISellGoldItemWindow>(
        [missingGold](UISellGoldItemWindow& window) { window.Setup(missingGold); });
}

// Who has more than there is room for may still sell: he is asked then.
std::uint32_t UISellGoldItemWindow::Room() const {
    const std::uint32_t gold = ItemInventoryModel::Get().GetGoldCount(), limit = ItemInventoryModel::GoldLimit();
    return gold > limit ? std::numeric_limits<std::uint32_t>::max() : limit - gold;
}

void UISellGoldItemWindow::Setup(std::uint64_t requiredGold) {
    constexpr std::uint64_t kKinds = 10;  // numbered from ten times the base code on
    const std::uint64_t base = GameSettingsHelper::ItemInventoryGoldItemBaseCode();
    requiredGold_ = requiredGold;
    UIUtility::DeleteObjects(cells_);
    requiredGoldLabel->text = FormatText(TextOf("DIC_SELL_GOLD_ITEM_REQUIRED_FORMAT"), requiredGold);
    for (const auto& [id, row] : Tables().StackedItemTable) {
        if (row->id / kKinds != base)
            continue;
        auto item = ItemInventoryModel::Get().FindStackItem(row->id);
        if (!item)
            item = Shared<StackItemInventoryInfo>::Make(*row);
        auto& cell = *UIUtility::Instantiate(cellTable, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.SetUp(item, false, 0);
        cell.onUpdateMaterialCount = {this, &UISellGoldItemWindow::OnUpdateMaterialCount};
        cell.itemIcon->ShowCollider = false;
        cells_.emplace_back(cell);
    }
    OnUpdateMaterialCount({}, 0);
    ListPlace::StartUnlessSeen(*scrollView);
    cellTable->Reposition();
}

void UISellGoldItemWindow::OnUpdateMaterialCount(const NorwendData::StackItem&, int) {
    std::uint64_t sum = 0;
    for (const auto& cell : cells_)
        sum += static_cast<std::uint64_t>(cell->CurrCount()) * static_cast<std::uint64_t>(cell->ItemData().salePrice);
    goldSum = static_cast<std::uint32_t>(std::min<std::uint64_t>(sum, std::numeric_limits<std::uint32_t>::max()));
    for (const auto& cell : cells_)
        cell->UpdateMaxCount(goldSum, Room());
    sellGoldLabel->text = AmountText(goldSum);
    WhyGrey::EnableButton(sellButton, goldSum > 0, "DIC_WHY_CHOOSE_COUNT");
    const auto after = std::uint64_t{ItemInventoryModel::Get().GetGoldCount()} + goldSum;
    UIUtility::SetActive(limitWarning, after > ItemInventoryModel::GoldLimit());
}

void UISellGoldItemWindow::OnClickSell() {
    const std::uint32_t limit = ItemInventoryModel::GoldLimit();
    const auto after = std::uint64_t{ItemInventoryModel::Get().GetGoldCount()} + goldSum;
    if (after <= limit)
        return SellItems();
    using Dialog = UIConfirmSellGoldOverflowDialog;
    const auto over = static_cast<std::uint32_t>(after - limit);
    WindowManager::CreateAndOpen<Dialog>({this, [=, this](Dialog& dialog) {
                                              dialog.Setup({this, &UISellGoldItemWindow::SellItems}, {}, limit, over);
                                          }});
}

void UISellGoldItemWindow::SellItems() {
    Start(Sell());
}
// One kind after the other. Where one isn't sold, the player sees what he has left.
Routine UISellGoldItemWindow::Sell() {
    std::vector<std::pair<std::uint64_t, std::uint32_t>> chosen;
    for (const auto& cell : cells_)
        if (cell->CurrCount() > 0)
            chosen.emplace_back(cell->ItemCode(), cell->CurrCount());
    for (const auto& [code, count] : chosen) {
        const auto item = ItemInventoryModel::Get().FindStackItem(code);
        if (!item)
            continue;
        const Answer answer = InventoryRequests::SendSellItem(*item, count);
        co_await answer;
        if (!answer.Worked())
            co_return Setup(requiredGold_);
    }
    Close();
}

void UISellGoldItemWindow::OnClickBuyGold() {
    const std::uint32_t before = ItemInventoryModel::Get().GetGoldCount();
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Gold, true,
                                         {this, [this, before] {
                                              const std::uint32_t now = ItemInventoryModel::Get().GetGoldCount();
                                              const std::uint64_t bought = now - std::min(now, before);
                                              if (bought >= requiredGold_)
                                                  Close();
                                              else if (bought)
                                                  Setup(requiredGold_ - bought);
                                          }});
}

static const FeatureGallery::Row kSale{"Sell for gold", [] { UISellGoldItemWindow::OpenSellGoldItemWindow(1200); }};
