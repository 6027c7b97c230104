/*
 * Checks models that depend on loaded assets or tables: the walkable ground, the gallery of a
 * tie-in and its diary. Assets are put into the resource cache under the path the model will ask
 * for, so no real bundle is needed, and a counter shows how often a load has reported its end.
 */
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "core/settings/Config.h"
#include "engine/Mesh.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "models/map/NavMeshModel.h"
#include "models/story/BookshelfModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using Norwend::Zoz::ResourcesPath;

namespace {

class LoadedModelsTest : public GameTest, public Tracked {
protected:
    void Put(const std::string& path, Shared<Asset> asset) {
        Zoz::ResourceStore::Instance()->SaveResourceToCache(path, std::move(asset));
    }
    const Callback<> onEnd{this, [this] { ++ends; }};
    int ends = 0;
    TestFolder folder;
};

}  // namespace

TEST_F(LoadedModelsTest, AMissingGroundLeavesTheOneThatIsThere) {
    const std::vector<Vector3> corners{{0, 0, 0}, {0, 0, 9}, {9, 0, 9}, {9, 0, 0}};
    // Two triangles, 0-1-2 and 0-2-3, share a diagonal and make a square of 9 by 9.
    const auto ground = std::make_shared<NavMesh>(Mesh(corners, {0, 1, 2, 0, 2, 3}));
    Put(ResourcesPath::GetNavMeshPath(4), ground);
    Models::NavMeshModel::Get().ApplyNavMeshData(4, onEnd);
    // Nothing was stored for 5. The load must still report its end, which makes two, but may not
    // take the ground of 4 away.
    Models::NavMeshModel::Get().ApplyNavMeshData(5, onEnd);
    Frames(2);
    EXPECT_EQ(NavMesh::Active(scene), ground);
    EXPECT_EQ(ends, 2);
}

TEST_F(LoadedModelsTest, TheGalleryIsNewUntilEachPictureWasSeen) {
    auto& tieIn = Models::UIHollowbardsModel::Get();
    EXPECT_FALSE(tieIn.ExistNewGallery());
    Put(ResourcesPath::GetHollowbardsGalleryBundlePath(),
        std::make_shared<TextAsset>(R"({"iconType": 3, "textureIDs": [7, 8]})"));
    tieIn.LoadGalleryBundle(onEnd);
    EXPECT_EQ(ends, 1);
    auto& seen = Zoz::Config::GetGameConfig().CheckedHollowbardsGalleryTextures;
    seen.AddValue(7u);
    // Of pictures 7 and 8 only 7 was seen, so one unseen picture is enough to keep the gallery
    // new.
    EXPECT_TRUE(tieIn.ExistNewGallery());
    seen.AddValue(8u);
    EXPECT_FALSE(tieIn.ExistNewGallery());
}

TEST_F(LoadedModelsTest, TheDiaryIsNewWhileARewardWaits) {
    const MasterData data(R"({"PartialData": {"BookshelfHollowbardsTable": {"5": {"code": 5}}}})");
    EXPECT_FALSE(Models::UIHollowbardsModel::ExistNewDairy());
    // Only code 5 is in the diary's table, so a waiting 4 belongs to something else and doesn't
    // count.
    Models::BookshelfModel::Get().UnreceivedHistoryIdList = {4};
    EXPECT_FALSE(Models::UIHollowbardsModel::ExistNewDairy());
    Models::BookshelfModel::Get().UnreceivedHistoryIdList = {4, 5};
    EXPECT_TRUE(Models::UIHollowbardsModel::ExistNewDairy());
}
