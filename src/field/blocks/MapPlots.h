#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct MapInfo;
}

namespace Norwend::Zoz {

// The ground of a map in plots of one size, as game servers know it: how high it lies or, where battles are fought,
// which colour it has been given.
struct MapPlots {
    static constexpr float NONE_Y = -1000;  // where there is no ground: no map is that deep

    bool isBattleMap = false;  // colours: red, green and blue, to 255 each; all 0 where there is none
    float plotInterval = 1;
    Vector2 origin;  // x and z
    int PlotCountX = 0, PlotCountZ = 0;
    std::vector<Vector3> plots;  // one row of z after the other

    MapPlots() = default;
    MapPlots(const NorwendData::MapInfo& map, float plotInterval, bool isBattleMap);  // of all of it, without ground
    Vector3& At(int x, int z) { return plots[static_cast<std::size_t>(z * PlotCountX + x)]; }
    const Vector3* Under(Vector3 place) const;           // null: outside of the map
    std::optional<float> HeightAt(Vector3 place) const;  // none where nobody can stand, as far as the map tells
    void GrowHoles();                                    // by a plot to all sides

    std::string Write(std::string_view exportDecimalFormat) const;
    static std::optional<MapPlots> Read(std::string_view text, bool isBattleMap);  // none for a text that isn't whole
    static std::filesystem::path ExportPath(const NorwendData::MapInfo& map, bool isBattleMap);
};

}  // namespace Norwend::Zoz
