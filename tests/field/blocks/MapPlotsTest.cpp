/*
 * Checks the grid of plots that stores ground heights, or colours on battle maps, by writing it to
 * text, reading it back and asking for single places.
 */
#include <gtest/gtest.h>

#include "field/blocks/MapPlots.h"
#include "masterdata/MapInfo.h"

using Norwend::Zoz::MapPlots;

// The map runs from -1 to 9.2 along x and is 2 deep, in plots of 0.5. That makes 20.4 plots,
// rounded up to 21, by 4.
static MapPlots Make(bool isBattleMap) {
    NorwendData::MapInfo map;
    map.realOriginX = -1;
    map.realWidth = 10.2f;
    map.realHeight = 2;
    return {map, 0.5f, isBattleMap};
}

TEST(MapPlotsTest, ServersFindTheGroundUnderAPlace) {
    MapPlots plots = Make(false);
    EXPECT_EQ(plots.PlotCountX, 21) << "a part of a plot at the edge counts";
    EXPECT_EQ(plots.PlotCountZ, 4);
    plots.At(20, 3).y = 1.234f;
    plots.At(5, 1).y = MapPlots::NONE_Y;
    const auto read = MapPlots::Read(plots.Write("0.##"), false);
    ASSERT_TRUE(read);
    // The place is 10.1 from the left edge, which is plot 20, and 1.9 deep, which is plot 3. The
    // format keeps two decimals, so 1.234 comes back as 1.23.
    EXPECT_FLOAT_EQ(read->HeightAt({9.1f, 0, 1.9f}).value_or(0), 1.23f);
    EXPECT_FALSE(read->HeightAt({1.6f, 0, 0.6f})) << "a hole";
    EXPECT_FALSE(read->HeightAt({-1.1f, 0, 0})) << "beyond the map";
    EXPECT_TRUE(read->HeightAt({-1, 0, 0}));

    plots.GrowHoles();
    int holes = 0;
    for (const auto& plot : plots.plots)
        holes += plot.y <= MapPlots::NONE_Y;
    // The single hole at 5, 1 spreads to its eight neighbours, all of them inside the grid.
    EXPECT_EQ(holes, 9);
}

TEST(MapPlotsTest, BattlegroundsHaveColours) {
    MapPlots plots = Make(true);
    plots.At(0, 0) = {120, 200, 255};
    const auto read = MapPlots::Read(plots.Write("0.##"), true);
    ASSERT_TRUE(read);
    EXPECT_EQ(*read->Under({-0.8f, 0, 0.2f}), Vector3(120, 200, 255));
    EXPECT_EQ(*read->Under({0, 0, 0.2f}), Vector3());
    // The grid ends at a depth of 2, so there is no plot here, unlike the unpainted one above.
    EXPECT_EQ(read->Under({0, 0, 2.1f}), nullptr);
}

TEST(MapPlotsTest, HalfAFileIsNone) {
    const std::string text = Make(false).Write("0");
    for (const std::string& part : {std::string(), std::string("0,0,0,0,0\n"), text.substr(0, text.size() / 2)})
        EXPECT_FALSE(MapPlots::Read(part, false)) << part;
}
