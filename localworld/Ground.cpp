/*
 * Answers how high the ground lies and whether one can stand on it, from measured plots in
 * exported map files. A block leads to its map, the map to a file, and the file to plots that stay
 * in memory until its time changes. Where no plots are known, the questions about standing say yes
 * and the height is the caller's own.
 */
#include "Ground.h"

#include <algorithm>
#include <map>

#include "engine/AppFolders.h"
#include "field/blocks/MapPlots.h"
#include "localworld/Blocks.h"
#include "localworld/WorldTables.h"
#include "masterdata/BlockData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"

namespace LocalWorld {

using Norwend::Zoz::FirstRow, Norwend::Zoz::MapPlots;

static bool IsBare(const Vector3& plot) {
    return plot == Vector3();
}

// Read anew once somebody has measured it again.
static const MapPlots* PlotsOf(std::uint32_t mapCode, bool isBattleMap) {
    struct File {
        std::filesystem::file_time_type time;
        std::optional<MapPlots> plots;
    };
    // A pointer that PlotsOf returns leads into this map and lasts until the same file is read
    // anew.
    static std::map<std::filesystem::path, File> files;
    const auto map = FirstRow(WorldTables().MapTable, &NorwendData::MapInfo::id, mapCode);
    if (!map)
        return nullptr;
    const auto path = MapPlots::ExportPath(*map, isBattleMap);
    // With an error code a missing file is no exception, just ground that nobody knows.
    std::error_code error;
    const auto time = std::filesystem::last_write_time(path, error);
    if (error)
        return nullptr;
    File& file = files[path];
    if (file.time != time)
        file = {time, MapPlots::Read(Files::Read(path), isBattleMap)};
    // The file's time stays noted, so it isn't read again until it changes.
    if (isBattleMap && file.plots && std::ranges::all_of(file.plots->plots, IsBare))
        file.plots.reset();  // nobody has coloured it, which tells nothing of where one can stand
    return file.plots ? &*file.plots : nullptr;
}

static const MapPlots* PlotsIn(std::uint32_t area, std::uint32_t block) {
    const auto row = Blocks::RowOf(area, block);
    return row ? PlotsOf(row->mapId, false) : nullptr;
}

float Ground::HeightAt(std::uint32_t area, std::uint32_t block, float x, float z, float usual) {
    const MapPlots* plots = PlotsIn(area, block);
    return plots ? plots->HeightAt({x, 0, z}).value_or(usual) : usual;
}
bool Ground::CarriesPlayers(std::uint32_t area, std::uint32_t block, float x, float z) {
    const MapPlots* plots = PlotsIn(area, block);
    return !plots || plots->HeightAt({x, 0, z});
}
bool Ground::CarriesFighters(std::uint32_t mapCode, float x, float z) {
    const MapPlots* plots = PlotsOf(mapCode, true);
    const Vector3* plot = plots ? plots->Under({x, 0, z}) : nullptr;
    // An unmeasured map carries anybody; on a measured one both a missing and a bare plot refuse.
    return !plots || (plot && !IsBare(*plot));
}

}  // namespace LocalWorld
