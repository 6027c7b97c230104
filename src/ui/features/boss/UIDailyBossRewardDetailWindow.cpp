#include "UIDailyBossRewardDetailWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/BossType.h"
#include "masterdata/DailyBossAchievedRewardData.h"
#include "masterdata/DailyBossRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Bosses.h"
#include "ui/features/raid/RaidTexts.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIDailyBossRewardDetailWindow);

using namespace Norwend::Zoz;
using NorwendData::BossType;

void UIDailyBossRewardDetailWindow::OpenFor(std::uint32_t bossCode, BossType type, std::uint64_t score) {
    using Window = UIDailyBossRewardDetailWindow;
    const auto setUp = [=](Window& window) { window.InitializeOpen(bossCode, type, score); };
    WindowManager::CreateAndOpen<Window>(setUp);
}
void UIDailyBossRewardDetailWindow::InitializeOpen(std::uint32_t bossCode, BossType type, std::uint64_t score) {
    const auto& bosses = *DailyBossManager::GetInstance();
    const auto own = bosses.OwnDailyBossRank(), guild = bosses.OwnDailyBossGuildRank();
    const bool isWeekly = type == BossType::Weekly;
    bossCode_ = bossCode;
    player_ = {own ? own->Rank : 0, score};
    guild_ = guild ? Standing{guild->Rank, guild->DamagePoint} : Standing();
    headLineLabel->text = TextOf(isWeekly ? "DIC_WEEKLYBOSS_REWARD_LABEL" : "DIC_DAILYBOSS_REWARD_LABEL");
    tabs[PlayerScore].GetObject().SetActive(isWeekly);
    ShowTab(rewardType_ == PlayerScore && !isWeekly ? PlayerRank : rewardType_);
}

void UIDailyBossRewardDetailWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<RewardType>(tabs); tab && bossCode_)
        ShowTab(*tab);
}
void UIDailyBossRewardDetailWindow::ShowTab(RewardType type) {
    rewardType_ = type;
    ::ShowTab(tabs, type);
    const bool isScore = type == PlayerScore;
    const Standing& standing = type == GuildRank ? guild_ : player_;
    pointLabel->text = RaidTexts::Points(standing.score);
    rankLabel->text = isScore ? "" : RaidTexts::Place(standing.rank);
    ranksPart->SetActive(!isScore);
    scoresPart->SetActive(isScore);
    auto& list = isScore ? scores_ : ranks_;
    const auto rows = isScore ? ScoreRows() : RankRows(type == GuildRank);
    list.Show(
        isScore ? *scores : *ranks, isScore ? scoreCellObject : rankingCellObject, rows,
        [](UIRaidRewardDetailCell& cell, const Row& row) { cell.Setup(row.items, row.from, row.to, row.isOwn); },
        ListOf(type));
    const auto own = std::find_if(rows.begin(), rows.end(), [](const Row& row) { return row.isOwn; });
    if (own != rows.end())
        list.Focus(static_cast<std::size_t>(own - rows.begin()));
}

template <class Items>
static UIRaidRewardDetailCell::Items ItemsOf(const Items& rewards) {
    UIRaidRewardDetailCell::Items items;
    for (const auto& reward : rewards)
        items.emplace_back(reward.itemCode, reward.count);
    return items;
}
std::vector<UIDailyBossRewardDetailWindow::Row> UIDailyBossRewardDetailWindow::RankRows(bool ofGuilds) const {
    const std::uint32_t own = (ofGuilds ? guild_ : player_).rank;
    std::vector<Row> rows;
    for (const auto& row : ofGuilds ? DailyBossTableHelper::GetDailyBossGuildRewardDatas(bossCode_)
                                    : DailyBossTableHelper::GetDailyBossRewardDatas(bossCode_))
        rows.push_back(
            {ItemsOf(row.rewardItems), row.rankBegin, row.rankEnd, row.rankBegin <= own && own <= row.rankEnd});
    return rows;
}
// The best first. The player has reached all below the one that is his.
std::vector<UIDailyBossRewardDetailWindow::Row> UIDailyBossRewardDetailWindow::ScoreRows() const {
    std::vector<Row> rows;
    bool isReached = false;
    const auto rewards = DailyBossTableHelper::GetDailyBossScoreRewardDatas(bossCode_);
    for (auto reward = rewards.rbegin(); reward != rewards.rend(); ++reward) {
        const bool isOwn = !isReached && (*reward)->score <= player_.score;
        isReached |= isOwn;
        rows.push_back({ItemsOf((*reward)->rewardItems), (*reward)->score, 0, isOwn});
    }
    return rows;
}
