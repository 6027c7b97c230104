/*
 * Shows what an automatic search in the current area can bring: the possible items and beasts, the
 * active team and the rates for its battle power. OnShown gathers all of this anew each time the
 * window is shown. It fills one lineup per lottery code, then the formation, and ends with
 * ShowRates, which looks up the rates by power. The start button only passes the request to the
 * manager.
 */
#include "UIAutoSearchDetailWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/AutoSearchManager.h"
#include "masterdata/AutoSearchAreaData.h"
#include "masterdata/AutoSearchRewardData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Offers.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "ui/features/formation/UITeamCells.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIAutoSearchDetailCell);
COMPONENT(UIAutoSearchLineup);
COMPONENT(UIAutoSearchDetailWindow);

using namespace Norwend::Zoz;
using Norwend::Models::BattleFormationModel;

// ---- What may be found

void UIAutoSearchDetailCell::Setup(const NorwendData::AutoSearchLotteryData& data) {
    ItemDetails::ShowReward(*icon, data.itemCode, data.itemCount);
    pickupObject->SetActive(data.isPickup);
}

// As warehouses do.
static std::uint64_t PlaceOf(const NorwendData::AutoSearchLotteryData& data) {
    // Stacked items sort by their index, others by their code. Both numbers share one scale, so
    // the two kinds can mix in the list.
    const auto item = Tables().StackedItemTable.Find(data.itemCode);
    return item ? item->index : data.itemCode;
}
void UIAutoSearchLineup::Show(std::uint32_t lotteryCode) {
    const auto list = AutoSearchTableHelper::GetAutoSearchLotteryList(lotteryCode);
    std::vector<NorwendData::AutoSearchLotteryData> lineup(list.begin(), list.end());
    // Entries without an item code are dropped before counting, so they neither get a row nor
    // raise the number in the label.
    std::erase_if(lineup, [](const auto& data) { return !data.itemCode; });
    // Entries with the same place keep the order of the lottery table.
    std::stable_sort(lineup.begin(), lineup.end(),
                     [](const auto& one, const auto& other) { return PlaceOf(one) < PlaceOf(other); });
    // An empty lineup hides the whole block, yet label and rows are still updated below.
    GetObject().SetActive(!lineup.empty());
    // Counts kinds, not pieces: one entry of 20 pieces adds 1.
    numLabel->text = FormatText(TextOf("DIC_AUTO_SEARCH_LABEL_LINEUP_KIND"), lineup.size());
    rows_.Show(
        *table, cellTemplate, lineup, [](UIAutoSearchDetailCell& cell, const auto& data) { cell.Setup(data); },
        ListOf(lotteryCode));
}

// ---- The window

void UIAutoSearchDetailWindow::OnShown() {
    WindowBase::OnShown();
    const NorwendData::AutoSearchAreaData area = OrEmpty(AutoSearchManager::GetSearchAreaData());
    areaNameLabel->text = area.name.Str();
    items->Show(area.itemLotteryCode);
    beasts->Show(area.beastLotteryCode);
    const auto team = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam();
    if (team)
        formation->Show({0, "", *team});
    else
        formation->Clear();
    // Without a team the rates are still looked up, with a power of 0.
    ShowRates(team ? BattlePowerUtility::GetPartyBattlePower(team) : 0);
}
void UIAutoSearchDetailWindow::ShowRates(std::uint32_t power) {
    const auto& rates = OrEmpty(AutoSearchTableHelper::GetAutoSearchReward(power));
    partyBattlePowerLabel->text = AmountText(power);
    getGoldLabel->text = std::to_string(rates.goldRatio);
    getExpLabel->text = std::to_string(rates.expRatio);
    tryItemCatchRatioExpLabel->text = std::to_string(rates.itemLotteryRatio);
    tryBeastCatchRatioLabel->text = std::to_string(rates.beastLotteryRatio);
}
void UIAutoSearchDetailWindow::OnClickStartAutoSearch() {
    AutoSearchManager::RequestStartAutoResearch();
}
