/*
 * Declares stateless lookups for events: their areas, bonuses, bosses and enemy libraries. Some
 * are meant to be chained, with a list or code from one call passed to the next, and a null or
 * empty result means that nothing matched.
 */
#pragma once
#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Areas that open for an event, or on some days of each week.
struct EventMapTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::EventMapGroupData>> EventMapTable();
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::EventMapRegularScheduleData>>
    EventMapRegularScheduleTable();
    static Ptr<const NorwendData::EventMapGroupData> GetEventGroupData(std::uint32_t eventCode);
    // Takes the code of a map, not of an event, and goes through the groups to find it.
    static Ptr<const NorwendData::EventMapData> GetEventMapData(std::uint32_t code);
    static bool IsEventMap(std::uint32_t code) { return static_cast<bool>(GetEventMapData(code)); }
    static bool IsReproductionEvent(std::uint32_t eventCode);
    // Tests only the regular schedule table, so its answer is independent of IsEventMap.
    static bool IsRegularEventMap(std::uint32_t code) { return EventMapRegularScheduleTable().Contains(code); }
};

struct EventBonusTableHelper {
    using Item = NorwendData::EventBonusItemData;
    static Ptr<const NorwendData::EventBonusData> GetEventBonusData(std::uint32_t eventBonusCode);
    static NorwendData::List<Item> GetEventBonusItemList(std::uint32_t eventBonusItemCode);
    // Expects a list such as GetEventBonusItemList gives. The number must match exactly; there is
    // no fallback to a nearby one.
    static Ptr<const Item> GetEventBonusItemData(const NorwendData::List<Item>& list, std::uint32_t arrivalNumber);
};

struct EventBossTableHelper {
    static NorwendData::List<NorwendData::EventBossData> GetEventBossList(std::uint64_t eventCode);
    static Ptr<const NorwendData::EventBossData> GetEventBossData(std::uint64_t eventCode, std::uint64_t bossCode);
    // Keyed by a reward code, not by the event's code.
    static NorwendData::List<NorwendData::EventBossRewardData> GetEventBossRewardList(std::uint64_t rewardCode);
    // The next reward to earn.
    static Ptr<const NorwendData::EventBossRewardData> GeChallengingEventBossReward(std::uint64_t rewardCode,
                                                                                    std::uint32_t currentDestroyCount);
};

struct EventEnemyLibraryTableHelper {
    using Library = NorwendData::EventEnemyLibraryData;
    using Enemy = Library::EventEnemyLibraryEnemyData;
    using Mission = Library::EventEnemyLibraryMissionData;
    static Ptr<const Library> GetLibraryData(std::uint32_t eventCode);
    static NorwendData::List<Enemy> GetEnemyList(std::uint32_t eventCode);
    // Gives the missions of one enemy row: the first whose base code matches and whose rarity is
    // either 0 or the one asked for.
    static NorwendData::List<Mission> GetMissionList(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                     std::uint32_t rarity);
    static Ptr<const Mission> GetMissionData(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                             std::uint32_t rarity, std::uint32_t missionCode);
};

}  // namespace Norwend::Zoz
