/*
 * Gives static lookups into the master data tables for the field, from maps and regions down to
 * warp points, blocks and characters. Callers start from a code or id and get a const row. Single
 * rows come as Ptr<const>, groups as List or Rows, and some functions return just one name or
 * code. IsEliteArea has its body here and rests on GetDungeonType.
 */
#pragma once
#include "masterdata/MapRegionBuffItemData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"

// Maps, regions, areas and blocks of the field, and what stands in them.

namespace Norwend::Zoz {

struct MapTableHelper {
    static NorwendData::List<NorwendData::MapInfo> MapTable();
    static Ptr<const NorwendData::MapInfo> Get(std::uint32_t mapId);
};

struct MapRegionTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::MapRegionData>> MapRegionTable();
    static Ptr<const NorwendData::MapRegionData> Get(std::uint32_t regionCode);
    static std::string GetTemplateName(std::uint32_t regionCode);  // of the region's map
    static Rows<NorwendData::MapRegionData> GetAll();
};

struct MapRegionBuffItemTableHelper {
    static Rows<NorwendData::MapRegionBuffItemData> GetMapRegionBuffDataList(std::uint32_t mapRegionCode);
};

// What the buff items of a region add up to, and whether the player has one of them.
struct MapRegionBuffState {
    // False by default, so a state that has not been filled in reports no item.
    bool haveBuffItem = false;
    // Held by value and not as a Ptr<const>, so totals can be written into it without touching a
    // row of the table.
    NorwendData::MapRegionBuffItemData data;
};

struct MapFlagTableHelper {
    // Each code leads to a List, so several flags can stand under the same key.
    static NorwendData::Map<std::uint32_t, NorwendData::List<NorwendData::MapFlagData>> MapFlagTable();
    static NorwendData::List<NorwendData::MapFlagData> GetMapFlagDataList(std::uint32_t code);
};

struct MiniMapIconTableHelper {
    static Ptr<const NorwendData::MiniMapIconData> Get(std::uint64_t id);
    static std::string GetSpriteName(std::uint64_t id);
};

struct WorldAreaTableHelper {
    using DungenType = NorwendData::WorldAreaData::DungenType;
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::WorldAreaData>> WorldAreaTable();
    static Ptr<const NorwendData::WorldAreaData> Get(std::uint32_t code);
    static std::uint32_t GetRegionCode(std::uint32_t worldAreaCode);
    // Member bodies see the whole class, so GetDungeonType may be declared below this line.
    static bool IsEliteArea(std::uint32_t code) { return GetDungeonType(code) == DungenType::Elite; }
    static DungenType GetDungeonType(std::uint32_t code);
};

struct WarpPointTableHelper {
    using Data = NorwendData::WarpPointData;
    static NorwendData::Map<std::uint32_t, Ptr<const Data>> WarpPointTable();
    static Ptr<const Data> Get(std::uint32_t warpPointId);
    static Rows<Data> GetAll();
    static Rows<Data> WarpPointDataByWorldAreaCode(std::uint32_t worldAreaCode);
    // Both codes are plain 32-bit numbers and the compiler accepts them swapped, so keep the area
    // first and the block second.
    static Rows<Data> GetWarpPointDatasByWorldAreaCodeAndBlockId(std::uint32_t worldAreaCode, std::uint32_t blockId);
    // 0 also when several points of the area share the number.
    static std::uint32_t GetWarpPointIdByWorldAreaCodeAndUniqueId(std::uint32_t worldAreaCode, std::uint32_t uniqueId);
};

struct BlockDataTableHelper {
    static Rows<NorwendData::BlockData> GetBlockDataByAreaCode(std::uint32_t areaCode);
    // Takes the area together with the block id, unlike GetBlockDataBySameBlockFogId, which needs
    // one id alone.
    static Ptr<const NorwendData::BlockData> GetBlockDataByAreaCodeAndBlockId(std::uint32_t areaCode,
                                                                              std::uint32_t blockId);
    static Ptr<const NorwendData::BlockData> GetBlockDataBySameBlockFogId(std::uint32_t sameBlockFogId);
};

struct FieldNpcTableHelper {
    static Ptr<const NorwendData::FieldNpcData> GetFieldNpcData(std::uint64_t id);
    // Goes from a 64-bit id to a 32-bit person code, so the two must not be used for each other.
    static std::uint32_t GetPersonCode(std::uint64_t id);
    static std::uint64_t GetBaseCharacterCode(std::uint64_t fieldNpcCocde);
};

struct FieldNpcEffectTableHelper {
    // The number of arguments picks the overload: one is a code, two are the person and the
    // battle, in that order.
    static Ptr<const NorwendData::FieldNpcEffectData> GetFieldNpcEffectData(std::uint32_t code);
    static Ptr<const NorwendData::FieldNpcEffectData> GetFieldNpcEffectData(std::uint32_t personCode,
                                                                            std::uint32_t battleCode);
};

struct FieldMaterialRewardTableHelper {
    static Ptr<const NorwendData::FieldMaterialRewardData> GetFieldMaterialRewardData(std::uint32_t code);
};

}  // namespace Norwend::Zoz
