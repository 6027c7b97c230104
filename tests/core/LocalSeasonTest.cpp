/*
 * Loads a small group of variants on 15 March 2020, when Spring is the one season in the table,
 * and checks which child is active. Shown() does all the work and joins the names of the active
 * children; the tests just pass different layouts.
 */
#include "core/LocalSeason.h"
#include "engine/WallClock.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/models/story/StoryTest.h"

using namespace Norwend;

class LocalSeasonTest : public StoryTest {
protected:
    // Which variants of a group are shown on a day of spring.
    std::string Shown(const char* layout) {
        // The table and the clock end with this call, so loading and the frame that picks the
        // variant have to happen inside it.
        const MasterData data(R"({"PartialData": {"LocalSeasonTable": [
            {"seasonName": "Spring", "beginTime": "2020-03-01", "endTime": "2020-04-01"}]}})");
        const WallClock::Fixed clock(DateTime::Of(2020, 3, 15));
        SceneObject& group = LoadLayout(root, "test", layout);
        scene.Frame(0.1f);
        std::string shown;
        for (const SceneObject* child : group.Children())
            if (child->IsActive())
                shown += child->name + " ";
        return shown;
    }
};

TEST_F(LocalSeasonTest, ShowsTheVariantOfTheDay) {
    // Tree names no season and is the usual variant; it gives way to Egg because March lies in
    // Spring.
    EXPECT_EQ(Shown("Object\n  : LocalSeasonGroup\n  Tree = Object\n    : Norwend::LocalSeason\n  Egg = Object\n    : "
                    "Norwend::LocalSeason "
                    "SeasonName=Spring\n"),
              "Egg ");
}

TEST_F(LocalSeasonTest, ShowsTheUsualOneWhenNoneHasItsSeason) {
    EXPECT_EQ(
        Shown("Object\n  : LocalSeasonGroup\n  Tree = Object\n    : Norwend::LocalSeason\n  Pumpkin = Object\n    : "
              "Norwend::LocalSeason "
              "SeasonName=Autumn\n"),
        "Tree ");
}
