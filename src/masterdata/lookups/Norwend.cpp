/*
 * Answers questions about bodies, parts, levels and facilities by reading the loaded master
 * tables. Lookups by a table's key go through Find, while searches on another field scan with
 * FirstRow or AllRows, where the order of the table decides between equal matches. Getters such as
 * GetPrice and GetNameByType pass the row through OrEmpty before they read a field, so their
 * callers have no null to check. No table is changed here, and the only state kept is the cache in
 * GetMaxTotalExp.
 */
#include "Norwend.h"

#include <algorithm>

#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendModelTableData.h"
#include "masterdata/NorwendMonsterRecycleData.h"
#include "masterdata/NorwendPartsConvertData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/NorwendTableData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// ---- Bodies, parts, covers, levels

Ptr<const NorwendTableData> NorwendTableHelper::GetDefaultTableData() {
    // The predicate accepts any row, so the first one in the table is the default, and putting
    // another row in front changes it.
    return FirstRow(Tables().NorwendTable, [](const NorwendTableData&) { return true; });
}
Ptr<const NorwendTableData> NorwendTableHelper::GetNorwendTableData(std::uint64_t code) {
    const auto row = Tables().NorwendTable.Find(code);
    // An unknown code falls back to the default body, so the row can belong to a code other than
    // the one asked for.
    return row ? row : GetDefaultTableData();
}

Ptr<const NorwendPartsData> NorwendPartsTableHelper::GetItem(std::uint64_t code) {
    return Tables().NorwendPartsTable.Find(code);
}
Ptr<const NorwendPartsData> NorwendPartsTableHelper::GetEvolutionSourceData(std::uint64_t code) {
    // Rows point forward through evolutionCode, so this walks the link backwards: the source of 20
    // is the row whose evolutionCode is 20.
    return FirstRow(Tables().NorwendPartsTable, &Data::evolutionCode, code);
}
bool NorwendPartsTableHelper::IsAttackEquipment(Ptr<const Data> data) {
    // The null test comes first, so a failed lookup counts as no attack equipment.
    return data && data->extensionSkill1;
}

Ptr<const NorwendPartsConvertData> NorwendPartsConvertTableHelper::GetNorwendPartsConvertData(std::uint64_t inGroupId) {
    return Tables().NorwendPartsConvertTable.Find(inGroupId);
}
bool NorwendPartsConvertTableHelper::IsConvertableItem(std::uint64_t groupId) {
    return Tables().NorwendPartsConvertTable.Contains(groupId);
}
std::uint64_t NorwendPartsConvertTableHelper::GetOutgoingId(std::uint64_t groupid) {
    // OrEmpty puts an empty row in place of a missing one, so the field can be read at once.
    return OrEmpty(GetNorwendPartsConvertData(groupid)).outGroupId;
}
std::uint32_t NorwendPartsConvertTableHelper::GetRequiredNumber(std::uint64_t groupid) {
    return OrEmpty(GetNorwendPartsConvertData(groupid)).requiredNumber;
}
std::uint32_t NorwendPartsConvertTableHelper::GetPrice(std::uint64_t groupid) {
    return OrEmpty(GetNorwendPartsConvertData(groupid)).price;
}
std::uint32_t NorwendPartsConvertTableHelper::GetSuccessRate(std::uint64_t groupid) {
    return OrEmpty(GetNorwendPartsConvertData(groupid)).successRate;
}
std::uint64_t NorwendPartsConvertTableHelper::GetIngoingId(std::uint64_t outGroupId) {
    // The table is keyed by the ingoing group, so the way back has to scan outGroupId. If groups 5
    // and 6 both lead to 9, asking for 9 gives whichever row comes first.
    return OrEmpty(FirstRow(Tables().NorwendPartsConvertTable, &NorwendPartsConvertData::outGroupId, outGroupId))
        .inGroupId;
}

Ptr<const NorwendCoverData> NorwendCoverTableHelper::GetNorwendCoverData(std::uint64_t coverCode) {
    return Tables().PartialData->NorwendCoverTable.Find(coverCode);
}

