/*
 * Finds map, region, flag, icon, area, warp point, block and field NPC records in the master data
 * tables. Tables with a key are read with Find, while searches on other fields use FirstRow for
 * one match or AllRows for several. Several getters treat an id of 0 as no record and return null
 * at once. Getters for a single field read through OrEmpty, so a missing record gives the field of
 * an empty one instead of a null access.
 */
#include "Maps.h"

#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/FieldNpcEffectData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/MiniMapIconData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using namespace NorwendData;

List<MapInfo> MapTableHelper::MapTable() {
    return Tables().MapTable;
}
Ptr<const MapInfo> MapTableHelper::Get(std::uint32_t mapId) {
    // The table is a plain list, so this scans for the id; 0 skips the scan and gives null.
    return mapId ? FirstRow(MapTable(), &MapInfo::id, mapId) : nullptr;
}

Map<std::uint32_t, Ptr<const MapRegionData>> MapRegionTableHelper::MapRegionTable() {
    return Tables().MapRegionTable;
}
Ptr<const MapRegionData> MapRegionTableHelper::Get(std::uint32_t regionCode) {
    return regionCode ? MapRegionTable().Find(regionCode) : nullptr;
}
std::string MapRegionTableHelper::GetTemplateName(std::uint32_t regionCode) {
    const auto region = Get(regionCode);
    // The text is the code written in decimal, not a name: a templateNameCode of 1203 gives
    // "1203". An unknown region gives an empty string.
    return region ? std::to_string(region->templateNameCode) : "";
}
Rows<MapRegionData> MapRegionTableHelper::GetAll() {
    return AllRows(MapRegionTable());
}

Rows<MapRegionBuffItemData> MapRegionBuffItemTableHelper::GetMapRegionBuffDataList(std::uint32_t mapRegionCode) {
    return AllRows(Tables().PartialData2->MapRegionBuffItemTable, &MapRegionBuffItemData::mapRegionCode, mapRegionCode);
}

Map<std::uint32_t, List<MapFlagData>> MapFlagTableHelper::MapFlagTable() {
    return Tables().PartialData->MapFlagTable;
}
List<MapFlagData> MapFlagTableHelper::GetMapFlagDataList(std::uint32_t code) {
    // One code maps to a whole list of flags, so the result is that list and not a single record.
    return MapFlagTable().Find(code);
}

Ptr<const MiniMapIconData> MiniMapIconTableHelper::Get(std::uint64_t id) {
    return id ? FirstRow(Tables().PartialData->MiniMapIconTable, &MiniMapIconData::id, id) : nullptr;
}
std::string MiniMapIconTableHelper::GetSpriteName(std::uint64_t id) {
    return OrEmpty(Get(id)).spriteName.Str();
}

// ---- Areas, warp points and blocks

Map<std::uint32_t, Ptr<const WorldAreaData>> WorldAreaTableHelper::WorldAreaTable() {
    return Tables().WorldAreaTable;
}
Ptr<const WorldAreaData> WorldAreaTableHelper::Get(std::uint32_t code) {
    return code ? WorldAreaTable().Find(code) : nullptr;
}
std::uint32_t WorldAreaTableHelper::GetRegionCode(std::uint32_t worldAreaCode) {
    return OrEmpty(Get(worldAreaCode)).mapRegionCode;
}
WorldAreaData::DungenType WorldAreaTableHelper::GetDungeonType(std::uint32_t code) {
    // The stored number is cast without a range check, so a value with no matching enumerator
    // passes through; a switch on the result needs a default branch.
    return static_cast<DungenType>(OrEmpty(Get(code)).dungeonType);
}

