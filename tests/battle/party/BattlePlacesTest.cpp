/*
 * Takes the camera to each distinct battle map in the game's tables and checks that the eye ends
 * up neither in the ground nor in a wall. The fixture owns the camera rig, loads the blocks of one
 * map after another and hands each map to the test. Two tests place the camera and look once for
 * each setting; the third drives the target in lanes across the map, frame by frame, and limits
 * how far the eye may jump in height.
 */
#include <set>

#include "BattleGame.h"
#include "battle/party/VictoryPose.h"
#include "devtools/GalleryMap.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Interface.h"
#include "field/blocks/BlockArt.h"
#include "field/scenery/MapCameraFade.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"

using namespace Norwend::Zoz;

// The camera in all places where battles are fought.
class BattlePlacesTest : public BattleGame {
protected:
    BattlePlacesTest() {
        // Gone at once, so that heights and hits come from the blocks of the map and not from this
        // object.
        scene.FindObject("Ground")->DestroyNow();
        rig.Stop = true;
    }
    // Works through the maps, not the battles: rows that share a map code are passed over. The
    // blocks are reloaded before the test is called, so that it meets the ground of its own map.
    template <class F>
    void ForEachPlace(F test) {
        std::set<std::uint32_t> known;
        for (const auto& row : AllRows(Tables().BattleTable)) {
            // The second member is false for a code already in the set, so codes 3, 3, 5 give two
            // runs.
            if (!known.insert(row->mapCode).second)
                continue;
            // Lives until the end of this turn of the loop, so that a failure anywhere in the test
            // names its map.
            SCOPED_TRACE("map " + std::to_string(row->mapCode));
            const auto& map = DatabaseAsset::GetInstance().GetMapInfo(row->mapCode);
            Run(BlockManager::GetInstance()->Art->Reload({map.fieldPaths.begin(), map.fieldPaths.end()}, {}));
            test(map);
        }
    }
    // Attaches a control anew on each call. Take the reference afresh for each map rather than
    // keep the one of the last.
    BattleCameraControl& CameraOver(const NorwendData::MapInfo& map) {
        CameraAttributeHolder attributes;
        attributes.ControlType = CameraControlType::Battle;
        attributes.VerticalAngle = 26;
        rig.AttachCameraControl({});
        rig.AttachCameraControl(attributes);
        auto& camera = *rig.GetCameraControl<BattleCameraControl>();
        camera.SetMapSize({map.battlemapSizeX, map.battlemapSizeY});
        return camera;
    }
    // The eye must be more than 0.3 above the ground at its place, and whatever map collider a
    // ball of that radius touches must be one that fades. Over ground at height 2, an eye at 2.2
    // fails and one at 2.4 passes the first check.
    void ExpectEyeInTheOpen() {
        constexpr float kRoom = 0.3f;
        const Vector3 place = rig.GetObject().Position();
        EXPECT_GT(place.y, GalleryMap::HeightAt(place.x, place.z) + kRoom) << place.x << " " << place.z;
        for (const auto& thing : Physics::OverlapSphere(place, kRoom, LayerUtility::MapCollision))
            EXPECT_TRUE(thing->GetObject().Find<MapCamFadeAnimation>())  // is looked through
                << "in " << thing->GetObject().name << " at " << place.x << " " << place.y << " " << place.z;
    }
    // Or the edge of a bridge: what is no wall is looked through.
    static bool HasWallBehind(Vector3 point, Vector3 toEye) {
        constexpr float kRoom = 0.5f, kLowest = 1, kHighest = 5;
        const float ground = GalleryMap::HeightAt(point.x, point.z);
        // Four rays start 1, 2, 3 and 4 above the ground, as the end at 5 is left out. Each runs
        // parallel to toEye and just as far, and one wall is enough.
        for (float height = kLowest; height < kHighest; ++height)
            if (CameraControl::FirstWall({{point.x, ground + height, point.z}, toEye.Normalized()}, kRoom,
                                         toEye.Length()))
                return true;
        return false;
    }

    // Built after the base class, whose scene it needs, and before the constructor body, which
    // already sets Stop on it.
    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
};

