/*
 * Answers questions about towers, their floors, rewards and opening times, and about raids.
 * GetFloorData scans what GetAllFloorData finds, while floor rewards are stored by tower and need
 * no scan. Lookups by time share IsOpen, and GetAllTowerScheduleData leaves the choice of rows to
 * ShowInTowerSelect. Where several rows fit, some lookups take the first and others the last, so
 * the order of rows in the tables matters.
 */
#include "Towers.h"

#include <algorithm>

#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/RaidData.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerFloorRewardData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/TowerSelectData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Both ends count as open: with beginAt 100 and endAt 200, dates 100 and 200 are in and 201 is
// out.
static bool IsOpen(const TowerScheduleData& schedule, std::uint32_t date) {
    return schedule.beginAt <= date && date <= schedule.endAt;
}

List<TowerData> TowerTableHelper::TowerTable() {
    return Tables().TowerTable;
}
Ptr<const TowerData> TowerTableHelper::GetTowerData(std::uint32_t code) {
    // 0 stands for no tower and is turned away before the search, so a row with code 0 can't be
    // found here.
    return code ? FirstRow(TowerTable(), &TowerData::code, code) : nullptr;
}
Rows<TowerFloorData> TowerTableHelper::GetAllFloorData(std::uint32_t towerCode) {
    return towerCode ? AllRows(Tables().TowerFloorTable, &TowerFloorData::towerCode, towerCode)
                     : Rows<TowerFloorData>();
}
Ptr<const TowerFloorData> TowerTableHelper::GetFloorData(std::uint32_t towerCode, std::uint32_t floorNumber) {
    // A floorNumber of 0 matches nothing, and a towerCode of 0 gives no rows to scan; both end in
    // nullptr.
    for (const auto& floor : GetAllFloorData(towerCode))
        if (floorNumber && floor->floor == floorNumber)
            return floor;
    return nullptr;
}
Ptr<const TowerFloorRewardData> TowerTableHelper::GetFloorRewardData(std::uint32_t towerCode,
                                                                     std::uint32_t floorNumber) {
    return Tables().PartialData->TowerFloorRewardTable.Find(towerCode).Find(floorNumber);
}
Rows<TowerFloorRewardData> TowerTableHelper::GetAllFloorRewardData(std::uint32_t towerCode) {
    return AllRows(Tables().PartialData->TowerFloorRewardTable.Find(towerCode));
}
List<TowerSeasonRewardData> TowerTableHelper::GetSeasonRewardData(std::uint32_t towerCode) {
    return Tables().PartialData->TowerSeasonRewardTable.Find(towerCode);
}

Ptr<const TowerScheduleData> TowerTableHelper::GetTowerScheduleData(std::uint32_t towerCode, std::uint32_t date) {
    const auto open = AllRows(Tables().TowerScheduleTable, [&](const Schedule& schedule) {
        return schedule.towerCode == towerCode && IsOpen(schedule, date);
    });
    // When periods of one tower overlap, the last row in the table wins: of 100 to 200 and then
    // 150 to 300, date 160 gives the second.
    return open.empty() ? nullptr : open.back();
}
Rows<TowerScheduleData> TowerTableHelper::GetAllTowerScheduleData(std::uint32_t date) {
    Rows<Schedule> shown;
    // Rows are compared with those already taken, so a hidden row doesn't block a later one of the
    // same eventType. The first to be shown wins, unlike in GetTowerScheduleData.
    for (const auto& schedule : AllRows(Tables().TowerScheduleTable))
        if (ShowInTowerSelect(*schedule, date) && std::none_of(shown.begin(), shown.end(), [&](const auto& other) {
                return other->eventType == schedule->eventType;
            }))
            shown.push_back(schedule);
    return shown;
}
bool TowerTableHelper::ShowInTowerSelect(const Schedule& schedule, std::uint32_t date) {
    switch (schedule.showType) {
        case Schedule::ShowType::AlwaysShow:
            return true;
        case Schedule::ShowType::AlwaysHide:
            return false;
        default:
            return IsOpen(schedule, date);
    }
}
std::uint32_t TowerTableHelper::FindTowerCodeByEventType(std::uint32_t eventType, std::uint32_t currentUnixDate) {
    return OrEmpty(FirstRow(Tables().TowerScheduleTable,
                            [&](const Schedule& schedule) {
                                // A schedule that begins exactly now still counts, one that began
                                // earlier doesn't. The first match in table order is taken, which
                                // need not be the one that begins soonest.
                                return schedule.eventType == eventType && schedule.beginAt >= currentUnixDate;
                            }))
        .towerCode;
}
List<TowerSelectData> TowerTableHelper::TowerSelectTable() {
    return Tables().PartialData3->TowerSelectTable;
}
Ptr<const TowerSelectData> TowerTableHelper::GetTowerSelectData(std::uint32_t towerSelectCode) {
    const auto rows = AllRows(TowerSelectTable(), &TowerSelectData::id, towerSelectCode);
    // Of rows that share an id the last wins, whereas GetTowerData takes the first.
    return rows.empty() ? nullptr : rows.back();
}

Ptr<const RaidData> RaidTableHelper::GetRaidData(std::uint64_t code) {
    return Tables().RaidTable.Find(code);
}
Ptr<const RaidData> RaidTableHelper::GetRaidDataByBattleCode(std::uint32_t battleCode) {
    return FirstRow(Tables().RaidTable, &RaidData::battleCode, battleCode);
}
Ptr<const RaidLevelLimitedParamData> RaidLevelLimitedParamTableHelper::GetRaidLevelLimitedParamData(
    std::uint32_t level) {
    return Tables().RaidLevelLimitedParamTable.Find(level);
}

}  // namespace Norwend::Zoz
