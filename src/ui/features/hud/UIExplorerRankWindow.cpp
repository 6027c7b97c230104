/*
 * Shows the player's progress as an explorer and the rewards of each rank, and collects those that
 * are due. OnShown draws progress, rewards and list in turn; the list comes after the rewards
 * because UpdateRewardCells sets selectedRank_, by which ShowRanks marks a row. A tapped row
 * returns through OnClickRank, which repeats these two steps. The claim runs as a routine of its
 * own and opens the rank-up dialog once the server has answered.
 */
#include "UIExplorerRankWindow.h"

#include <algorithm>

#include "UIExplorerRankAcquiredEffectsWindow.h"
#include "UIExplorerRankupDialog.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/ExplorerRanks.h"
#include "models/hud/ProfileModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/quest/QuestModel.h"
#include "ui/features/quest/UIQuestOrderRewardCell.h"
#include "ui/widgets/UIExplorerRankCell.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIExplorerRankGaugeCell);
COMPONENT(UIExplorerRankWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static std::uint64_t OwnPoints() {
    return ItemInventoryModel::Get().GetExplorerPoint();
}

// ---- A rank

void UIExplorerRankGaugeCell::Set(const Data& data, bool isSelected, const Callback<std::uint32_t>& onClickMine) {
    rank_ = data.rank;
    onClickMine_ = onClickMine;
    const std::uint32_t ownRank = UserInfoModel::Get().ExplorerRank();
    rankCell->Setup(data.rank);
    labelScore->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT1"), data.rankupCumulativePoint);
    // Points alone do not make a rank cleared. With own rank 3 and 500 points, a rank 4 that
    // begins at 400 is not cleared but shows objGauge.
    clearedSprite->SetActive(ownRank >= data.rank);
    objGauge->SetActive(ownRank < data.rank && OwnPoints() >= data.rankupCumulativePoint);  // its quest is left
    const bool isQuestCleared = QuestModel::Get().IsClearedQuest(data.rankupQuestCode, true);
    // A quest code of 0 means that the rank asks for no quest, so neither lock sprite is shown.
    lockSprite->SetActive(data.rankupQuestCode && !isQuestCleared);
    unlockSprite->SetActive(data.rankupQuestCode && isQuestCleared);
    selectSprite->SetActive(isSelected);
    nowRankMarkObject->SetActive(ownRank == data.rank);
}

// ---- The window

void UIExplorerRankWindow::OnShown() {
    WindowBase::OnShown();
    ShowProgress();
    UpdateRewardCells(UserInfoModel::Get().GetNextExporerRank());
    ShowRanks(true);
    ScrollToOwnRank();
    if (UserInfoModel::Get().CanGetExplorerReward())
        Start(CollectRewards());
}

// The server gives those of all ranks that the player has reached since the last time.
Routine UIExplorerRankWindow::CollectRewards() {
    const auto answer = ProfileModel::ClaimExplorerRewards();
    co_await answer;
    // After a failed claim no dialog opens, and the window stays as it was drawn.
    if (!answer.Worked())
        co_return;
    const std::uint32_t oldRank = std::get<0>(*answer), newRank = std::get<1>(*answer);
    if (oldRank != newRank)
        WindowManager::CreateAndOpen<UIExplorerRankupDialog>(
            [=](UIExplorerRankupDialog& dialog) { dialog.Setup(oldRank, newRank); });
}

void UIExplorerRankWindow::ShowProgress() {
    const auto& user = UserInfoModel::Get();
    const std::uint32_t rank = user.ExplorerRank(), next = user.GetNextExporerRank();
    const std::uint64_t points = OwnPoints(),
                        start = OrEmpty(ExplorerRankTableHelper::GetData(rank)).rankupCumulativePoint;
    explorerRankCell->Setup(rank);
    explorerRankBar->SetValue(ExplorerRankTableHelper::GetPointPercent(rank, next, points));
    // Points are counted from the start of the own rank: with 1250 points, a start of 1000 and 500
    // needed for the next, it shows 250 and 500. The min keeps the unsigned difference at 0 when
    // the points are below the start. At the highest rank there is no next one to measure against.
    nextRankLabel->text =
        rank >= ExplorerRankTableHelper::GetMaxRank()
            ? TextOf("DIC_CMN_FRACTION_FORMAT_EMPTY")
            : FormatText(TextOf("DIC_EXPLORERRANK_POINT_FRACTIONAL_FORMAT"), points - std::min(points, start),
                         OrEmpty(ExplorerRankTableHelper::GetData(next)).rankupPoint);
}

void UIExplorerRankWindow::UpdateRewardCells(std::uint32_t rank) {
    selectedRank_ = rank;
    const Data& data = OrEmpty(ExplorerRankTableHelper::GetData(rank));
    std::vector<Data::RewardItemData> rewards(data.rewardItems.begin(), data.rewardItems.end());
    // Slots with item code 0 are unused; they must go before the checks for an empty list below.
    std::erase_if(rewards, [](const auto& item) { return !item.itemCode; });
    rewards_.Show(rewardTable, rewardCell, rewards,
                  [](UIQuestRewardCell& cell, const auto& item) { cell.Setup(item.itemCode, item.count); });
    rewardTitle->text = FormatText(TextOf("DIC_EXPLORERRANK_RANK_FORMAT"), rank);
    const bool isReached = UserInfoModel::Get().ExplorerRank() >= rank;
    openingBoxGameObj->SetActive(!rewards.empty() && isReached);
    closingBoxGameObj->SetActive(!rewards.empty() && !isReached);
    // Shown only where rewards exist, the rank is still ahead and it has a quest to clear.
    rewardFilterMessageObj->SetActive(!rewards.empty() && !isReached && data.rankupQuestCode);
}

// ---- All ranks but the first, which everybody has

static std::vector<Ptr<const NorwendData::ExplorerRankData>> LaterRanks() {
    // The first rank is recognised by its cumulative points of 0.
    return AllRows(Tables2().ExplorerRankTable, [](const auto& row) { return row.rankupCumulativePoint != 0; });
}
void UIExplorerRankWindow::ShowRanks(bool fromStart) {
    ranks_.Show(
        *listTableView, scrollTemplateObj, LaterRanks(),
        [this](UIExplorerRankGaugeCell& cell, const auto& row) {
            cell.Set(*row, row->rank == selectedRank_, {this, &Me::OnClickRank});
        },
        fromStart);
}
void UIExplorerRankWindow::OnClickRank(std::uint32_t rank) {
    // Goes first, so that the redrawn list marks the new rank.
    UpdateRewardCells(rank);
    ShowRanks(false);
}
void UIExplorerRankWindow::ScrollToOwnRank() {
    // The same rows as in ShowRanks, so the position found fits the list. A player of the first
    // rank isn't among them and gets position 0.
    const auto ranks = LaterRanks();
    const auto own = std::find_if(ranks.begin(), ranks.end(),
                                  [](const auto& row) { return row->rank == UserInfoModel::Get().ExplorerRank(); });
    ranks_.Focus(own == ranks.end() ? 0 : static_cast<std::size_t>(own - ranks.begin()));
}
void UIExplorerRankWindow::OnClickScrollResetButton() {
    OnClickRank(UserInfoModel::Get().ExplorerRank());
    ScrollToOwnRank();
}

// ---- Other windows

void UIExplorerRankWindow::OnClickDetailsButton() {
    using Effects = UIExplorerRankAcquiredEffectsWindow;
    // Uses the player's own rank, whichever one is selected in the list.
    WindowManager::CreateAndOpen<Effects>([](Effects& window) { window.Setup(UserInfoModel::Get().ExplorerRank()); });
}
void UIExplorerRankWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::ExplorerRank, "", true));
}
