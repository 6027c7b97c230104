/*
 * Puts small scenes together by hand and checks how scenery reacts to the camera, the weather, the
 * time and the state of a dungeon. A test adds the components, sets their values, lets frames or
 * seconds pass and reads the outcome from renderers, materials and transforms. Weather and dungeon
 * data lie in shared instances, which have to be filled before the components that depend on them
 * run.
 */
#include "app/GraphicsConfig.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/MeshPieces.h"
#include "engine/ShapeText.h"
#include "field/scene/DisplayTimeController.h"
#include "field/scene/DistanceClipController.h"
#include "field/scenery/MapCameraFade.h"
#include "field/scenery/TextureMotion.h"
#include "field/weather/RiverMaterialHolder.h"
#include "field/weather/SkydomeController.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/WeatherData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Zoz;

namespace {

class SceneryTest : public GameTest {
protected:
    const TestFolder folder;
};

}  // namespace

TEST_F(SceneryTest, WhatIsFarAwayIsHiddenAFewObjectsAFrame) {
    GraphicsConfig::Initialize();
    auto& config = *GraphicsConfig::Instance();
    auto& eye = scene.Root().AddChild("CameraRoot").AddChild("Normal").AddChild("Main Camera");
    eye.Add<Camera>();
    auto& scenery = scene.Root().AddChild("Scenery");
    auto& controller = scenery.Add<DistanceClipController>();
    // Five trees at two a frame take three frames to go through, which is why the checks below
    // wait for three.
    controller.OneFrameStepCount = 2;
    std::vector<DistanceClipObject*> trees;
    for (int i = 0; i < 5; ++i) {
        auto& tree = scenery.AddChild("Tree");
        // They stand at 140, 142, 144, 146 and 148, so a small move of the eye puts the limit
        // between them.
        tree.SetPosition({static_cast<float>(140 + i * 2), 0, 0});
        tree.Add<MeshRenderer>();
        trees.push_back(&tree.Add<DistanceClipObject>());
        controller.TargetObjects.refs.push_back({trees.back(), trees.back(), trees.back()->GetLife()});
    }
    const auto shown = [&] {
        return std::count_if(trees.begin(), trees.end(), [](const auto* tree) {
            // The word template is needed because the type of tree is deduced here; without it the
            // bracket would be read as a comparison.
            return tree->GetObject().template Get<MeshRenderer>().IsEnabled();
        });
    };
    Frames();
    EXPECT_EQ(shown(), 5);
    // The distances become 145 to 153, and three trees stay: the limit lies between 149 and 151.
    eye.SetPosition({-5, 0, 0});  // the last two are 151 and 153 away
    Frames(3);
    EXPECT_EQ(shown(), 3);
    auto& cut = scene.Root().AddChild("Cut");
    cut.SetPosition({100, 0, 0});
    cut.Add<Camera>().depth = 1;
    // From the new camera the trees are 40 to 48 away. They must be back at once, without a frame
    // in between, or a cut would show the gaps.
    CameraUtil::SwitchCutsceneCamera({cut}, 0);
    EXPECT_EQ(shown(), 5);
    cut.DestroyNow();
    // With this setting even the nearest tree, 145 away from the eye, is too far.
    config.DistanceClip = GraphicsConfig::DistanceObjectClip::Low;
    Frames(3);
    EXPECT_EQ(shown(), 0);
    config.DistanceClip = GraphicsConfig::DistanceObjectClip::None;
    // Trees hidden by the earlier limit have to come back when there is none any more.
    config.OnApply.Raise(config);
    Frames(3);
    EXPECT_EQ(shown(), 5);
}

