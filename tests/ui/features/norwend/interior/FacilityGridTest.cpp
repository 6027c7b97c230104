#include "masterdata/Rows.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/norwend/interior/FacilityGrid.h"

// Two floors of 3 x 3 blocks: the first one has a closed block in its middle, the second one a row that is too long.
class FacilityGridTest : public testing::Test {
protected:
    const MasterData data{R"({"NorwendFacilityBlockTable": {"7": {
        "1": {"0": {"y": 0, "x": [0, 0, 0]}, "1": {"y": 1, "x": [0, 1, 0]}, "2": {"y": 2, "x": [0, 0, 0]}},
        "2": {"0": {"y": 0, "x": [0, 0, 0, 0]}, "1": {"y": 1, "x": [0, 0, 2]}, "2": {"y": 2, "x": [0, 0, 0]}}}}})"};
    FacilityGrid::Rows Floor(std::uint32_t floor) const {
        return Norwend::Zoz::Tables().NorwendFacilityBlockTable.Find(7).Find(floor);
    }
    FacilityGrid grid;
};

TEST_F(FacilityGridTest, AFacilityNeedsOpenBlocksThatNobodyElseHas) {
    grid.Setup(1, Floor(1), nullptr);
    EXPECT_TRUE(grid.CanInstalled(2, 2, 1));
    EXPECT_FALSE(grid.CanInstalled(1, 1, 1));  // closed
    EXPECT_FALSE(grid.CanInstalled(0, 0, 2));  // has the closed one in it
    EXPECT_FALSE(grid.CanInstalled(2, 2, 2));  // beyond the floor
    EXPECT_FALSE(grid.FirstPlaceFor(2));

    grid.Setup(2, Floor(2), nullptr);
    EXPECT_EQ(grid.Blocks().size(), 9u);
    grid.Install(0, 0, 2, 5);
    EXPECT_FALSE(grid.CanInstalled(1, 1, 1));
    EXPECT_TRUE(grid.CanInstalled(0, 1, 2, 5));  // moves over its own blocks
    EXPECT_FALSE(grid.CanInstalled(0, 1, 2, 6));
    EXPECT_EQ(grid.FirstPlaceFor(1), grid.Find(2, 0));
    grid.Store(5);
    EXPECT_EQ(grid.FirstPlaceFor(2), grid.Find(0, 0));
}

TEST_F(FacilityGridTest, TheFirstBlockLiesFarToTheLeft) {
    grid.Setup(1, Floor(1), nullptr);
    EXPECT_EQ(grid.MiddleOf(0, 0, 1), Vector3(-1, 0, 1));
    EXPECT_EQ(grid.MiddleOf(1, 1, 2), Vector3(0.5f, 0, -0.5f));
}

TEST_F(FacilityGridTest, OnlyANewLevelReleasesABlock) {
    const auto isReleasing = [this] { return grid.Find(1, 1)->IsReleasingBlock; };
    grid.Setup(1, Floor(1), nullptr);
    grid.Setup(2, Floor(2), nullptr);  // open there, but that is another floor
    EXPECT_FALSE(isReleasing());
    grid.Setup(2, Floor(1), nullptr);
    grid.Setup(2, Floor(2), nullptr);
    EXPECT_TRUE(isReleasing());
    grid.OnFinishLevelupProduction();
    EXPECT_FALSE(isReleasing());
}
