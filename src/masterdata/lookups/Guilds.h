/*
 * Declares the static lookups for guild data, grouped by table. The table helpers find rows, while
 * the Extensions structs judge or describe a row the caller already has. Season lists rely on the
 * time tests of the season extensions, so a change to those tests also changes which missions are
 * listed.
 */
#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

struct GuildChallengeTableHelper {
    // These getters return references to the tables; the methods below return rows chosen by
    // event.
    static const auto& ScheduleTable() { return Tables2().GuildChallengeScheduleTable; }
    static const auto& ItemTable() { return Tables2().GuildChallengeItemTable; }
    static const auto& AchievementTable() { return Tables2().GuildChallengeAchievementTable; }
    static Ptr<const NorwendData::GuildChallengeScheduleData> GetScheduleData(std::uint32_t eventCode);
    static NorwendData::List<NorwendData::GuildChallengeAchievementData> GetAchievementData(std::uint32_t eventCode);
    static Rows<NorwendData::GuildChallengeItemData> GetItemsData(std::uint32_t eventCode, std::uint32_t step);
    // Null when the step has no achievement or its reward holds no items.
    static Ptr<const NorwendData::ItemCountData> GerRewardItemData(std::uint32_t eventCode, std::uint32_t step);
    // Highest step that has an achievement, or 0 when the event has none.
    static std::uint32_t GetMaxStep(std::uint32_t eventCode);
};

// The dates of seasons are Japan's.
struct GuildMissionSeasonTableHelper {
    using Data = NorwendData::GuildMissionData;
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> GuildMissionSeasonTable();
    static Ptr<const Data> Get(std::uint32_t seasonId);
    // Evaluated at each call against the table clock, so a list kept by the caller can go out of
    // date.
    static Rows<Data> GetOpenMissions();  // the latest start first
    static Rows<Data> GetDisplayableMissions();
};

struct GuildMissionSeasonTableExtensions {
    using Data = NorwendData::GuildMissionData;
    // Pass the time when several missions must be judged at the same moment; the overload without
    // it reads the clock at each call.
    static bool IsOpened(const Data& mission, DateTime now);
    static bool IsOpened(const Data& mission);
    static bool IsDisplayable(const Data& mission, DateTime now);
    static bool IsDisplayable(const Data& mission);
    // Their dates are Japan's and shown in the device's time zone.
    static std::string StartTimeString(const Data& mission);
    static std::string EndTimeString(const Data& mission);
    static std::string ScheduleDateString(const Data& mission);
    static std::string ToLogString(const Data& mission);  // with its dates as the file has them
};

// Whether a guild or member has earned a reward of the guild mission.
struct GuildMissionRewardExtensions {
    static bool IsInRange(const NorwendData::GuildMissionSeasonRewardData& self, std::uint32_t currentRank);
    static bool HasCleared(const NorwendData::GuildMissionPersonalRewardData& self, std::uint32_t accumulatedPoint);
    static bool HasCleared(const NorwendData::GuildMissionAchievedRewardData& self, std::uint32_t accumulatedPoint);
    // Works for the two kinds of reward that have HasCleared. Season rewards go by rank and have
    // none. For a total of 100, 99 points are still challenging and 100 aren't.
    static bool IsChallenging(const auto& self, std::uint32_t points) { return !HasCleared(self, points); }
};

struct GuildDailyTableHelper {
    static NorwendData::List<NorwendData::GuildDailyData> GuildDailyTable();
    // Null for serial 0, which stands for no entry.
    static Ptr<const NorwendData::GuildDailyData> Get(std::uint64_t serial);
};

struct GuildDailyRewardTableHelper {
    static NorwendData::List<NorwendData::GuildDailyRewardData> GuildDailyRewardTable();
    static Ptr<const NorwendData::GuildDailyRewardData> Get(std::uint64_t serial);
};

struct GuildFlagTableHelper {
    static NorwendData::List<NorwendData::GuildFlagData> GuildFlagTable();
    // Null for id 0, as with the other guild tables searched by id.
    static Ptr<const NorwendData::GuildFlagData> Get(std::uint64_t id);
};

struct GuildItemRequestTableHelper {
    static NorwendData::List<NorwendData::GuildItemRequestData> GuildItemRequestTable();
    static Ptr<const NorwendData::GuildItemRequestData> Get(std::uint64_t id);  // the code of a stacked item
};

struct GuildPrivilegeTableHelper {
    static NorwendData::List<NorwendData::GuildPrivilegeData> GuildPrivilegeTable();
    // Takes the guild's level, not a row id, and returns the highest row reached.
    static Ptr<const NorwendData::GuildPrivilegeData> Get(std::uint32_t guildLevel);
};

}  // namespace Norwend::Zoz