TEST_F(SceneryTest, AHouseBetweenCameraAndPlayerLetsHimBeSeen) {
    auto& world = scene.Root();
    auto& rig = Build<CameraRootComponent>(world, "CameraRoot");
    auto& eye = rig.NormalCameraRoot->GetObject();
    // The test places the eye itself, so the camera must not move on its own.
    rig.NormalCameraRoot->Stop = true;
    eye.SetPosition({0, 1, -8});
    auto& player = world.AddChild("Player");
    player.SetPosition({0, 1, 0});
    rig.NormalCameraRoot->AttachCameraControl({});
    rig.NormalCameraRoot->SetTargetObject(player);
    auto& house = world.AddChild("House");
    house.SetPosition({0, 0, 4});
    house.Add<MeshRenderer>().mesh = ReadShapes("color wall FFFFFF\nbox 0/1/0 2/4/2 wall");
    auto& inn = house.AddChild("Inn");  // is never joined: it has a material of its own
    inn.Add<MeshRenderer>().mesh = house.Get<MeshRenderer>().mesh;
    inn.Get<MeshRenderer>().sharedMaterials = {Shared<Material>::Make()};
    // Joining comes after the renderers have their meshes. From then on the house is drawn as a
    // part of the large mesh, and its own renderer is needed only while it fades.
    JoinMeshes(world);
    house.Add<MapCamFadeAnimation>();
    inn.Add<MapCamFadeAnimation>();
    world.AddChild("Land").Add<MapCamFadeBegin>();
    // A house without a material or without a colour of its own counts as fully visible.
    const auto opacity = [&] {
        const auto material = house.Get<Renderer>().GetMaterial();
        return material ? material->Vector("_Color", {1, 1, 1, 1}).w : 1;
    };
    // Of the large mesh that it belongs to otherwise.
    const auto others = [&] { return scene.FindObject("Piece")->Get<MeshRenderer>().mesh.Get()->triangles.size(); };
    const std::size_t all = others();
    Wait(0.5f);
    EXPECT_EQ(opacity(), 1);  // behind the player
    // The house is 2 wide, so at 1.3 its wall is 0.3 from the player, once behind him and once at
    // his side. Being that near is no reason to fade.
    for (const Vector3 place : {Vector3(0, 0, 1.3f), {1.3f, 0, 0}}) {
        house.SetPosition(place);
        Wait(0.5f);
        EXPECT_EQ(opacity(), 1) << "he leans against it";
    }
    const Vector2 corner{0.85f * Display::Size().x, 0.2f * Display::Size().y};
    // The point lies 6 along the ray, nearer than the player at 8. Going down by 2.8 puts the
    // upper part of the wall there, so the house covers the corner though it isn't in front of
    // him.
    house.SetPosition(Camera::Main()->ScreenPointToRay(corner).At(6) - Vector3(0, 2.8f, 0));
    Wait(0.5f);
    EXPECT_EQ(opacity(), 0) << "it fills a corner";
    auto& bench = world.AddChild("Bench");
    bench.Add<MeshRenderer>().mesh = ReadShapes("color wood FFFFFF\nbox 0/0.4/0 1.6/0.8/0.5 wood");
    bench.Add<MapCamFadeAnimation>();
    const Vector2 below{0.4f * Display::Size().x, 0.1f * Display::Size().y};
    // Placed in the same way, as near as the house was and low in the picture. Only its size
    // speaks for leaving it visible.
    bench.SetPosition(Camera::Main()->ScreenPointToRay(below).At(6) - Vector3(0, 0.4f, 0));
    Wait(0.5f);
    EXPECT_FALSE(bench.Get<MapCamFadeAnimation>().IsFaded()) << "it is small";
    // Halfway between the eye at -8 and the player at 0.
    house.SetPosition({0, 0, -4});
    Wait(0.5f);
    EXPECT_LT(opacity(), 0.5f);
    EXPECT_TRUE(house.Get<MeshRenderer>().IsEnabled());
    // While it fades, the house is drawn by its own renderer, so its triangles have to leave the
    // large mesh or it would still be seen there. No other object was joined, so none remain.
    EXPECT_EQ(others(), 0u);
    EXPECT_LT(inn.Get<Renderer>().GetMaterial()->Vector("_Color", {1, 1, 1, 1}).w, 0.5f);
    house.SetPosition({0, 0, 4});
    Wait(0.5f);
    EXPECT_EQ(opacity(), 1);
    // Once it is visible again the large mesh draws it, and its own renderer has to be off or it
    // would be drawn twice. The inn was never joined and keeps its renderer.
    EXPECT_FALSE(house.Get<MeshRenderer>().IsEnabled());
    EXPECT_EQ(others(), all);
    EXPECT_TRUE(inn.Get<MeshRenderer>().IsEnabled());
    house.SetPosition({0, 0, -8});
    // One frame is enough here, where the checks before waited for a gradual change.
    Frames(1);
    EXPECT_EQ(opacity(), 0) << "nobody sees a house from within";
    // A jump of the eye counts as a cut. Fading slowly after it would show the house in a state
    // that belongs to the old view.
    eye.SetPosition({8, 1, 0});
    Frames(1);
    EXPECT_EQ(opacity(), 1) << "behind a cut it is there at once";
    eye.SetPosition({0, 1, -12});
    Frames(1);
    EXPECT_EQ(opacity(), 0) << "or gone";
}

