/*
 * Finds bosses, their difficulties, schedules and rewards in the master data tables. Daily and
 * weekly bosses share tables and are told apart by where a code lies against a threshold, while
 * area bosses have tables of their own that are tried before the legendary ones. A reward lookup
 * goes from the boss code to the boss row and on through the reward code it holds; achievement
 * rewards of legendary bosses need a running schedule as well. A failed lookup ends in a null
 * pointer or an empty list.
 */
#include "Bosses.h"

#include <algorithm>

#include "masterdata/AreaBossData.h"
#include "masterdata/AreaBossDifficultyData.h"
#include "masterdata/BossDifficulty.h"
#include "masterdata/BossType.h"
#include "masterdata/DailyBossAchievedRewardData.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossDifficultyData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LegendaryBossAchiRewardData.h"
#include "masterdata/LegendaryBossScheduleData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Gives null for no rows, so a filter's result can be passed straight in. Taking the last match
// lets the row further down the table win when several schedules overlap.
template <class T>
static Ptr<const T> Last(const Rows<T>& rows) {
    return rows.empty() ? nullptr : rows.back();
}
// Both ends count: with beginAt 100 and endAt 200, the times 100 and 200 are still inside.
template <class Schedule>
static bool Holds(const Schedule& schedule, std::uint32_t now) {
    return schedule.beginAt <= now && now <= schedule.endAt;
}

// ---- Daily and weekly bosses

std::uint32_t DailyBossTableHelper::WeeklyScheduleCodeMin() {
    return GameSettingsHelper::WeeklyBossScheduleCodeMin();
}
// Boss codes have a threshold of their own, apart from the one for schedule codes, so the two
// can't be exchanged. No table is read, and a code without a row gets a type as well.
BossType DailyBossTableHelper::TypeOf(std::uint32_t bossCode) {
    return bossCode < GameSettingsHelper::WeeklyBossCodeMin() ? BossType::Daily : BossType::Weekly;
}
Ptr<const DailyBossData> DailyBossTableHelper::GetDailyBossData(std::uint32_t code) {
    return code ? FirstRow(Tables().DailyBossTable, &DailyBossData::code, code) : nullptr;
}
Ptr<const DailyBossDifficultyData> DailyBossTableHelper::GetDailyBossDifficultyData(std::uint32_t code,
                                                                                    BossDifficulty difficulty) {
    if (!code || difficulty == BossDifficulty::None)
        return nullptr;
    // A boss can have several rows under one code, so code and difficulty have to match in the
    // same row.
    return FirstRow(Tables().DailyBossDifficultyTable, [&](const DailyBossDifficultyData& row) {
        return row.code == code && static_cast<BossDifficulty>(row.difficulty) == difficulty;
    });
}
Ptr<const DailyBossScheduleData> DailyBossTableHelper::GetCurrentScheduleData(std::uint32_t now, BossType type) {
    const std::uint32_t firstWeekly = WeeklyScheduleCodeMin();
    // Comparing two truth values picks the side of the threshold. If weekly schedules start at
    // 1000, code 999 passes for Daily and code 1000 for a type other than Daily.
    return Last(AllRows(Tables().DailyBossScheduleTable, [&](const Schedule& row) {
        return (row.code < firstWeekly) == (type == BossType::Daily) && Holds(row, now);
    }));
}
// The type serves only to find the current schedule; the rows themselves are chosen by boss code.
Ptr<const DailyBossScheduleData> DailyBossTableHelper::GetPreviousScheduleData(std::uint32_t nowUnixTime,
                                                                               std::uint32_t bossCode, BossType type) {
    const auto current = GetCurrentScheduleData(nowUnixTime, type);  // none between two of them
    // The current schedule itself qualifies if it belongs to this boss. With current code 12 and
    // rows of the boss at 3, 12 and 20, the result is 12; if 12 belongs to another boss, it is 3.
    // While no schedule runs, rows that have already begun are taken instead, and the last of them
    // in table order is returned.
    return Last(AllRows(Tables().DailyBossScheduleTable, [&](const Schedule& row) {
        return row.dailybosscode == bossCode && (current ? row.code <= current->code : row.beginAt <= nowUnixTime);
    }));
}
List<DailyBossRewardData> DailyBossTableHelper::GetDailyBossRewardDatas(std::uint32_t bossCode) {
    const auto boss = GetDailyBossData(bossCode);
    return boss ? Tables().DailyBossRewardTable.Find(boss->rewardCode) : List<DailyBossRewardData>();
}
// Guild rewards lie in the same table as the others and differ only in the code that leads to
// them.
List<DailyBossRewardData> DailyBossTableHelper::GetDailyBossGuildRewardDatas(std::uint32_t bossCode) {
    const auto boss = GetDailyBossData(bossCode);
    return boss ? Tables().DailyBossRewardTable.Find(boss->guildRewardCode) : List<DailyBossRewardData>();
}
Rows<DailyBossAchievedRewardData> DailyBossTableHelper::GetDailyBossScoreRewardDatas(std::uint32_t bossCode) {
    const auto boss = GetDailyBossData(bossCode);
    if (!boss)
        return {};
    // The rows are gathered first because the sort reorders only this local collection and leaves
    // the table as it is.
    auto rewards = AllRows(Tables2().dailyBossAchievedRewardTable.Find(boss->achievedRewardCode));
    // Lowest score first. The stable sort keeps rows with equal scores in table order.
    std::stable_sort(rewards.begin(), rewards.end(), [](const auto& a, const auto& b) { return a->score < b->score; });
    return rewards;
}