Map<std::uint32_t, Ptr<const WarpPointData>> WarpPointTableHelper::WarpPointTable() {
    return Tables().WarpPointTable;
}
Ptr<const WarpPointData> WarpPointTableHelper::Get(std::uint32_t warpPointId) {
    return warpPointId ? WarpPointTable().Find(warpPointId) : nullptr;
}
Rows<WarpPointData> WarpPointTableHelper::GetAll() {
    return AllRows(WarpPointTable());
}
Rows<WarpPointData> WarpPointTableHelper::WarpPointDataByWorldAreaCode(std::uint32_t worldAreaCode) {
    // Unlike Get, this does not single out 0: it matches the points whose area code is stored as
    // 0.
    return AllRows(WarpPointTable(), &Data::worldAreaCode, worldAreaCode);
}
Rows<WarpPointData> WarpPointTableHelper::GetWarpPointDatasByWorldAreaCodeAndBlockId(std::uint32_t worldAreaCode,
                                                                                     std::uint32_t blockId) {
    // Both tests are needed because this lookup identifies a block by its area together with its
    // block id.
    return AllRows(WarpPointTable(), [&](const Data& point) {
        return point.worldAreaCode == worldAreaCode && point.areaBlockId == blockId;
    });
}
std::uint32_t WarpPointTableHelper::GetWarpPointIdByWorldAreaCodeAndUniqueId(std::uint32_t worldAreaCode,
                                                                             std::uint32_t uniqueId) {
    // Collects every match rather than stopping at the first, so that the count can show whether
    // the pair is ambiguous.
    const auto points = AllRows(WarpPointTable(), [&](const Data& point) {
        return point.worldAreaCode == worldAreaCode && point.uniqueId == uniqueId;
    });
    // Only a single match counts. With no match or with two the result is 0, which Get in turn
    // answers with null, so the id can be passed on unchecked.
    return points.size() == 1 ? points[0]->id : 0;
}

Rows<BlockData> BlockDataTableHelper::GetBlockDataByAreaCode(std::uint32_t areaCode) {
    return AllRows(Tables().BlockTable, &BlockData::areaCode, areaCode);
}
Ptr<const BlockData> BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(std::uint32_t areaCode,
                                                                            std::uint32_t blockId) {
    return FirstRow(Tables().BlockTable,
                    [&](const BlockData& block) { return block.areaCode == areaCode && block.blockId == blockId; });
}
Ptr<const BlockData> BlockDataTableHelper::GetBlockDataBySameBlockFogId(std::uint32_t sameBlockFogId) {
    // When several blocks share the fog id, the first in table order is returned; callers must not
    // expect the whole set.
    return FirstRow(Tables().BlockTable, &BlockData::sameBlockFogId, sameBlockFogId);
}

// ---- What stands in the field

Ptr<const FieldNpcData> FieldNpcTableHelper::GetFieldNpcData(std::uint64_t id) {
    return Tables().FieldNpcTable.Find(id);
}
std::uint32_t FieldNpcTableHelper::GetPersonCode(std::uint64_t id) {
    return OrEmpty(GetFieldNpcData(id)).personCode;
}
std::uint64_t FieldNpcTableHelper::GetBaseCharacterCode(std::uint64_t fieldNpcCocde) {
    // Follows the chain from NPC to person to character. A missing NPC or a null person ends it
    // with 0, and a missing character gives the base code of an empty record.
    const auto person = OrEmpty(GetFieldNpcData(fieldNpcCocde)).personData;
    return person ? OrEmpty(CharacterTableHelper::GetCharacterData(person->characterCode)).baseCharacterCode : 0;
}

Ptr<const FieldNpcEffectData> FieldNpcEffectTableHelper::GetFieldNpcEffectData(std::uint32_t code) {
    // Here the code is the key of the table, so Find goes straight to it; the overload with two
    // codes has to scan the rows.
    return Tables().PartialData->FieldNpcEffectTable.Find(code);
}
Ptr<const FieldNpcEffectData> FieldNpcEffectTableHelper::GetFieldNpcEffectData(std::uint32_t personCode,
                                                                               std::uint32_t battleCode) {
    return FirstRow(Tables().PartialData->FieldNpcEffectTable, [&](const FieldNpcEffectData& effect) {
        // Person and battle must both match, and the first such row wins, so a person can have
        // different effects in different battles.
        return effect.personCode == personCode && effect.battleCode == battleCode;
    });
}
Ptr<const FieldMaterialRewardData> FieldMaterialRewardTableHelper::GetFieldMaterialRewardData(std::uint32_t code) {
    return Tables().PartialData2->FieldMaterialRewardTable.Find(code);
}

}  // namespace Norwend::Zoz
