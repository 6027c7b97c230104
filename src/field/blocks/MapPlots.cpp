/*
 * Holds a map as a grid of heights or colours, and turns it into text and back. A place is found
 * by its distance from the origin in plots, and the plots lie row after row. Write and Read have
 * to agree on the order of the header and on empty fields, which stand for plots without ground or
 * colour.
 */
#include "MapPlots.h"

#include <algorithm>
#include <cmath>

#include "engine/TextFormat.h"
#include "field/blocks/BlockEvents.h"
#include "masterdata/MapInfo.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

// A length of 100 with an interval of 30 gives 3 whole plots and one for the remaining 10, so 4; a
// length of 90 gives 3.
static int CountPlots(float length, float interval) {  // a part of one at the edge counts, too
    return static_cast<int>(length / interval) + (std::fmod(length, interval) != 0);
}
MapPlots::MapPlots(const NorwendData::MapInfo& map, float plotInterval, bool isBattleMap)
    : isBattleMap(isBattleMap),
      plotInterval(plotInterval),
      origin{map.realOriginX, map.realOriginZ},
      PlotCountX(CountPlots(map.realWidth, plotInterval)),
      PlotCountZ(CountPlots(map.realHeight, plotInterval)),
      plots(static_cast<std::size_t>(PlotCountX * PlotCountZ)) {}

const Vector3* MapPlots::Under(Vector3 place) const {
    // Rounding down puts a place just before the origin into plot -1, which is outside; a plain
    // cast would move it into plot 0. origin.y holds the z coordinate.
    const float x = std::floor((place.x - origin.x) / plotInterval),
                z = std::floor((place.z - origin.y) / plotInterval);
    // Compared as floats before the cast to int, and written as a negation so that NaN counts as
    // outside, too.
    if (!(x >= 0 && z >= 0 && x < static_cast<float>(PlotCountX) && z < static_cast<float>(PlotCountZ)))
        return nullptr;
    return &plots[static_cast<std::size_t>(static_cast<int>(z) * PlotCountX + static_cast<int>(x))];
}
std::optional<float> MapPlots::HeightAt(Vector3 place) const {
    const Vector3* plot = Under(place);
    // On a battle map y is the green part of a colour, so it gives no height.
    return plot && !isBattleMap && plot->y > NONE_Y ? std::optional(plot->y) : std::nullopt;
}

void MapPlots::GrowHoles() {
    // Neighbours are read from this copy. Read from the plots being changed, a new hole would make
    // holes of the next plots, and one could spread across the map in a single pass.
    const MapPlots before = *this;
    for (int z = 0; z < PlotCountZ; ++z)
        for (int x = 0; x < PlotCountX; ++x)
            for (int i = 0; i < 9; ++i) {
                // i runs through the 3 by 3 plots around this one: 5 gives an offset of 1 in x and
                // 0 in z.
                const int nearX = x + i % 3 - 1, nearZ = z + i / 3 - 1;
                if (nearX >= 0 && nearX < PlotCountX && nearZ >= 0 && nearZ < PlotCountZ &&
                    before.plots[static_cast<std::size_t>(nearZ * PlotCountX + nearX)].y <= NONE_Y)
                    At(x, z).y = std::min(At(x, z).y, NONE_Y);
            }
}

// ---- Files: a line with x, z, size and number of the plots, then a line for each row. A colour is
// "120/200/55", and nothing stands where there is no ground.

std::string MapPlots::Write(std::string_view exportDecimalFormat) const {
    const std::string number = "{0:" + std::string(exportDecimalFormat) + "}";
    std::string text = FormatText("{0},{1},{2},{3},{4}\n", origin.x, origin.y, plotInterval, PlotCountX, PlotCountZ);
    for (std::size_t i = 0; i < plots.size(); ++i) {
        const Vector3& plot = plots[i];
        if (!isBattleMap && plot.y > NONE_Y)
            text += FormatText(number, plot.y);
        else if (isBattleMap && plot != Vector3())
            text += FormatText("{0}/{1}/{2}", plot.x, plot.y, plot.z);
        // The separator is written for empty plots, too, so a row keeps its number of fields. With
        // 3 columns, a comma follows plots 0 and 1 and a line break follows plot 2.
        text += (i + 1) % static_cast<std::size_t>(PlotCountX) ? ',' : '\n';
    }
    return text;
}

std::optional<MapPlots> MapPlots::Read(std::string_view text, bool isBattleMap) {
    const auto lines = SplitText(text, '\n');
    const auto head = SplitText(lines[0], ',');
    if (head.size() != 5)
        return {};
    MapPlots map;
    map.isBattleMap = isBattleMap;
    map.origin = {StringParseHelper::Read_float(head[0]), StringParseHelper::Read_float(head[1])};
    map.plotInterval = StringParseHelper::Read_float(head[2]);
    map.PlotCountX = StringParseHelper::Read_int(head[3]);
    map.PlotCountZ = StringParseHelper::Read_int(head[4]);
    // The header takes one line, so there must be more lines than rows. Extra lines, such as the
    // empty one after the last line break, do no harm.
    if (!(map.plotInterval > 0) || map.PlotCountZ <= 0 || lines.size() <= static_cast<std::size_t>(map.PlotCountZ))
        return {};
    for (int z = 0; z < map.PlotCountZ; ++z) {
        const auto fields = SplitText(lines[static_cast<std::size_t>(z) + 1], ',');
        if (static_cast<std::int64_t>(fields.size()) != map.PlotCountX)
            return {};
        for (const std::string_view field : fields) {
            const auto parts = SplitText(field, '/');
            const auto part = [&](std::size_t i) {
                return i < parts.size() ? StringParseHelper::Read_float(parts[i]) : 0;
            };
            // An empty field is a hole on a height map and black on a battle map, where parts that
            // are missing count as 0.
            map.plots.push_back(isBattleMap ? Vector3(part(0), part(1), part(2))
                                            : Vector3(0, field.empty() ? NONE_Y : part(0), 0));
        }
    }
    return map;
}

std::filesystem::path MapPlots::ExportPath(const NorwendData::MapInfo& map, bool isBattleMap) {
    return BlockEvents::ServerFolder() / "map" / std::to_string(map.serverHit ? map.serverHit : map.id) /
           (isBattleMap ? "map_grid.txt" : "map_height.txt");
}

}  // namespace Norwend::Zoz
