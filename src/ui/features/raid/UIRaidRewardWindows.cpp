/*
 * Fills the windows that tell what raids pay: the outcome of one raid, everything a raid can pay,
 * and the rewards for a boss of the week. The lists go the same way: a master table is turned into
 * Row values, with the player's own row marked, and Draw puts each Row into a cell.
 * UIRaidRewardDetail keeps the raid and the places from Setup, and each change of tab builds its
 * rows again from them and from the score in RaidManager.
 */
#include "UIRaidRewardWindows.h"

#include <algorithm>

#include "RaidRewards.h"
#include "RaidTexts.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "field/managers/RaidManager.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidEventRewardData.h"
#include "masterdata/RaidEventScheduleData.h"
#include "masterdata/RaidGuildRewardData.h"
#include "masterdata/RaidRewardData.h"
#include "masterdata/RaidScoreRewardData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Rewards.h"
#include "protocol/enum_raid_history_status.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIRaidGetReward);
COMPONENT(UIRaidRewardDetail);
COMPONENT(UIRaidWeeklyReward);

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_raid_history_status;

// ---- Of one raid

void UIRaidGetReward::Setup(const Norwend::Network::mission_protocol::raid_history_struct& raid) {
    const bool isWon = raid.status == enum_raid_history_status::subjugate;
    resultLabel->text = TextOf(isWon ? "DIC_RAID_HISTORY_REWARD_RESULT_WIN" : "DIC_RAID_HISTORY_REWARD_RESULT_LOSE");
    pointLabel->text = RaidTexts::Points(raid.user_score) + TextOf("DIC_RAID_HISTORY_REWARD_SCORE_PT");
    myRankLabel->text = RaidTexts::Place(raid.user_ranking);
    guildRankLabel->text = RaidTexts::Place(raid.guild_ranking, "DIC_RAID_HISTORY_REWARD_NO_GUILD");
    ofGuild->SetActive(raid.guild_ranking);
    const RaidRewards rewards(raid);
    std::size_t i = 0;
    // The order must match cells and noneItems: result, score, player's place, guild's place. Each
    // position shows either its cell or its sign for nothing.
    for (const std::uint64_t code : {rewards.result, rewards.score, rewards.rank, rewards.guild}) {
        cells[i].GetObject().SetActive(code != 0);
        noneItems[i].SetActive(code == 0);
        cells[i++].Setup(code);
    }
    // Overrides the loop for the guild. Without a guild place the loop has switched this sign on,
    // but guildRankLabel already says that there is no guild, so it goes off again.
    noneItems[3].SetActive(raid.guild_ranking && !rewards.guild);
}

// ---- Lists

// Some places, or a score, and what they are worth.
struct Row {
    std::uint64_t rewardCode = 0;
    // Places use both ends, inclusive. A row of scores has its limit in from and leaves to at 0.
    std::uint32_t from = 0, to = 0;
    bool isOwn = false;
};
static void Draw(UIRaidRewardDetailCell& cell, const Row& row) {
    cell.Setup(row.rewardCode, row.from, row.to, row.isOwn);
}
// The row whose range holds own is marked: place 5 falls into 4 to 10. With own at 0 no row is
// marked, as long as the places start at 1.
template <class Table>
static std::vector<Row> PlacesOf(const Table& table, std::uint32_t own) {
    std::vector<Row> rows;
    for (const auto& row : table)
        rows.push_back({row.rewardItemCode, row.order, row.orderMax, row.order <= own && own <= row.orderMax});
    return rows;
}
// The best first.
template <class Table>
static std::vector<Row> ScoresOf(const Table& table, std::uint32_t own) {
    std::vector<Row> rows;
    std::uint32_t above = 0xFFFFFFFF;
    // Runs backwards through a table that must rise by scoreLimit; above is the limit of the row
    // just added. With limits 100, 500 and 1000, a score of 700 fails 1000, then matches 500
    // because it is below 1000, and 100 fails because 700 is not below 500. So one row at most is
    // marked.
    for (std::size_t i = table.size(); i--; above = table[i].scoreLimit)
        rows.push_back({table[i].rewardItemCode, table[i].scoreLimit, 0, table[i].scoreLimit <= own && own < above});
    return rows;
}

