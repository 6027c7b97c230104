/*
 * Offers static lookups for towers and raids, with no state of their own. The four inline
 * accessors hand out tables for callers who search by themselves, and the other methods mostly
 * narrow a table to a tower, a floor or a moment. GetAllTowerScheduleData puts its rows through
 * ShowInTowerSelect, which can also be asked about one row alone.
 */
#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"

// Towers and raids. `date` is in seconds since 1970, as their schedules are.

namespace Norwend::Zoz {

struct TowerTableHelper {
    using Schedule = NorwendData::TowerScheduleData;
    // The return type of these four is deduced from the body, so the body has to stay where
    // callers can see it.
    static const auto& TowerFloorTable() { return Tables().TowerFloorTable; }
    static const auto& TowerScheduleTable() { return Tables().TowerScheduleTable; }
    // Reaches through PartialData, for which NorwendDatabasePartial.h has to be included here and
    // not just in the .cpp.
    static const auto& TowerFloorRewardTable() { return Tables().PartialData->TowerFloorRewardTable; }
    static const auto& TowerSeasonRewardTable() { return Tables().PartialData->TowerSeasonRewardTable; }
    static NorwendData::List<NorwendData::TowerData> TowerTable();
    static Ptr<const NorwendData::TowerData> GetTowerData(std::uint32_t code);
    static Rows<NorwendData::TowerFloorData> GetAllFloorData(std::uint32_t towerCode);
    // Both numbers have the same type, so swapped arguments would compile: the tower comes first,
    // then the floor.
    static Ptr<const NorwendData::TowerFloorData> GetFloorData(std::uint32_t towerCode, std::uint32_t floorNumber);
    static Ptr<const NorwendData::TowerFloorRewardData> GetFloorRewardData(std::uint32_t towerCode,
                                                                           std::uint32_t floorNumber);
    static Rows<NorwendData::TowerFloorRewardData> GetAllFloorRewardData(std::uint32_t towerCode);
    static NorwendData::List<NorwendData::TowerSeasonRewardData> GetSeasonRewardData(std::uint32_t towerCode);

    // Null when no schedule of this tower covers `date`.
    static Ptr<const Schedule> GetTowerScheduleData(std::uint32_t towerCode, std::uint32_t date);
    static Rows<Schedule> GetAllTowerScheduleData(std::uint32_t date);  // those to choose from, one of each event type
    static bool ShowInTowerSelect(const Schedule& schedule, std::uint32_t date);
    static std::uint32_t FindTowerCodeByEventType(std::uint32_t eventType,
                                                  std::uint32_t currentUnixDate);  // yet to begin
    static NorwendData::List<NorwendData::TowerSelectData> TowerSelectTable();
    static Ptr<const NorwendData::TowerSelectData> GetTowerSelectData(std::uint32_t towerSelectCode);
};

struct RaidTableHelper {
    static Ptr<const NorwendData::RaidData> GetRaidData(std::uint64_t code);
    static Ptr<const NorwendData::RaidData> GetRaidDataByBattleCode(std::uint32_t battleCode);
};

struct RaidLevelLimitedParamTableHelper {
    static Ptr<const NorwendData::RaidLevelLimitedParamData> GetRaidLevelLimitedParamData(std::uint32_t level);
};

}  // namespace Norwend::Zoz
