/*
 * Works out which reward codes a finished raid earns, for its result, score, personal rank and
 * guild rank, and turns codes into item counts. The constructor picks the codes from the master
 * tables; AddTo and Show then expand codes into items, for a running total or for a window.
 */
#include "RaidRewards.h"

#include "masterdata/ItemCountData.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidGuildRewardData.h"
#include "masterdata/RaidRewardData.h"
#include "masterdata/RaidScoreRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Rewards.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/enum_raid_history_status.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

// Of several that fit the last one counts.
template <class Table, class F>
static std::uint64_t LastOf(const Table& rows, F fits) {
    // Later rows override earlier ones. With score limits 100, 500 and 1000 in that order, a score
    // of 700 fits the first two and gets the reward for 500, so score rows must be in rising
    // order.
    std::uint64_t code = 0;
    for (const auto& row : rows)
        if (fits(row))
            code = row.rewardItemCode;
    return code;
}
template <class Table>
static std::uint64_t AtPlace(const Table& rows, std::uint32_t place) {
    // Both ends belong to the range: a row from 4 to 10 covers places 4 and 10.
    return LastOf(rows, [place](const auto& row) { return row.order <= place && place <= row.orderMax; });
}

RaidRewards::RaidRewards(const raid_history_struct& raid) {
    const auto row = RaidTableHelper::GetRaidData(raid.code);
    // An unknown raid leaves all four codes at 0.
    if (!row)
        return;
    result = raid.status == enum_raid_history_status::subjugate ? row->rewardWinItemCode : row->rewardLoseItemCode;
    score = LastOf(Tables().RaidScoreRewardTable.Find(row->rewardCode),
                   [&](const auto& one) { return one.scoreLimit <= raid.user_score; });
    rank = AtPlace(Tables().RaidRewardTable.Find(row->rewardCode), raid.user_ranking);
    guild = AtPlace(Tables().RaidGuildRewardTable.Find(row->rewardCode), raid.guild_ranking);
}

void RaidRewards::AddTo(Counts& counts) const {
    for (const std::uint64_t code : {result, score, rank, guild})
        for (const auto& item : RewardItems(code))
            counts[item.code] += item.count;
}
void RaidRewards::Show(std::uint64_t rewardCode, const char* titleKey, const std::string& description) {
    UISimpleGetItemWindow::Counts counts;
    for (const auto& item : RewardItems(rewardCode))
        counts[item.code] += item.count;
    UISimpleGetItemWindow::Show(counts, TextOf(titleKey), description);
}
