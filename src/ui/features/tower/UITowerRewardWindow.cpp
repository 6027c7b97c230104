/*
 * Shows what a tower pays out as two lists of rows behind two tabs, one for ranges of places in
 * the ranking and one for floors. SetUp sorts the table data, turns it into rows and marks the one
 * where the player stands. ShowRewards then puts one of the lists into the table and scrolls to
 * the marked row. Without season rows the window falls back to the floors, whichever tab is asked
 * for.
 */
#include "UITowerRewardWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorRewardData.h"
#include "masterdata/TowerSeasonRewardData.h"
#include "masterdata/lookups/Towers.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITowerRewardCell);
COMPONENT(UITowerRewardWindow);

using namespace Norwend::Zoz;

// ---- A row

void UITowerRewardCell::Draw(const Row& row) {
    TitleLabel->text = row.title;
    ActiveSymbol->SetActive(row.isActive);
    ClearedSymbol->SetActive(row.hasCleared);
    // Runs on through both loops: two items fill slots 0 and 1, and the second loop hides the
    // rest, so that nothing stays from an earlier row. Items beyond the last icon are left out.
    std::size_t slot = 0;
    for (const auto& item : row.rewards->rewardItems)
        if (slot < ItemIcons.size()) {
            auto& icon = ItemIcons[slot++];
            icon.GetObject().SetActive(true);
            ItemDetails::ShowReward(icon, item.code, item.count);
        }
    for (; slot < ItemIcons.size(); ++slot)
        ItemIcons[slot].GetObject().SetActive(false);
}

// ---- The window

static std::string RankText(std::uint32_t rank) {
    return FormatText(TextOf("DIC_TOWERMENU_RANKING_FORMAT"), rank);
}
static std::string FloorText(std::uint32_t floor) {
    return FormatText(TextOf("DIC_TOWERMENU_FLOOR_NUMBER_FORMAT"), floor);
}
// A range of a single place reads as a plain rank: 1 to 1 gives one number, 2 to 10 gives both.
static std::string RangeText(const NorwendData::TowerSeasonRewardData& row) {
    return row.upperRank == row.lowerRank
               ? RankText(row.upperRank)
               : FormatText(TextOf("DIC_TOWERMENU_RANKING_RANGE_FORMAT"), row.upperRank, row.lowerRank);
}

void UITowerRewardWindow::Create(std::uint32_t towerCode, const Standing& standing) {
    // Captures copies, the standing included, so the caller's object needn't outlive this call.
    const auto setUp = [=](UITowerRewardWindow& window) { window.SetUp(towerCode, standing); };
    WindowManager::CreateAndOpen<UITowerRewardWindow>(setUp);
}
void UITowerRewardWindow::SetUp(std::uint32_t towerCode, const Standing& standing) {
    headLabel->text = FormatText(TextOf("DIC_TOWERMENU_REWARD_WINDOW_TITLE"),
                                 OrEmpty(TowerTableHelper::GetTowerData(towerCode)).name.Str());
    auto floors = TowerTableHelper::GetAllFloorRewardData(towerCode);
    // Highest floor first, which also lets the first row tell the top floor.
    std::stable_sort(floors.begin(), floors.end(), [](const auto& a, const auto& b) { return a->floor > b->floor; });
    // With a top of 50 and all cleared, next is 51: no row is active and each counts as cleared.
    // Otherwise a highestFloor of 12 makes row 12 active and the rows below it cleared.
    const std::uint32_t top = floors.empty() ? 0 : floors[0]->floor,
                        next = standing.isAllClear ? top + 1 : standing.highestFloor;
    floors_.clear();
    for (const auto& row : floors)
        floors_.push_back({FloorText(row->floor), row, row->floor == next, row->floor < next});

    std::vector<Ptr<const NorwendData::TowerSeasonRewardData>> season;
    for (const auto& row : TowerTableHelper::GetSeasonRewardData(towerCode))
        season.emplace_back(&row);
    std::stable_sort(season.begin(), season.end(),
                     [](const auto& a, const auto& b) { return a->upperRank < b->upperRank; });
    season_.clear();
    // Both ends belong to the range. A rank of 0, for no place, falls below ranges that begin at
    // 1, so none of those becomes active.
    for (const auto& row : season)
        season_.push_back({RangeText(*row), row, row->upperRank <= standing.rank && standing.rank <= row->lowerRank});

    currentScoreRoot->SetActive(!season_.empty());
    rankLabel->text = standing.rank ? RankText(standing.rank) : TextOf("DIC_TOWERMENU_RANKING_NO_POINT");
    scoreLabel->text = FormatText(TextOf("DIC_TOWERMENU_SCORE_FORMAT"), standing.score);
    // Capped, because the next floor after the last one doesn't exist: with a top of 50, 51 reads
    // as 50.
    floorLabel->text = FloorText(std::min(top, standing.floor));
    tabs[0].GetObject().Get<Sprite>().color = season_.empty() ? Color::Gray() : seasonTabColor.Get();
    // The fallback to floors leaves kind_ as it is, so the player's own choice of tab isn't
    // overwritten by a tower without a season.
    ShowRewards(season_.empty() ? RewardKind::Floor : kind_);
}
void UITowerRewardWindow::OnChangeTab() {
    const auto tab = ChosenTab<RewardKind>(tabs);
    // The same fallback for a touch: the tab jumps back to floors, and kind_ is again left alone.
    if (tab && *tab == RewardKind::Season && season_.empty())
        ShowRewards(RewardKind::Floor);
    else if (tab)
        ShowRewards(kind_ = *tab);
}
void UITowerRewardWindow::ShowRewards(RewardKind kind) {
    ShowTab(tabs, kind);
    const auto& rows = kind == RewardKind::Season ? season_ : floors_;
    rows_.Show(
        *rewards, rewardCell, rows, [](UITowerRewardCell& cell, const Row& row) { cell.Draw(row); }, ListOf(kind));
    // Where no row is active, as after the last floor, the table isn't told to focus.
    const auto active = std::find_if(rows.begin(), rows.end(), [](const Row& row) { return row.isActive; });
    if (active != rows.end())
        rows_.Focus(static_cast<std::size_t>(active - rows.begin()));
}