TEST_F(BattlePlacesTest, WhoeverHasWonIsSeenWhereverTheCameraWas) {
    Begin(4, 0);
    ForEachPlace([&](const NorwendData::MapInfo&) {
        for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}})
            for (const Vector3 angles : {Vector3(18, 0, 0), Vector3(5, 200, 0), Vector3(-20, 0, 0)}) {
                Display::SetSize(screen);
                auto& eye = rig.GetObject();
                // Set again for each pose, so that none begins where the last one ended.
                eye.SetPosition({0, 4, 5});  // on the beach it looks at the bottom of the sea
                eye.SetAngles(angles);
                VictoryPose().Take();
                ExpectEyeInTheOpen();
                for (const auto& [id, one] : battle->CharacterList) {
                    const Vector3 feet = one->GetObject().Position(), face = feet + Vector3(0, 1.4f, 0);
                    EXPECT_NEAR(feet.y, GalleryMap::HeightAt(feet.x, feet.z), 0.1f);
                    // The ray ends at the face, so a wall behind somebody doesn't count as hiding
                    // him.
                    EXPECT_FALSE(Physics::Raycast({eye.Position(), (face - eye.Position()).Normalized()},
                                                  Distance(eye.Position(), face), LayerUtility::MapCollision));
                }
            }
    });
}

TEST_F(BattlePlacesTest, WhereverAPlayerLooksTheCameraStaysOutOfHillsAndWalls) {
    ForEachPlace([&](const NorwendData::MapInfo& map) {
        auto& camera = CameraOver(map);
        const Vector2 most = camera.MovableRange();
        // Two depths, five headings and a grid of five by five targets make 250 views of each map,
        // the rim of the movable range included.
        for (const float depth : {10, 18})
            for (const float heading : {0, 55, -55, 90, 180})
                for (const float x : {-most.x, -most.x / 2, 0.0f, most.x / 2, most.x})
                    for (const float z : {-most.y, -most.y / 2, 0.0f, most.y / 2, most.y}) {
                        camera.Depth = depth;
                        camera.HorizontalAngle = heading;
                        camera.cameraTargetObject()->SetLocalPosition({x, 0, z});
                        // Comes after the depth, heading and target are set, because the eye is
                        // checked straight away, without a frame in between.
                        camera.InitializeCameraPosition();
                        ExpectEyeInTheOpen();
                    }
    });
}

// It may have to rise before a wall, and come back behind it, but not for what lies about.
TEST_F(BattlePlacesTest, TheViewGlidesOverWhateverStandsThere) {
    constexpr float kGlide = 0.1f;   // a frame
    constexpr int kAfterAWall = 45;  // frames
    ForEachPlace([&](const NorwendData::MapInfo& map) {
        auto& camera = CameraOver(map);
        auto& target = *camera.cameraTargetObject();
        target.SetLocalPosition({});
        camera.InitializeCameraPosition();
        // The way from the point looked at to the eye, measured once in the middle of the map.
        // HasWallBehind follows it from each later point.
        const Vector3 back = rig.GetObject().Position() - camera.GetLookAtPosition(target.Position());
        camera.IsAutoPositioning = false;
        const Vector2 most = camera.MovableRange();
        for (float z = -most.y; z <= most.y; z += 2) {
            target.SetLocalPosition({-most.x, 0, z});
            camera.InitializeCameraPosition();
            // Begins at the limit, so the first clear frame makes it 46 and the strict bound holds
            // from the start. A wall sets it to 0, and the next 45 clear frames still have the
            // wide bound.
            int sinceWall = kAfterAWall;
            // The count of frames ends a lane even if the target never reaches the far edge.
            for (int frames = 0; frames < 400 && target.Position().x < most.x; ++frames) {
                const float before = rig.GetObject().Position().y;
                camera.MoveTargetWithViewportPointEdge({1, 0.5f});
                camera.OnUpdate();
                const Vector3 eye = rig.GetObject().Position(), point = target.Position();
                sinceWall = HasWallBehind(point, back) ? 0 : sinceWall + 1;
                ASSERT_LT(std::abs(eye.y - before), sinceWall > kAfterAWall ? kGlide : CameraControl::kNearest)
                    << point.x << " " << z;
                ASSERT_GT(Distance(eye, point), CameraControl::kNearest) << point.x << " " << z;
            }
        }
    });
}
