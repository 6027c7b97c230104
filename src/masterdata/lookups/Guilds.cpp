/*
 * Looks up guild challenges, guild mission seasons and their rewards, and the smaller guild
 * tables. Season lists are made by testing each mission against one reading of the table clock and
 * sorting the matches by start time. The same time tests are offered for a single mission, with or
 * without a given time. Season dates stay in the table's time for comparing and are converted to
 * local time just for display. The remaining helpers find a row by its id, or compare a rank, a
 * score or a guild level with the limits in a row.
 */
#include "Guilds.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/GuildChallengeAchievementData.h"
#include "masterdata/GuildChallengeItemData.h"
#include "masterdata/GuildDailyData.h"
#include "masterdata/GuildDailyRewardData.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/GuildMissionAchievedRewardData.h"
#include "masterdata/GuildMissionConditionAchievedTotalPoint.h"
#include "masterdata/GuildMissionConditionRankIn.h"
#include "masterdata/GuildMissionConditionTotalPoint.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/GuildMissionPersonalRewardData.h"
#include "masterdata/GuildMissionSeasonRewardData.h"
#include "masterdata/GuildPrivilegeData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/TextTables.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const GuildChallengeScheduleData> GuildChallengeTableHelper::GetScheduleData(std::uint32_t eventCode) {
    return Tables2().GuildChallengeScheduleTable.Find(eventCode);
}
List<GuildChallengeAchievementData> GuildChallengeTableHelper::GetAchievementData(std::uint32_t eventCode) {
    return Tables2().GuildChallengeAchievementTable.Find(eventCode);
}
Rows<GuildChallengeItemData> GuildChallengeTableHelper::GetItemsData(std::uint32_t eventCode, std::uint32_t step) {
    return AllRows(Tables2().GuildChallengeItemTable.Find(eventCode), &GuildChallengeItemData::step, step);
}
Ptr<const ItemCountData> GuildChallengeTableHelper::GerRewardItemData(std::uint32_t eventCode, std::uint32_t step) {
    const auto achievement = FirstRow(GetAchievementData(eventCode), &GuildChallengeAchievementData::step, step);
    // The lookup runs even when the step has no achievement, since OrEmpty then supplies an empty
    // row. The test of achievement in the return below discards whatever that found.
    const auto rewards = Tables().GuildMissionPersonalRewardTable.Find(OrEmpty(achievement).rewardCode);
    // The order of the tests keeps the two index reads from touching an empty list. Only the first
    // item of the first reward is handed out, although a reward may hold more.
    return achievement && !rewards.empty() && !rewards[0].items.empty() ? &rewards[0].items[0] : nullptr;
}
std::uint32_t GuildChallengeTableHelper::GetMaxStep(std::uint32_t eventCode) {
    // Remains 0 for an event without achievements. The rows needn't be sorted by step.
    std::uint32_t most = 0;
    for (const auto& row : GetAchievementData(eventCode))
        most = std::max(most, row.step);
    return most;
}

// ---- Guild missions

Map<std::uint32_t, Ptr<const GuildMissionData>> GuildMissionSeasonTableHelper::GuildMissionSeasonTable() {
    return Tables().GuildMissionSeasonTable;
}
Ptr<const GuildMissionData> GuildMissionSeasonTableHelper::Get(std::uint32_t seasonId) {
    return GuildMissionSeasonTable().Find(seasonId);
}

static Rows<GuildMissionData> LatestFirst(bool (*condition)(const GuildMissionData&, DateTime)) {
    // The clock is read once so that all missions are judged at the same moment, even if a season
    // ends during the loop.
    const DateTime now = TableTimeNow();
    auto missions = AllRows(Tables().GuildMissionSeasonTable,
                            [&](const GuildMissionData& mission) { return condition(mission, now); });
    // Both lists are ordered by startTime, the displayable one too, not by when display begins. A
    // stable sort keeps table order for missions that start together.
    std::stable_sort(missions.begin(), missions.end(),
                     [](const auto& a, const auto& b) { return a->startTime > b->startTime; });
    return missions;
}
Rows<GuildMissionData> GuildMissionSeasonTableHelper::GetOpenMissions() {
    // IsOpened has two overloads; the parameter type of LatestFirst selects the one that takes a
    // time.
    return LatestFirst(&GuildMissionSeasonTableExtensions::IsOpened);
}
Rows<GuildMissionData> GuildMissionSeasonTableHelper::GetDisplayableMissions() {
    return LatestFirst(&GuildMissionSeasonTableExtensions::IsDisplayable);
}