TEST_F(SceneryTest, LampsAreThereUnderCertainLights) {
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    auto& lamps = scene.Root().AddChild("Lamps");
    auto& controller = lamps.Add<DisplayTimeController>();
    controller.useWeatherLightLevel = true;
    // The lamps belong to level 2, and the weather doesn't have it yet.
    controller.displayedWeatherLightLevel = std::vector{2};
    auto& lamp = lamps.AddChild("Lamp");
    lamp.Add<DisplayTimeTargetController>();
    Frames();
    // A hidden lamp is shrunk to nothing and not switched off.
    EXPECT_EQ(lamp.LocalScale(), Vector3());
    weather.weatherLightingLevel = 2;
    // The lamps need not follow at once; the test allows them a little over ten seconds.
    Wait(10.1f);
    EXPECT_EQ(lamp.LocalScale(), Vector3::One());
}

TEST_F(SceneryTest, TheSkyTakesTheColoursOfTheWeatherAndTheRiverFlows) {
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& dome = scene.Root().AddChild("Dome");
    dome.Add<MeshRenderer>().sharedMaterials = {Shared<Material>::Make()};
    dome.Add<SkydomeController>();
    dome.Add<RiverMaterialHolder>();
    // Sky and river write to this one material, each to properties of its own.
    const auto material = dome.Get<MeshRenderer>().GetMaterial();
    // Each colour is multiplied by the number after it, but its alpha isn't: 0.5 turns (1, 0.5, 0)
    // into (0.5, 0.25, 0), and the second alpha of 0 still ends as 1.
    WeatherManager::GetInstance()->OnUpdateSkydomeParameter.Raise({1, 0.5f, 0, 1}, 0.5f, {0, 0, 1, 0}, 2);
    EXPECT_EQ(material->Get<Color>("_base_color"), (Color{0.5f, 0.25f, 0, 1}));
    EXPECT_EQ(material->Get<Color>("_ambient_color"), (Color{0, 0, 2, 1}));
    scene.Frame(4.5f);
    scene.Frame(1);
    scene.Frame(1);
    EXPECT_NEAR(material->Get<float>("_uv_scroll"), 0.2f, 0.001f);  // 2.2, which begins anew at 2
    // 6.5 seconds have passed, so the dome turns by a tenth of a degree a second.
    EXPECT_NEAR(dome.LocalAngles().y, 0.65f, 0.001f);
}

