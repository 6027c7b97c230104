/*
 * Looks up event areas, bonus items, bosses and enemy libraries in the master tables, without
 * state of its own. Several lookups build on each other: a list is fetched by an event or reward
 * code and then searched for the single row wanted. In the enemy library the path runs from event
 * to enemy to mission, and a step that finds nothing leaves the next an empty list, so the end
 * result is empty or null.
 */
#include "Events.h"

#include "masterdata/EventBonusItemData.h"
#include "masterdata/EventBossData.h"
#include "masterdata/EventBossRewardData.h"
#include "masterdata/EventMapData.h"
#include "masterdata/EventMapGroupData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendDatabasePartial3.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Map<std::uint32_t, Ptr<const EventMapGroupData>> EventMapTableHelper::EventMapTable() {
    return Tables().PartialData->EventMapTable;
}
Map<std::uint32_t, Ptr<const EventMapRegularScheduleData>> EventMapTableHelper::EventMapRegularScheduleTable() {
    return Tables().PartialData2->EventMapRegularScheduleTable;
}
Ptr<const EventMapGroupData> EventMapTableHelper::GetEventGroupData(std::uint32_t eventCode) {
    return EventMapTable().Find(eventCode);
}
Ptr<const EventMapData> EventMapTableHelper::GetEventMapData(std::uint32_t code) {
    // A map's own code isn't the table's key, so the groups are searched in turn until one holds
    // it.
    for (const auto& group : AllRows(EventMapTable()))
        if (const auto map = FirstRow(group->mapDataList, &EventMapData::code, code))
            return map;
    return nullptr;
}
bool EventMapTableHelper::IsReproductionEvent(std::uint32_t eventCode) {
    // One reproduction map is enough to make the whole event count as one.
    return static_cast<bool>(
        FirstRow(OrEmpty(GetEventGroupData(eventCode)).mapDataList, &EventMapData::isReproduction, true));
}

Ptr<const EventBonusData> EventBonusTableHelper::GetEventBonusData(std::uint32_t eventBonusCode) {
    return Tables().EventBonusTable.Find(eventBonusCode);
}
List<EventBonusItemData> EventBonusTableHelper::GetEventBonusItemList(std::uint32_t eventBonusItemCode) {
    return Tables().EventBonusItemTable.Find(eventBonusItemCode);
}
Ptr<const EventBonusItemData> EventBonusTableHelper::GetEventBonusItemData(const List<Item>& list,
                                                                           std::uint32_t arrivalNumber) {
    return FirstRow(list, &Item::arrivalNumber, arrivalNumber);
}

List<EventBossData> EventBossTableHelper::GetEventBossList(std::uint64_t eventCode) {
    return Tables().PartialData2->EventBossTable.Find(eventCode);
}
Ptr<const EventBossData> EventBossTableHelper::GetEventBossData(std::uint64_t eventCode, std::uint64_t bossCode) {
    return FirstRow(GetEventBossList(eventCode), &EventBossData::bossCode, bossCode);
}
List<EventBossRewardData> EventBossTableHelper::GetEventBossRewardList(std::uint64_t rewardCode) {
    return Tables().PartialData2->EventBossRewardTable.Find(rewardCode);
}
Ptr<const EventBossRewardData> EventBossTableHelper::GeChallengingEventBossReward(std::uint64_t rewardCode,
                                                                                  std::uint32_t currentDestroyCount) {
    Ptr<const EventBossRewardData> next;
    // The list needn't be sorted: of the rewards not yet acquired, the one with the lowest
    // bossDestroyCount is kept, and the earlier one on a tie. If those at 30 and 20 are open, 20
    // is chosen; if none is open, the result is null. The loop takes references because the
    // address of the row is kept.
    for (const EventBossRewardData& reward : GetEventBossRewardList(rewardCode))
        if (!reward.IsAcquired(currentDestroyCount) && (!next || reward.bossDestroyCount < next->bossDestroyCount))
            next = &reward;
    return next;
}

Ptr<const EventEnemyLibraryData> EventEnemyLibraryTableHelper::GetLibraryData(std::uint32_t eventCode) {
    return FirstRow(Tables().PartialData3->EventEnemyLibraryTable, &Library::eventCode, eventCode);
}
List<EventEnemyLibraryData::EventEnemyLibraryEnemyData> EventEnemyLibraryTableHelper::GetEnemyList(
    std::uint32_t eventCode) {
    return OrEmpty(GetLibraryData(eventCode)).enemyList;
}
List<EventEnemyLibraryData::EventEnemyLibraryMissionData> EventEnemyLibraryTableHelper::GetMissionList(
    std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity) {
    const auto enemy = FirstRow(GetEnemyList(eventCode), [&](const Enemy& row) {
        // A row with rarity 0 fits every rarity. The first fit wins, so a rarity 0 row placed
        // before one of rarity 4 is also used for a request of 4.
        return row.baseCharacterCode == baseCharacterCode && (!row.rarity || row.rarity == rarity);
    });
    return OrEmpty(enemy).missionList;
}
Ptr<const EventEnemyLibraryData::EventEnemyLibraryMissionData> EventEnemyLibraryTableHelper::GetMissionData(
    std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity, std::uint32_t missionCode) {
    // Searches just the enemy row chosen by GetMissionList, so a mission listed only under another
    // row isn't found.
    return FirstRow(GetMissionList(eventCode, baseCharacterCode, rarity), &Mission::missionCode, missionCode);
}

}  // namespace Norwend::Zoz