bool GuildMissionSeasonTableExtensions::IsOpened(const Data& mission, DateTime now) {
    // The start belongs to the season and the end doesn't. A season from 10:00 to 12:00 is open at
    // 10:00 and closed at 12:00, so one that starts at 12:00 follows without overlap.
    return mission.startTime <= now && now < mission.endTime;
}
bool GuildMissionSeasonTableExtensions::IsDisplayable(const Data& mission, DateTime now) {
    // The display period has its own pair of dates, so a mission may be displayable without being
    // open.
    return mission.displayStartTime <= now && now < mission.displayEndTime;
}
bool GuildMissionSeasonTableExtensions::IsOpened(const Data& mission) {
    return IsOpened(mission, TableTimeNow());
}
bool GuildMissionSeasonTableExtensions::IsDisplayable(const Data& mission) {
    return IsDisplayable(mission, TableTimeNow());
}
static std::string LocalDate(DateTime japan, std::string_view formatKey) {
    // The translated text is put inside the placeholder as its date format: a text of MM/dd makes
    // {0:MM/dd}. It must therefore hold a format and not a whole sentence.
    return FormatText("{0:" + TextOf(formatKey) + "}", ToLocalTime(japan));
}
std::string GuildMissionSeasonTableExtensions::StartTimeString(const Data& mission) {
    return LocalDate(mission.startTime, "DIC_GUILD_MISSION_START_TIME_FORMAT");
}
std::string GuildMissionSeasonTableExtensions::EndTimeString(const Data& mission) {
    return LocalDate(mission.endTime, "DIC_GUILD_MISSION_END_TIME_FORMAT");
}
std::string GuildMissionSeasonTableExtensions::ScheduleDateString(const Data& mission) {
    // The two dates arrive here as finished strings, so this text only places them and can't
    // format them further.
    return FormatText(TextOf("DIC_GUILD_MISSION_SCHEDULE_DATE_FORMAT"), StartTimeString(mission),
                      EndTimeString(mission));
}
std::string GuildMissionSeasonTableExtensions::ToLogString(const Data& mission) {
    return FormatText("{0} ds:{1} s:{2} e:{3} de:{4}", WriteText(mission), mission.displayStartTime, mission.startTime,
                      mission.endTime, mission.displayEndTime);
}

// ---- Daily rewards, flags, requests, privileges

List<GuildDailyData> GuildDailyTableHelper::GuildDailyTable() {
    return Tables().GuildDailyTable;
}
Ptr<const GuildDailyData> GuildDailyTableHelper::Get(std::uint64_t serial) {
    // Serial 0 means no entry and returns null without a search, so a row with serial 0 can't be
    // reached this way.
    return serial ? FirstRow(GuildDailyTable(), &GuildDailyData::serial, serial) : nullptr;
}
List<GuildDailyRewardData> GuildDailyRewardTableHelper::GuildDailyRewardTable() {
    return Tables().GuildDailyRewardTable;
}
Ptr<const GuildDailyRewardData> GuildDailyRewardTableHelper::Get(std::uint64_t serial) {
    return serial ? FirstRow(GuildDailyRewardTable(), &GuildDailyRewardData::serial, serial) : nullptr;
}
List<GuildFlagData> GuildFlagTableHelper::GuildFlagTable() {
    return Tables().GuildFlagTable;
}
Ptr<const GuildFlagData> GuildFlagTableHelper::Get(std::uint64_t id) {
    return id ? FirstRow(GuildFlagTable(), &GuildFlagData::code, id) : nullptr;
}
List<GuildItemRequestData> GuildItemRequestTableHelper::GuildItemRequestTable() {
    return Tables().GuildItemRequestTable;
}
Ptr<const GuildItemRequestData> GuildItemRequestTableHelper::Get(std::uint64_t id) {
    // The id is compared with the code of the requested item, not with a number of the request row
    // itself.
    return id ? FirstRow(GuildItemRequestTable(), &GuildItemRequestData::stackedItemCode, id) : nullptr;
}

bool GuildMissionRewardExtensions::IsInRange(const GuildMissionSeasonRewardData& self, std::uint32_t currentRank) {
    // Upper is the better rank and so the smaller number. With upper 1 and lower 10, ranks 1 and
    // 10 are both in range and 11 isn't. The row must have its condition set, as it is read
    // without a check.
    return self.condition->upper <= currentRank && currentRank <= self.condition->lower;
}
bool GuildMissionRewardExtensions::HasCleared(const GuildMissionPersonalRewardData& self,
                                              std::uint32_t accumulatedPoint) {
    // Reaching the total exactly is enough: 500 points clear a condition of 500. The condition
    // must be set here as well.
    return accumulatedPoint >= self.condition->totalPoint;
}
bool GuildMissionRewardExtensions::HasCleared(const GuildMissionAchievedRewardData& self,
                                              std::uint32_t accumulatedPoint) {
    return accumulatedPoint >= self.condition->totalPoint;
}

List<GuildPrivilegeData> GuildPrivilegeTableHelper::GuildPrivilegeTable() {
    return Tables().GuildPrivilegeTable;
}
Ptr<const GuildPrivilegeData> GuildPrivilegeTableHelper::Get(std::uint32_t guildLevel) {
    // Collects the rows whose limit the guild has reached; the last of them is the answer, so the
    // table must list its limits in rising order. With limits 1, 5 and 10, level 7 keeps 1 and 5
    // and gets the row of 5. Below the first limit the result is null.
    const auto reached = AllRows(GuildPrivilegeTable(),
                                 [&](const GuildPrivilegeData& row) { return row.lowerLevelLimit <= guildLevel; });
    return reached.empty() ? nullptr : reached.back();
}

}  // namespace Norwend::Zoz
