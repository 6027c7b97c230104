/*
 * Declares static lookups for fishing, which hold no instance state and read the tables currently
 * loaded. The table getters give out whole tables by reference, while the row getters return a
 * pointer to a single row. Results that combine several tables are AreaRecord entries.
 */
#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {

struct FishingTableHelper {
    static const auto& GetFishTable() { return Tables().PartialData->FishTable; }
    static const auto& GetFishGaugeTable() { return Tables().PartialData->FishGaugeTable; }
    static const auto& GetFishBaitTable() { return Tables().PartialData->FishBaitTable; }
    static const auto& GetFishRodTable() { return Tables().PartialData->FishRodTable; }
    static const auto& GetFishCharacterTable() { return Tables().PartialData->FishCharacterTable; }
    static Ptr<const NorwendData::FishData> GetFishData(std::uint64_t code);
    static Ptr<const NorwendData::FishData> GetFishDataByBaseCode(std::uint64_t baseCode);
    static Ptr<const NorwendData::FishGaugeData> GetFishGaugeData(std::uint32_t code);
    static Ptr<const NorwendData::FishBaitTableData> GetFishBaitTableData(std::uint64_t code);
    static Ptr<const NorwendData::FishRodTableData> GetFishRodTableData(std::uint64_t code);
    static Ptr<const NorwendData::FishCharacterData> GetFishCharacterData(std::uint32_t code);

    static Ptr<const NorwendData::FishExpData> GetFishExpData(std::uint64_t exp);  // the level reached
    // Takes the row from GetFishExpData rather than raw experience, because the search goes by its
    // level plus one: from level 7 it looks for 8.
    static Ptr<const NorwendData::FishExpData> GetNextFishExpData(const NorwendData::FishExpData& expData);

    // Checks the length against the scores of this fish alone; it doesn't look at which rewards
    // were collected.
    static bool IsLastCrownAchievementCleared(std::uint64_t fishBaseCode, float fishLength);
    static Ptr<const NorwendData::FishAchievementData> GetFishAchievementData(
        const Network::mission_protocol::fishing_fish_record_struct& record);
    static Ptr<const NorwendData::FishAchievementRewardData> GetFishAchievementRewardData(std::uint32_t code);

    // The areas in their order, each with its groups of fish.
    struct AreaRecord {
        Ptr<const NorwendData::FishAreaData> area;
        // Empty for an area that has no groups, so check before reading the first one.
        Rows<NorwendData::FishGroupData> groups;
    };
    // The list is shared through a cache: copy it before changing or reordering it.
    static const std::vector<AreaRecord>& GetFishAreaRecordDict();
};

}  // namespace Norwend::Zoz