// ---- Legendary and area bosses

List<AreaBossData> LegendaryBossTableHelper::AreaBossTable() {
    return Tables().PartialData2->AreaBossTable;
}
List<LegendaryBossData> LegendaryBossTableHelper::LegendaryBossTable() {
    return Tables().PartialData->LegendaryBossTable;
}
List<LegendaryBossRewardData> LegendaryBossTableHelper::LegendaryBossRewardTable() {
    return Tables().PartialData->LegendaryBossRewardTable;
}

Ptr<const LegendaryBossData> LegendaryBossTableHelper::GetLegendaryBossData(std::uint32_t bossCode) {
    return bossCode ? FirstRow(LegendaryBossTable(), &Boss::legendaryBossCode, bossCode) : nullptr;
}
// Searches the legendary table only, so an area boss isn't found by its NPC here.
Ptr<const LegendaryBossData> LegendaryBossTableHelper::GetLegendaryBossDataByNpc(std::uint64_t npcCode) {
    return npcCode ? FirstRow(LegendaryBossTable(), &Boss::npcCode, npcCode) : nullptr;
}
Ptr<const AreaBossData> LegendaryBossTableHelper::GetAreaBossData(std::uint32_t bossCode) {
    return bossCode ? FirstRow(AreaBossTable(), &Boss::legendaryBossCode, bossCode) : nullptr;
}
// An area row is handed out as its legendary base, so callers can treat both kinds alike.
Ptr<const LegendaryBossData> LegendaryBossTableHelper::GetBossData(std::uint32_t bossCode) {
    if (const auto boss = GetAreaBossData(bossCode))
        return boss.Get();
    return GetLegendaryBossData(bossCode);
}

// Serves both difficulty tables, which works because their rows share the names legendaryBossCode
// and difficulty. Code 0 and the difficulty None match nothing.
template <class T>
static Ptr<const T> DifficultyOf(const List<T>& table, std::uint32_t bossCode, BossDifficulty difficulty) {
    if (!bossCode || difficulty == BossDifficulty::None)
        return nullptr;
    return FirstRow(table, [&](const T& row) {
        return row.legendaryBossCode == bossCode && static_cast<BossDifficulty>(row.difficulty) == difficulty;
    });
}
Ptr<const LegendaryBossDifficultyData> LegendaryBossTableHelper::GetLegendaryBossDifficultyData(
    std::uint32_t bossCode, BossDifficulty difficulty) {
    return DifficultyOf(Tables().PartialData->LegendaryBossDifficultyTable, bossCode, difficulty);
}
Ptr<const AreaBossDifficultyData> LegendaryBossTableHelper::GetAreaBossDifficultyData(std::uint32_t bossCode,
                                                                                      BossDifficulty difficulty) {
    return DifficultyOf(Tables().PartialData2->AreaBossDifficultyTable, bossCode, difficulty);
}
// The fallback is decided for each difficulty, not for each boss: a code with an area row for one
// difficulty can still get a legendary row for another.
Ptr<const LegendaryBossDifficultyData> LegendaryBossTableHelper::GetBossDifficultyData(std::uint32_t bossCode,
                                                                                       BossDifficulty difficulty) {
    if (const auto row = GetAreaBossDifficultyData(bossCode, difficulty))
        return row.Get();
    return GetLegendaryBossDifficultyData(bossCode, difficulty);
}

Ptr<const LegendaryBossScheduleData> LegendaryBossTableHelper::GetCurrentScheduleData(std::uint32_t now,
                                                                                      std::uint32_t bossCode) {
    // The same boss may have many schedules over time, so both its code and the time have to fit.
    return Last(
        AllRows(Tables().PartialData->LegendaryBossScheduleTable, [&](const LegendaryBossScheduleData& schedule) {
            return schedule.legendaryBossCode == bossCode && Holds(schedule, now);
        }));
}
Rows<LegendaryBossAchiRewardData> LegendaryBossTableHelper::GetAchievedRewardDatas(std::uint32_t now,
                                                                                   std::uint32_t bossCode) {
    const auto boss = GetLegendaryBossData(bossCode);
    // The boss is tested first, as its achievedRewardCode is read afterwards. Outside a schedule
    // the result is empty even though the reward rows exist.
    return boss && IsHeld(now, bossCode) ? AllRows(Tables().PartialData->LegendaryBossAchiRewardTable,
                                                   &Reward::rewardCode, boss->achievedRewardCode)
                                         : Rows<Reward>();
}
// The last row stands for its score, the first one for any higher score.
Ptr<const LegendaryBossAchiRewardData> LegendaryBossTableHelper::GetAchievedRewardDataMostScoreRequired(
    std::uint32_t now, std::uint32_t bossCode) {
    const auto rewards = GetAchievedRewardDatas(now, bossCode);
    // Starting from the last row makes the strict comparison below settle ties. Scores 100, 300,
    // 300, 200 give the first 300, while 100, 300, 300 keep the last one. Without rewards this is
    // null, but then the loop doesn't run and null is returned.
    auto most = Last(rewards);
    for (const auto& reward : rewards)
        if (reward->score > most->score)
            most = reward;
    return most;
}

List<AreaBossClearRewardData::RewardItemData> AreaBossClearRewardTableHelper::GetAllItems(std::uint32_t bossCode) {
    // OrEmpty stands between the lookup and the member access, so a boss without a clear reward
    // row needs no check of its own here.
    return OrEmpty(Tables().PartialData2->AreaBossClearRewardTable.Find(bossCode)).allItems;
}

}  // namespace Norwend::Zoz