// ---- All that a raid is worth

static void ShowFirst(UIItemDataIcon& icon, std::uint64_t rewardCode) {
    const auto items = RewardItems(rewardCode);
    // An icon holds one item, so only the first of the pack is shown, and a pack without items
    // hides the icon.
    icon.GetObject().SetActive(!items.empty());
    icon.ShowReceiveCount = true;
    if (!items.empty())
        icon.SetupWithReceiveCount(ItemTableHelper::GetItemData(items.front().code), items.front().count);
}
void UIRaidRewardDetail::Setup(const NorwendData::RaidData& raid, std::uint32_t rank, std::uint32_t guildRank) {
    // Only a pointer is kept, and tabs and icons use it later, so the raid must outlive the
    // window. It has to be set before ShowTab reads it.
    raid_ = &raid;
    ranks_[Player] = rank;
    ranks_[Guild] = guildRank;
    ShowFirst(*itemIconWin, raid.rewardWinItemCode);
    ShowFirst(*itemIconLose, raid.rewardLoseItemCode);
    ShowTab(Player);
}
void UIRaidRewardDetail::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
void UIRaidRewardDetail::ShowTab(Tab tab) {
    ::ShowTab(tabs, tab);
    const auto raids = RaidManager::GetInstance();
    const std::uint32_t total = raids ? raids->RaidHistoryDetailScore.score_total : 0,
                        guild = raids ? raids->RaidHistoryDetailScore.guild_score : 0;
    pointLabel->text = RaidTexts::Points(tab == Guild ? guild : total);
    // Score has to be tested first: ranks_ holds two places, and the third tab would index past
    // it.
    rankLabel->text = tab == Score ? "" : RaidTexts::Place(ranks_[tab]);
    const std::uint32_t code = raid_->rewardCode;
    const auto rows = tab == Player  ? PlacesOf(Tables().RaidRewardTable.Find(code), ranks_[Player])
                      : tab == Guild ? PlacesOf(Tables().RaidGuildRewardTable.Find(code), ranks_[Guild])
                                     : ScoresOf(Tables().RaidScoreRewardTable.Find(code), total);
    // Both lists share one parent object. The one not in use gets an empty list, so that its cells
    // do not remain among the others.
    places_.Show(rootGridContainert, rankingCellObject, tab == Score ? std::vector<Row>() : rows, Draw);
    scores_.Show(rootGridContainert, scoreCellObject, tab == Score ? rows : std::vector<Row>(), Draw);
    scrollView->ResetPosition();
    const auto own = std::find_if(rows.begin(), rows.end(), [](const Row& row) { return row.isOwn; });
    // Scrolls to the player's row as a fraction of the list: index 3 of 7 rows gives 3 / 6 = 0.5.
    // A single row is left out, as it would divide by zero.
    if (own != rows.end() && rows.size() > 1)
        scrollView->SetDragAmount(0, static_cast<float>(own - rows.begin()) / static_cast<float>(rows.size() - 1),
                                  true);
}

void UIRaidRewardDetail::OnClickWinIcon() {
    RaidRewards::Show(raid_->rewardWinItemCode, "DIC_CMN_REWARD", TextOf("DIC_RAID_HISTORY_REWARD_TITLE_BONUS"));
}
void UIRaidRewardDetail::OnClickLoseIcon() {
    RaidRewards::Show(raid_->rewardLoseItemCode, "DIC_CMN_REWARD", TextOf("DIC_RAID_HISTORY_REWARD_TITLE_BONUS"));
}

// ---- The week

void UIRaidWeeklyReward::Setup(const NorwendData::RaidEventScheduleData& boss) {
    scheduleLabel->text = RaidTexts::Period(boss);
    // 0 is passed as the player's place, since this list only tells what places are worth and
    // marks none.
    places_.Show(rootGridContainert, rankingCellObject,
                 PlacesOf(Tables().PartialData->RaidEventRewardTable.Find(boss.code), 0), Draw);
    scrollView->ResetPosition();
}