TEST_F(SceneryTest, PicturesMoveOnTheirSurfaces) {
    const auto surface = [&](const char* name) -> SceneObject& {
        auto& object = scene.Root().AddChild(name);
        // Inactive until the speeds and tiles are set, so that the components begin with these
        // values and not with their defaults.
        object.SetActive(false);
        object.Add<MeshRenderer>().sharedMaterials = {Shared<Material>::Make()};
        return object;
    };
    const auto offset = [](SceneObject& object) {
        return object.Get<MeshRenderer>().GetMaterial()->textureOffsets["_MainTex"];
    };
    auto &fall = surface("Waterfall"), &flame = surface("Flame");
    fall.Add<UVscroller>().VSpeed = 4;
    auto& sheet = flame.Add<TextureAnimation>();
    sheet.TilesX = sheet.TilesY = 4;
    fall.SetActive(true);
    flame.SetActive(true);
    Frames();
    // With four tiles a side each is 0.25 wide. The first is the upper left one, and y counts from
    // below, so it begins at 0.75.
    EXPECT_EQ(offset(flame), (Vector2{0, 0.75f}));
    // Sixteen tiles pass in a second. Waiting for one and a half ends in the middle of the second
    // tile, where a small error in time doesn't matter.
    Wait(1.5f / 16);
    EXPECT_EQ(offset(flame), (Vector2{0.25f, 0.75f}));
    // Now 4.5 tiles have passed, so the fifth is shown: the first column of the second row.
    Wait(3.0f / 16);
    EXPECT_EQ(offset(flame), (Vector2{0, 0.5f}));
    Wait(2.5f);
    // After about 2.8 seconds at speed 4 the offset would be near 11 if it only grew. It has to
    // begin anew to stay below the limit.
    EXPECT_GT(offset(fall).y, 0);
    EXPECT_LT(offset(fall).y, 2.5f);  // 10 are a whole number of pictures
}

TEST_F(SceneryTest, NoTwoMillsTurnAlike) {
    const auto mill = std::dynamic_pointer_cast<Prefab>(Assets::Load("Field/Art/OP_Windmill.prefab"));
    ASSERT_TRUE(mill);
    std::set<float> places;
    for (int i = 0; i < 3; ++i) {
        auto& made = mill->Make(scene.Root());
        Frames();
        // Each mill is read one frame after it was made, so a difference can only come from where
        // its motion began. Equal times would fall together in the set.
        places.insert(made.FindBelow<Animation>()->GetState({})->time);
    }
    EXPECT_EQ(places.size(), 3u);
}

// What a player has seen of a place may wait for his next visit.
TEST_F(SceneryTest, AVaultIsClosedUntilItsBossIsBeaten) {
    // Has to be there before the dungeon is looked up, and stays until the test ends.
    const MasterData data(kSampleWorld);
    auto& dungeon = Norwend::Models::InstanceDungeonModel::Get();
    dungeon.CurrentInstanceDungeonData = InstanceDungeonTableHelper::Get(1001);
    dungeon.CurrentRoomId = 1;
    auto& door = std::dynamic_pointer_cast<Prefab>(Assets::Load("Field/Art/OP_VaultDoor.prefab"))->Make(scene.Root());
    const auto& leaf = *door.FindDescendant("Leaf");
    // Switches the door off and on again around the change of the boss's health, as the door has
    // to judge its state anew with each visit. Two seconds are enough for the leaf to sink. Gives
    // whether the way is open and whether the inside is shown.
    const auto visit = [&](float health) {
        door.SetActive(false);
        dungeon.CurrentBossHpRate = health;
        door.SetActive(true);
        Wait(2);
        return std::pair(leaf.LocalPosition().y < -5, door.FindDescendant("Inside")->IsActive());
    };
    EXPECT_EQ(visit(1), std::pair(false, false));
    EXPECT_EQ(visit(0), std::pair(true, true));
    // The same door was open a moment ago. It has to close again and then open once more, so
    // nothing of an earlier visit may remain.
    EXPECT_EQ(visit(1), std::pair(false, false));
    EXPECT_EQ(visit(0), std::pair(true, true));
}
