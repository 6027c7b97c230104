/*
 * Goes through the blocks of the master data and checks that walking their way points uncovers
 * enough fog. Blocks whose map has no way points are skipped.
 */
#include <set>

#include "field/blocks/MapFog.h"
#include "field/ways/WayPointSystem.h"
#include "masterdata/BlockData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Maps.h"
#include "tests/field/FieldGame.h"

using namespace Norwend::Zoz;

class MapFogTest : public FieldGame {};

TEST_F(MapFogTest, EveryPlaceCanBeExploredAsAWhole) {
    for (const auto& block : AllRows(Tables().BlockTable)) {
        const auto map = MapTableHelper::Get(block->mapId);
        if (!map || map->wayPointPath.IsEmpty())
            continue;
        WayPointSystem ways;
        Run(ways.Read(map->wayPointPath.Str()));
        MapFog fog;
        fog.SetupMapFog(map->id, block->areaCode, block->blockId, 0, false);
        // Cells are gathered by address, so one that lies near several points counts once.
        std::set<const MapFog::Cell*> seen;
        for (const auto& [index, point] : ways.DataDic())
            for (const auto& cell : fog.MapFogList())
                if (cell.IsNear(point.Point))
                    seen.insert(&cell);
        // Fewer cells than fullOpenGridNum would mean that players on the ways could never open
        // the map fully.
        EXPECT_GE(seen.size(), map->fullOpenGridNum) << block->blockName.Str();
    }
}
