/*
 * Shows what the war pays in one of three categories, and above it how the player and his species
 * stand. OnShown fills the standing, sets the tab and builds the rows, while a change of tab
 * builds only the rows. Rewards picks the table through the codes in the current war data, sorts a
 * copy and marks the rows that fit the standing in WarModel. Without war data there are no rows,
 * and the standing shows a text in place of results.
 */
#include "UIWarRewardWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarOrderRewardTableData.h"
#include "masterdata/WarSpeciesRewardTableData.h"
#include "masterdata/WarTableData.h"
#include "masterdata/WarWinRewardTableData.h"
#include "masterdata/lookups/Rewards.h"
#include "models/war/WarModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIWarRewardCell);
COMPONENT(UIWarRewardWindow);

using namespace Norwend::Zoz;
using Norwend::Models::WarModel;

void UIWarRewardCell::Set(const Reward& reward) {
    mainScoreLabel->text = reward.condition;
    activeEffectOnject->SetActive(reward.isActive);
    const auto items = RewardItems(reward.rewardItemCode);
    // Runs over the icons and not the items, so icons left over are switched off: with four icons
    // and two items, the last two are hidden. The second test keeps the index within the items.
    for (std::size_t i = 0; i < itemDataIcons.size(); ++i) {
        itemDataIcons[i].GetObject().SetActive(i < items.size());
        if (i < items.size())
            ItemDetails::ShowReward(itemDataIcons[i], items[i].code, items[i].count);
    }
}

void UIWarRewardWindow::OnShown() {
    WindowBase::OnShown();
    ShowStanding();
    // The category outlives hiding the window, so the tabs are set to match it before the rows are
    // built.
    ShowTab(tabs, selectedCategory_);
    ShowRewards();
}

static void ShowRank(Label& rankLabel, Label& scoreLabel, std::uint32_t rank, std::uint64_t score) {
    // Three cases: no war data, a rank, and rank 0, which means not placed. The score appears only
    // in the second case.
    rankLabel.text = !WarModel::Get().WarData ? TextOf("DIC_WAR_MENU_RANKING_READY")
                     : rank                   ? FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), rank)
                                              : FormatText(TextOf("DIC_WAR_MENU_RANKING_NOTFOUND"), 0);
    scoreLabel.text = WarModel::Get().WarData && rank ? AmountText(score) + " points" : "";
}
void UIWarRewardWindow::ShowStanding() {
    const auto& war = WarModel::Get();
    recordLabel->text = war.WarData ? WarModel::GetBattleRecordString2(war.SelfWinCount, war.SelfLoseCount)
                                    : TextOf("DIC_WAR_MENU_RANKING_READY");
    ShowRank(*rankingLabel, *scoreLabel, war.SelfRanking, war.SelfScore);
    ShowRank(*powerRankingLabel, *powerScoreLabel, war.SpeciesRanking, war.SpeciesRankingScore);
    speciesIcon->SetRace(war.WarData ? static_cast<UIRaceIcon::Race>(war.AllyGroupSpecies) : UIRaceIcon::Race::None);
}

void UIWarRewardWindow::OnChangeTab() {
    const auto category = ChosenTab<Category>(tabs);
    // Choosing the same tab again, or having none chosen, leaves the rows as they are.
    if (!category || *category == selectedCategory_)
        return;
    // Must be set before ShowRewards, since Rewards reads the category from this field.
    selectedCategory_ = *category;
    ShowRewards();
}
void UIWarRewardWindow::ShowRewards() {
    rows_.Show(
        *rewardTableView, rewardCell, Rewards(), [](UIWarRewardCell& cell, const auto& reward) { cell.Set(reward); },
        ListOf(selectedCategory_));
}

// Sorts a copy, because the rows come in as const. The stable sort keeps rows that compare equal
// in the table's order, and isBefore has to be a strict comparison, such as less than.
template <class Row, class Order>
static std::vector<Row> Sorted(const NorwendData::List<Row>& rows, Order isBefore) {
    std::vector<Row> sorted(rows.begin(), rows.end());
    std::stable_sort(sorted.begin(), sorted.end(), isBefore);
    return sorted;
}
std::vector<UIWarRewardCell::Reward> UIWarRewardWindow::Rewards() const {
    const auto& war = WarModel::Get();
    std::vector<UIWarRewardCell::Reward> rewards;
    // Has to come before the pointer is followed below.
    if (!war.WarData)
        return rewards;
    const auto& row = *war.WarData;
    // Wins run from the most down, and only an exact count is marked: with 2 wins, the row for 2
    // is active and those for 3 and 1 are not. Places run from the best down, and a row covers
    // rankUpper to rankLower with both ends included, so rank 7 marks a row from 4 to 10. A row
    // whose ends are equal names a single place. A SelfRanking of 0 fits no row that starts at 1
    // or above.
    if (selectedCategory_ == Category::Group)
        for (const auto& one : Sorted(WarModel::GetWarWinRewardTableData(row.winRewardCode),
                                      [](const auto&a, const auto&b) { return a.winCount > b.winCount; }))
            rewards.push_back({FormatText(TextOf("DIC_WAR_MENU_REWARD_WIN_COUNT_FORMAT"), one.winCount),
                               one.rewardItemCode, one.winCount == war.SelfWinCount});
    else if (selectedCategory_ == Category::Player)
        for (const auto& one : Sorted(WarModel::GetWarOrderRewardTableData(row.orderRewardCode),
                                      [](const auto&a, const auto&b) { return a.rankUpper < b.rankUpper; }))
            rewards.push_back({one.rankUpper == one.rankLower
                                   ? FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), one.rankUpper)
                                   : FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT_2"), one.rankUpper, one.rankLower),
                               one.rewardItemCode,
                               one.rankUpper <= war.SelfRanking && war.SelfRanking <= one.rankLower});
    else
        for (const auto& one : Sorted(WarModel::GetWarSpeciesRewardTableData(row.speciesOrderRewardCode),
                                      [](const auto&a, const auto&b) { return a.speciesOrder < b.speciesOrder; }))
            rewards.push_back({FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), one.speciesOrder), one.rewardItemCode,
                               one.speciesOrder == war.SpeciesRanking});
    return rewards;
}
