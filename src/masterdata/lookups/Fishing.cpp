/*
 * Reads the fishing tables of the master data and joins or searches them where a plain lookup by
 * code isn't enough. Experience is turned into a level row by walking the totals in table order,
 * and that row then leads to the next level. Crown achievements are searched by fish and length or
 * by a record from the protocol. The area list is built from three tables and goes through a
 * cache.
 */
#include "Fishing.h"

#include <algorithm>

#include "masterdata/FishAchievementData.h"
#include "masterdata/FishAreaGroupData.h"
#include "masterdata/FishData.h"
#include "masterdata/FishExpData.h"
#include "masterdata/FishGroupData.h"
#include "protocol/fishing_fish_record_struct.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const FishData> FishingTableHelper::GetFishData(std::uint64_t code) {
    return Tables().PartialData->FishTable.Find(code);
}
Ptr<const FishData> FishingTableHelper::GetFishDataByBaseCode(std::uint64_t baseCode) {
    return FirstRow(Tables().PartialData->FishTable, &FishData::baseCode, baseCode);
}
Ptr<const FishGaugeData> FishingTableHelper::GetFishGaugeData(std::uint32_t code) {
    return Tables().PartialData->FishGaugeTable.Find(code);
}
Ptr<const FishBaitTableData> FishingTableHelper::GetFishBaitTableData(std::uint64_t code) {
    return Tables().PartialData->FishBaitTable.Find(code);
}
Ptr<const FishRodTableData> FishingTableHelper::GetFishRodTableData(std::uint64_t code) {
    return Tables().PartialData->FishRodTable.Find(code);
}
Ptr<const FishCharacterData> FishingTableHelper::GetFishCharacterData(std::uint32_t code) {
    return Tables().PartialData->FishCharacterTable.Find(code);
}

Ptr<const FishExpData> FishingTableHelper::GetFishExpData(std::uint64_t exp) {
    // Stays empty when exp is below the total of the first row.
    Ptr<const FishExpData> reached;
    for (const auto& level : AllRows(Tables().PartialData->FishExpTable)) {
        // The early stop needs rows in rising order of totalExp. With totals 0, 100 and 250, an
        // exp of 120 stops at 250 and returns the row of 100; an exp of exactly 100 reaches that
        // row too.
        if (level->totalExp > exp)
            break;
        reached = level;
    }
    return reached;
}
Ptr<const FishExpData> FishingTableHelper::GetNextFishExpData(const FishExpData& expData) {
    return Tables().PartialData->FishExpTable.Find(expData.level + 1);
}

bool FishingTableHelper::IsLastCrownAchievementCleared(std::uint64_t fishBaseCode, float fishLength) {
    // Cleared means that no row of this fish asks for a greater length, so a fish without rows
    // counts as cleared. With scores 30 and 50, a length of 50 passes and 49.5 doesn't.
    return !FirstRow(Tables().PartialData->FishAchievementTable, [&](const FishAchievementData& row) {
        return row.rewardTargetCode == fishBaseCode && fishLength < row.rewardScore;
    });
}
Ptr<const FishAchievementData> FishingTableHelper::GetFishAchievementData(
    const Network::mission_protocol::fishing_fish_record_struct& record) {
    return FirstRow(Tables().PartialData->FishAchievementTable, [&](const FishAchievementData& row) {
        return row.rewardTargetCode == record.fish_base_code &&
               static_cast<std::uint32_t>(row.priority) == record.recivie_reward;
    });
}
Ptr<const FishAchievementRewardData> FishingTableHelper::GetFishAchievementRewardData(std::uint32_t code) {
    return Tables().PartialData->FishAchievementRewardTable.Find(code);
}

const std::vector<FishingTableHelper::AreaRecord>& FishingTableHelper::GetFishAreaRecordDict() {
    static TableCache<std::vector<AreaRecord>> cache;
    return cache.Get([] {
        std::vector<AreaRecord> areas;
        for (const auto& [code, area] : Tables().PartialData->FishAreaTable) {
            AreaRecord record{area, {}};
            // An area without a row in the area group table keeps an empty list, even if the fish
            // group table has rows under its code.
            if (FirstRow(Tables().PartialData->FishAreaGroupTable, &FishAreaGroupData::code, code))
                record.groups = AllRows(Tables().PartialData->FishGroupTable, &FishGroupData::code, code);
            areas.push_back(std::move(record));
        }
        return areas;
    });
}

}  // namespace Norwend::Zoz