Ptr<const NorwendLevelTableData> NorwendLevelTableHelper::GetNorwendLevelData(std::uint32_t level) {
    return Tables().NorwendLevelTable.Find(level);
}
std::uint32_t NorwendLevelTableHelper::GetMaxTotalExp() {
    // The static cache outlives the call and is shared by the callers; the scan is handed over as
    // a lambda for the cache to run when it needs a value.
    static TableCache<std::uint32_t> cache;
    return cache.Get([] {
        // Starting at 0 makes 0 the answer for an empty table. The largest value wins, so the
        // order of the rows doesn't matter.
        std::uint32_t most = 0;
        for (const auto& row : AllRows(Tables().NorwendLevelTable))
            most = std::max(most, row->totalExp);
        return most;
    });
}
std::uint32_t NorwendLevelTableHelper::GetRequiredNorwendLevelForGuildRequestUnlockLevel(std::uint32_t unlockLevel) {
    // An exact match is needed. If levels 12 and 10 both carry unlock level 3, asking for 3 gives
    // 10; if no row carries 4, asking for 4 gives 0.
    const auto rows = AllRows(Tables().NorwendLevelTable, &NorwendLevelTableData::guildRequestUnlockLevel, unlockLevel);
    const auto lowest =
        std::min_element(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->level < b->level; });
    // min_element returns end() for an empty range, which has to be ruled out before the iterator
    // is dereferenced.
    return lowest == rows.end() ? 0 : (*lowest)->level;
}
std::uint32_t NorwendLevelTableHelper::GetGuildRequestUnlockLevel(std::uint32_t norwendLevel) {
    return OrEmpty(GetNorwendLevelData(norwendLevel)).guildRequestUnlockLevel;
}

// Both getters below read the same row through this, the first one with the rarity. The result is
// a reference, so it must refer to something that outlives the call.
static const NorwendMonsterRecycleData& Recycled(std::uint32_t rarity) {
    return OrEmpty(FirstRow(Tables().NorwendMonsterRecycleTable, &NorwendMonsterRecycleData::rarity, rarity));
}
std::uint32_t NorwendMonsterRecycleTableHelper::GetAnima(std::uint32_t rarity) {
    return Recycled(rarity).anima;
}
std::uint32_t NorwendMonsterRecycleTableHelper::GetPrice(std::uint32_t rarity) {
    return Recycled(rarity).price;
}

// ---- Facilities

Ptr<const NorwendFacilityData> NorwendFacilityTableHelper::GetItem(std::uint64_t code) {
    return Tables().NorwendFacilityTable.Find(code);
}
Ptr<const NorwendFacilityData> NorwendFacilityTableHelper::GetEvolutionSourceData(std::uint64_t code) {
    return FirstRow(Tables().NorwendFacilityTable, &Data::evolutionCode, code);
}
Ptr<const NorwendFacilityData> NorwendFacilityTableHelper::GetMaxLevelItem(std::uint64_t code) {
    const auto row = FirstRow(Tables().NorwendFacilityTable, &Data::code, code);
    // A missing row goes back as null, and a row with code 0 goes back as itself without a search
    // for its siblings.
    if (!row || !row->code)
        return row;
    // Siblings share baseFacilityCode, and the top one has a level equal to its own maxLevel. With
    // levels 1 to 5 and maxLevel 5, the code of level 2 gives the row of level 5; without such a
    // row the result is null.
    return FirstRow(Tables().NorwendFacilityTable, [&](const Data& other) {
        return other.baseFacilityCode == row->baseFacilityCode && other.level == other.maxLevel;
    });
}
std::string NorwendFacilityTableHelper::GetNameByType(std::uint32_t type) {
    // Facilities can share an effect type, and the name is that of the first match.
    return OrEmpty(FirstRow(Tables().NorwendFacilityTable, &Data::effectType, type)).name.Str();
}
Rows<NorwendFacilityData> NorwendFacilityTableHelper::GetItemsBasedBaseCode(std::uint64_t baseCode) {
    return AllRows(Tables().NorwendFacilityTable, &Data::baseFacilityCode, baseCode);
}

List<NorwendFacilityTalkData> NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(
    std::uint32_t baseCharacterSeries, bool isConditions) {
    // The first key is the series, the second the flag. The second Find works on the first one's
    // result untested, so it relies on an unknown series still giving something to search.
    return Tables().NorwendFacilityTalkTable.Find(baseCharacterSeries).Find(isConditions);
}
Ptr<const NorwendFacilityTalkData> NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(std::uint32_t code) {
    // A talk's own code is not one of the two keys above, so the rows have to be searched for it.
    return FirstRow(Tables().NorwendFacilityTalkTable, &Data::code, code);
}
Ptr<const NorwendFacilityTalkData> NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkDataByStoryCode(
    std::uint64_t storyTableCode) {
    return FirstRow(Tables().NorwendFacilityTalkTable, &Data::storyTableCode, storyTableCode);
}

List<NorwendModelTableData> NorwendModelTableHelper::GetNorwendModelDataList(std::uint64_t code) {
    return Tables().NorwendModelTable.Find(code);
}
Ptr<const NorwendModelTableData> NorwendModelTableHelper::GetNorwendModelData(std::uint64_t code, std::uint32_t level) {
    // The code selects the list and the level one entry in it: a list with levels 1 and 5 gives
    // null for 3.
    return FirstRow(GetNorwendModelDataList(code), &Data::level, level);
}

Ptr<const NorwendEventCharaData> NorwendEventCharaTableHelper::GetNorwendEventCharaData(std::uint32_t code) {
    return Tables().NorwendEventCharaTable.Find(code);
}

}  // namespace Norwend::Zoz
