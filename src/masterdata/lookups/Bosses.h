/*
 * Declares the boss lookups as stateless groups of static functions over the loaded tables. One
 * group serves daily and weekly bosses, one legendary and area bosses, and one the rewards for
 * clearing an area boss. Callers usually find the schedule that runs at a given time or the boss
 * row by its code, then ask for difficulties and rewards with that same boss code. Single rows
 * come back as pointers that have to be tested, several rows as collections that may be empty.
 */
#pragma once
#include "masterdata/AreaBossClearRewardData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"

// Daily, weekly, legendary and area bosses. `now` is in seconds since 1970, as their schedules are.

namespace Norwend::Zoz {

// Boss codes and schedule codes are separate number ranges, each split into a daily and a weekly
// part by its own threshold. A function that takes a type works on schedule codes, while TypeOf
// works on boss codes.
struct DailyBossTableHelper {
    using Schedule = NorwendData::DailyBossScheduleData;
    // These accessors return references, so reading a table through them copies nothing. Their
    // types are deduced from the database members.
    static const auto& DailyBossTable() { return Tables().DailyBossTable; }
    static const auto& DailyBossDifficultyTable() { return Tables().DailyBossDifficultyTable; }
    static const auto& DailyBossRewardTable() { return Tables().DailyBossRewardTable; }
    static const auto& DailyBossScheduleTable() { return Tables().DailyBossScheduleTable; }
    // Unlike its neighbours, this table is reached through Tables2.
    static const auto& DailyBossAchievedRewardTable() { return Tables2().dailyBossAchievedRewardTable; }
    static std::uint32_t WeeklyScheduleCodeMin();  // schedules from this code on are weekly ones
    // A code equal to the weekly threshold is already weekly.
    static NorwendData::BossType TypeOf(std::uint32_t bossCode);
    static Ptr<const NorwendData::DailyBossData> GetDailyBossData(std::uint32_t code);
    // Null for code 0, for the difficulty None, or when no row has both values.
    static Ptr<const NorwendData::DailyBossDifficultyData> GetDailyBossDifficultyData(
        std::uint32_t code, NorwendData::BossDifficulty difficulty);
    // Null while no schedule of that type runs. The first and the last second of a schedule both
    // belong to it.
    static Ptr<const Schedule> GetCurrentScheduleData(std::uint32_t now, NorwendData::BossType type);
    // The latest schedule of a boss that isn't after the current one; none without a current one.
    static Ptr<const Schedule> GetPreviousScheduleData(std::uint32_t nowUnixTime, std::uint32_t bossCode,
                                                       NorwendData::BossType type);
    // The boss row supplies the reward code, so a boss code without a row gives an empty list.
    static NorwendData::List<NorwendData::DailyBossRewardData> GetDailyBossRewardDatas(std::uint32_t bossCode);
    static NorwendData::List<NorwendData::DailyBossRewardData> GetDailyBossGuildRewardDatas(std::uint32_t bossCode);
    static Rows<NorwendData::DailyBossAchievedRewardData> GetDailyBossScoreRewardDatas(
        std::uint32_t bossCode);  // by score
};

// An area boss is a legendary boss with a place of its own, and comes first where both have a code.
struct LegendaryBossTableHelper {
    using Boss = NorwendData::LegendaryBossData;
    using Difficulty = NorwendData::LegendaryBossDifficultyData;
    using Reward = NorwendData::LegendaryBossAchiRewardData;
    // The legendary tables are members of PartialData and the area ones of PartialData2, so both
    // parts have to be present before these helpers are used.
    static const auto& LegendaryBossDifficultyTable() { return Tables().PartialData->LegendaryBossDifficultyTable; }
    static const auto& LegendaryBossScheduleTable() { return Tables().PartialData->LegendaryBossScheduleTable; }
    static const auto& LegendaryBossAchievedRewardTable() { return Tables().PartialData->LegendaryBossAchiRewardTable; }
    static const auto& AreaBossDifficultyTable() { return Tables().PartialData2->AreaBossDifficultyTable; }
    static NorwendData::List<NorwendData::AreaBossData> AreaBossTable();
    static NorwendData::List<Boss> LegendaryBossTable();
    static NorwendData::List<NorwendData::LegendaryBossRewardData> LegendaryBossRewardTable();

    // Code 0 gives null without a search, as it does for the other single boss lookups here.
    static Ptr<const Boss> GetLegendaryBossData(std::uint32_t bossCode);
    static Ptr<const Boss> GetLegendaryBossDataByNpc(std::uint64_t npcCode);
    static Ptr<const NorwendData::AreaBossData> GetAreaBossData(std::uint32_t bossCode);
    // Use this one when the kind of boss isn't known, and GetAreaBossData when the fields of an
    // area boss are needed.
    static Ptr<const Boss> GetBossData(std::uint32_t bossCode);
    static Ptr<const Difficulty> GetLegendaryBossDifficultyData(std::uint32_t bossCode,
                                                                NorwendData::BossDifficulty difficulty);
    static Ptr<const NorwendData::AreaBossDifficultyData> GetAreaBossDifficultyData(
        std::uint32_t bossCode, NorwendData::BossDifficulty difficulty);
    static Ptr<const Difficulty> GetBossDifficultyData(std::uint32_t bossCode, NorwendData::BossDifficulty difficulty);

    // Null when the boss isn't held at that time.
    static Ptr<const NorwendData::LegendaryBossScheduleData> GetCurrentScheduleData(std::uint32_t now,
                                                                                    std::uint32_t bossCode);
    // GetAchievedRewardDatas relies on this test, so a change to the schedule rule also changes
    // which rewards are visible.
    static bool IsHeld(std::uint32_t now, std::uint32_t bossCode) {
        return static_cast<bool>(GetCurrentScheduleData(now, bossCode));
    }
    // In table order, not sorted by score, so callers shouldn't take the first or last row for the
    // lowest or highest.
    static Rows<Reward> GetAchievedRewardDatas(std::uint32_t now, std::uint32_t bossCode);
    // Null when the boss is unknown, isn't held now or has no such rewards.
    static Ptr<const Reward> GetAchievedRewardDataMostScoreRequired(std::uint32_t now, std::uint32_t bossCode);
};

// Takes the boss code directly, without going through the boss row.
struct AreaBossClearRewardTableHelper {
    static NorwendData::List<NorwendData::AreaBossClearRewardData::RewardItemData> GetAllItems(std::uint32_t bossCode);
};

}  // namespace Norwend::Zoz
