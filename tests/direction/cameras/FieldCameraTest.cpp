#include "core/LayerUtility.h"
#include "core/input/InputControl.h"
#include "core/input/ScreenInputController.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/EventSceneCameraControl.h"
#include "engine/Rendering.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "field/scenery/MapCameraFade.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

TEST(CameraAttributes, AMapSaysWhatItWants) {
    const Log::Capture log;
    MapAttributeDataReader reader;
    reader.Read({"<ControlType=rail><Camera.Depth= 9>//<Camera.DepthMax=3>", " <Camera.MaxNear=1>",
                 "//<Camera.MaxFar=1>", "<BattleMode=True><Camera.DepthMin=near><Camera.HeightLimit=>",
                 "<Camera.HorizontalAngleLimit=20"});
    const CameraAttributeHolder attributes(reader);
    EXPECT_EQ(attributes.ControlType, CameraControlType::Rail);
    EXPECT_EQ(attributes.Depth, 9);
    EXPECT_EQ(attributes.DepthMax, 16);
    EXPECT_EQ(attributes.MaxNear, 5);
    EXPECT_EQ(attributes.MaxFar, 15);
    EXPECT_FALSE(attributes.IsBattleMode);
    EXPECT_EQ(attributes.DepthMin, 1.6f);
    EXPECT_EQ(attributes.HeightLimit, 60);
    EXPECT_EQ(attributes.HorizontalAngleLimit, 20);
    EXPECT_TRUE(log.Contains("'near'"));
}

namespace {

class FieldCamera : public GameTest {
protected:
    FieldCamera() {
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        scene.Root().Add<ScreenInputController>();
        FieldManager::GetInstance()->Self = self;
        rig.AttachCameraControl({});
        rig.SetTargetObject(hero);
        control().InitializeCameraPosition();
    }
    FieldCameraControl& control() { return *rig.FieldControl; }
    float Away() { return (rig.GetObject().Position() - hero.Position()).Length(); }
    void Drag(float x) {
        Input::TouchBegins(0, {x, 500});
        Frames();
        for (int i = 1; i <= 10; ++i) {
            Input::TouchMoves(0, {x + 20 * static_cast<float>(i), 500});
            Frames();
        }
        Input::TouchEnds(0);
        Wait(2);
    }
    SceneObject& Put(const char* name, int layer, Vector3 place, Vector3 size) {
        auto& object = scene.Root().AddChild(name);
        object.layer = layer;
        object.SetPosition(place);
        object.Add<BoxCollider>().size = size;
        return object;
    }

    const TestFolder folder;
    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    SelfPlayerFieldData& self = InWorld<SelfPlayerFieldData>();
    SceneObject& hero = self.GetObject();
};

}  // namespace

TEST_F(FieldCamera, TurnsUnderAFingerOnTheRightHalf) {
    EXPECT_NEAR(rig.GetObject().Position().z, -Away() * std::cos(28 * Maths::kDegreesToRadians), 0.01f);
    Drag(300);
    EXPECT_NEAR(control().HorizontalAngle, 180, 0.01f);
    Drag(1200);
    const float turned = control().HorizontalAngle;
    EXPECT_GT(std::abs(turned - 180), 30);
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(false);  // then it is all for the camera
    Drag(300);
    EXPECT_GT(std::abs(control().HorizontalAngle - turned), 30);
    const Vector3 seen = rig.mainCamera->WorldToViewportPoint(control().GetLookAtPosition(hero.Position()));
    EXPECT_NEAR(seen.x, 0.5f, 0.02f);
}

TEST_F(FieldCamera, TurnsOnWhileTheOtherThumbComesAndGoes) {
    Input::TouchBegins(0, {1200, 500});
    Frames();
    FieldManager::GetInstance()->Movement->InitializeInteractive();
    float x = 1200;
    const auto turns = [&] {
        Wait(2);  // until it has come to rest
        const float before = control().HorizontalAngle;
        for (int i = 0; i < 5; ++i) {
            Input::TouchMoves(0, {x += 20, 500});
            Frames();
        }
        return std::abs(Maths::DeltaAngle(control().HorizontalAngle, before)) > 5;
    };
    EXPECT_TRUE(turns());
    Input::TouchBegins(1, {300, 800});
    Frames();
    EXPECT_TRUE(turns());
    const auto& walk = *FieldManager::GetInstance()->Movement;
    for (int i = 1; i <= 5; ++i) {
        Input::TouchMoves(1, {300, 800 - 20 * static_cast<float>(i)});
        Frames();
    }
    EXPECT_TRUE(walk.IsDirectMove());
    EXPECT_TRUE(turns());
    Input::TouchEnds(1);
    Frames();
    EXPECT_TRUE(turns());
    Config::GetGameConfig().IsSwipeFieldMove.SetValue(false);  // the other one taps the ground then
    Input::TouchBegins(1, {300, 800});
    Frames();
    Input::TouchEnds(1);
    Frames();
    EXPECT_TRUE(turns());
}

TEST_F(FieldCamera, ForgetsAFingerThatWasLiftedInAScene) {
    Input::TouchBegins(0, {1000, 500});
    Frames();
    Input::TouchMoves(0, {1060, 500});
    Frames(2);
    control().DetachInputControlEvent();
    Input::TouchEnds(0);
    Wait(2);
    control().AttachInputControlEvent();
    const float before = control().HorizontalAngle;
    Input::TouchBegins(0, {1800, 500});
    Frames();
    for (const float x : {1820.0f, 1840.0f}) {
        Input::TouchMoves(0, {x, 500});
        Frames(2);
    }
    EXPECT_NE(control().HorizontalAngle, before);
    EXPECT_NEAR(control().HorizontalAngle, before, 20);
}

TEST_F(FieldCamera, KeepsItsZoomForTheNextStart) {
    const float before = Away();
    Input::MouseMoves({900, 500});
    Frames();
    for (int i = 0; i < 3; ++i) {
        Input::WheelTurns(1);
        Frames();
    }
    Wait(3);
    const float near = Away();
    EXPECT_LT(near, before - 2);
    FieldCameraControl next(rig.GetObject());
    next.SetTargetObject(hero);
    next.LoadCameraData({});
    next.InitializeCameraPosition();
    EXPECT_NEAR(Away(), near, 0.1f);
    Config::GetGameConfig().FieldCameraDepthScale.SetValue(1.7f);
    next.LoadCameraData({});
    EXPECT_EQ(Config::GetGameConfig().FieldCameraDepthScale.value(), 0.5f);
}

// Both fingers of a pinch tell of the same change.
TEST_F(FieldCamera, ZoomsUnderTwoFingers) {
    const float before = control().FieldOfViewSetTo;
    Input::TouchBegins(0, {1100, 500});
    Input::TouchBegins(1, {1200, 500});
    Frames();
    for (int i = 1; i <= 20; ++i) {
        Input::TouchMoves(0, {1100 - 10 * static_cast<float>(i), 500});
        Input::TouchMoves(1, {1200 + 10 * static_cast<float>(i), 500});
        Frames();
    }
    EXPECT_LT(control().FieldOfViewSetTo, control().FieldOfView());
    EXPECT_LT(control().FieldOfViewSetTo, before - 1);
}

// However few frames the device has a second.
TEST_F(FieldCamera, IsNotOvertakenByWhoRunsTowardsIt) {
    const auto run = [&](int framesPerSecond) {
        const float seconds = 1 / static_cast<float>(framesPerSecond);
        for (int i = 0; i < 2 * framesPerSecond; ++i) {
            hero.SetPosition(hero.Position() + Vector3(0, 0, -5 * seconds));
            scene.Frame(seconds);
        }
        return Away();
    };
    const float usual = run(60);
    EXPECT_GT(usual, 6);
    EXPECT_NEAR(run(10), usual, 0.6f);
}

TEST_F(FieldCamera, StaysInFrontOfWalls) {
    const float before = Away();
    auto& post = Put("Post", LayerUtility::MapHit.Layer(), {0, 5, -4}, {0.3f, 20, 0.3f});
    Wait(2);
    EXPECT_NEAR(Away(), before, 0.1f);
    post.SetActive(false);
    auto& wall = Put("Wall", LayerUtility::MapHit.Layer(), {0, 5, -4}, {20, 20, 1});
    Wait(2);
    EXPECT_LT(Away(), before / 2);
    EXPECT_GT(rig.GetObject().Position().z, -3.5f);
    EXPECT_LT(rig.GetObject().Position().z, 0);
    wall.Add<MapCamFadeAnimation>();  // it no longer hides the player
    Wait(2);
    EXPECT_NEAR(Away(), before, 0.1f);
}

// From right above one would see nothing but his hair.
TEST_F(FieldCamera, LooksOverARailingBehindThePlayerAndPastAWall) {
    for (const float height : {1.3f, 20.0f}) {
        Put("Wall", LayerUtility::MapHit.Layer(), {0, height / 2, -0.7f}, {20, height, 0.2f});
        Wait(3);
        const Vector3 way = rig.GetObject().Position() - hero.Position();
        EXPECT_GT(way.Flat().Length(), 3) << height;
        EXPECT_EQ(way.z < -3, height < 2);
    }
}

TEST_F(FieldCamera, SeesAllOfThePlayerFromBelow) {
    Put("Pier", LayerUtility::MapHit.Layer(), {0, -0.5f, 0}, {3, 1, 20});
    Put("Seabed", LayerUtility::MapHit.Layer(), {0, -5, 0}, {200, 1, 200});
    control().SetVerticalAngle(-80);
    for (const float heading : {90.0f, 180.0f}) {  // from above the water, and from the planks
        control().SetHorizontalAngle(heading);
        Wait(4);
        for (const float height : {0.1f, 1.8f}) {
            const Vector3 seen = rig.mainCamera->WorldToViewportPoint(hero.Position() + Vector3(0, height, 0));
            EXPECT_GT(seen.z, 2);
            EXPECT_NEAR(seen.y, 0.5f, 0.5f) << heading << " " << height;
        }
    }
}

TEST_F(FieldCamera, IsLetGoOfWhereAWindowOpensUnderTheFinger) {
    Input::TouchBegins(0, {1500, 500});
    Frames(2);
    Input::TouchMoves(0, {1600, 500});
    Frames(2);
    EXPECT_TRUE(control().IsTurnedByPlayer());
    InputControl::GetInstance()->Pause = true;
    Input::TouchEnds(0);
    Frames(2);
    InputControl::GetInstance()->Pause = false;
    Frames(2);
    EXPECT_FALSE(control().IsTurnedByPlayer());
}

TEST_F(FieldCamera, ThatFollowsThePlayerAlsoTurnsToWhatHeLooksFor) {
    Config::GetGameConfig().IsFieldCameraTraceUnit.SetValue(true);
    control().Depth = 2;  // so near to him it usually stays where it is
    for (const Vector3 fish : {Vector3(0, -0.7f, 6), Vector3(0, -0.7f, -6)}) {
        control().MoveCameraBesideTarget(fish);
        Wait(3);
        EXPECT_GT(rig.mainCamera->WorldToViewportPoint(fish).z, 0) << fish.z;
    }
}

// And past what stands before him there.
TEST_F(FieldCamera, ShowsWhatThePlayerLooksForBesideHim) {
    const Vector3 fish{0, -0.7f, 6};
    const auto aside = [&] {
        control().MoveCameraBesideTarget(fish);
        Wait(3);
        return std::abs(rig.mainCamera->WorldToViewportPoint(fish).x -
                        rig.mainCamera->WorldToViewportPoint(hero.Position()).x);
    };
    const float first = aside();
    EXPECT_GT(first, 0.05f);
    EXPECT_LT(first, 0.4f);
    const Vector3 eye = rig.GetObject().Position();
    Put("Lamp", LayerUtility::MapHit.Layer(), Lerp(eye, hero.Position(), 0.4f), {0.3f, 9, 0.3f});
    EXPECT_GT(aside(), 0.05f);
    for (const Vector3 seen : {hero.Position() + Vector3(0, 1, 0), fish}) {
        const Vector3 way = seen - rig.GetObject().Position();
        EXPECT_FALSE(Physics::Raycast({rig.GetObject().Position(), way.Normalized()}, way.Length(),
                                      LayerUtility::MapHit.Mask()));
    }
}

TEST_F(FieldCamera, LooksPastWhoeverHidesThePlayer) {
    const Vector3 eye = rig.GetObject().Position(), way = (eye - hero.Position()).Flat().Normalized();
    control().MoveCameraPast(hero.Position() - way * 1.2f);
    Wait(1);
    EXPECT_LT(Distance(rig.GetObject().Position(), eye), 0.1f);  // nobody does
    for (const float away : {1.2f, 1.5f, 2.4f}) {
        const Vector3 other =
            hero.Position() + (rig.GetObject().Position() - hero.Position()).Flat().Normalized() * away;
        control().MoveCameraPast(other);
        Wait(3);
        const float beside = std::abs(rig.mainCamera->WorldToViewportPoint(other).x - 0.5f);
        EXPECT_GT(beside, 0.05f) << away;
        EXPECT_LT(beside, 0.4f) << away;
    }
    const auto isHidden = [&] {
        const Vector3 from = rig.GetObject().Position(), to = hero.Position() + Vector3(0, 1, 0) - from;
        return !!Physics::Raycast({from, to.Normalized()}, to.Length(), LayerUtility::Friend.Mask());
    };
    const Vector3 between = (rig.GetObject().Position() - hero.Position()).Flat().Normalized() * 1.5f;
    Put("Orla", LayerUtility::Friend.Layer(), hero.Position() + between, {0.8f, 4, 0.8f});
    Put("Ground", LayerUtility::MapHit.Layer(), hero.Position() - Vector3(0, 0.5f, 0), {60, 1, 60});
    EXPECT_TRUE(isHidden());
    const float before = control().HorizontalAngle;
    const auto turn = [&] {
        control().MoveCameraWithAngle(before, 0, false, false);
        Wait(3);
        control().MoveCameraPastOthers();
        Wait(3);
        EXPECT_FALSE(isHidden());
        return control().HorizontalAngle;
    };
    const float nearest = turn();
    Put("Lamp", LayerUtility::MapHit.Layer(), Lerp(rig.GetObject().Position(), hero.Position(), 0.4f), {0.3f, 9, 0.3f});
    EXPECT_GT(std::abs(Maths::DeltaAngle(nearest, turn())), 10);  // there is room elsewhere
}

TEST_F(FieldCamera, DoesNotSeeWhoStandsBeforeItsLens) {
    auto& mob = Put("Mob", LayerUtility::Enemy.Layer(), rig.GetObject().Position(), {1, 1, 1});
    auto& body = mob.AddChild("Body");
    body.Add<MeshRenderer>();
    auto& sheathed = mob.AddChild("Sword");
    sheathed.Add<MeshRenderer>();
    sheathed.SetActive(false);
    Frames(2);
    EXPECT_FALSE(body.IsActive());
    mob.SetPosition({50, 0, 0});
    Frames(2);
    EXPECT_TRUE(body.IsActive());
    EXPECT_FALSE(sheathed.IsActive());  // that was hidden by somebody else
    mob.SetPosition(rig.GetObject().Position());
    Frames(2);
    EXPECT_FALSE(body.IsActive());
    rig.SetCameraControl(nullptr);  // another one comes
    EXPECT_TRUE(body.IsActive());
}

// With a wall behind him it comes so near that whoever stands between them would fill the picture.
TEST_F(FieldCamera, SeesThePlayerWhoeverStandsInTheWay) {
    const auto between = [&](float part) {
        return Lerp(rig.GetObject().Position(), control().GetLookAtPosition(hero.Position()), part);
    };
    auto& friendly = Put("Friend", LayerUtility::Enemy.Layer(), between(0.8f), Vector3::One() * 0.5f);
    auto& itsBody = friendly.AddChild("Body");
    itsBody.Add<MeshRenderer>();
    Wait(1);
    EXPECT_TRUE(itsBody.IsActive()) << "far away it covers little";
    Put("House", LayerUtility::MapHit.Layer(), {0, 2, -4}, {10, 10, 1});
    Wait(3);
    friendly.SetPosition(between(0.5f));
    Wait(1);
    EXPECT_FALSE(itsBody.IsActive());
    friendly.SetPosition(hero.Position() + Vector3(3, 0, 0));
    Wait(1);
    EXPECT_TRUE(itsBody.IsActive());
}

// For a portrait the camera looks at a part of the player, and comes near without any wall.
TEST_F(FieldCamera, ShowsWhoeverIsInAPicture) {
    auto& body = Put("Player", LayerUtility::MyCharacter.Layer(), hero.Position(), {0.5f, 3, 0.5f});
    auto& itsShape = body.AddChild("Body");
    itsShape.Add<MeshRenderer>();
    auto& head = body.AddChild("Head");
    rig.SetTargetObject(head);
    control().Depth = 2.5f;
    Wait(2);
    const Vector3 lookAt = control().GetLookAtPosition(head.Position());
    auto& friendly = Put("Friend", LayerUtility::Enemy.Layer(), Lerp(rig.GetObject().Position(), lookAt, 0.6f),
                         Vector3::One() * 0.3f);
    auto& friendsShape = friendly.AddChild("Body");
    friendsShape.Add<MeshRenderer>();
    Wait(1);
    EXPECT_TRUE(friendsShape.IsActive());
    EXPECT_TRUE(itsShape.IsActive());
    Put("House", LayerUtility::MapHit.Layer(), {0, 2, -2.5f}, {10, 10, 1});
    Wait(2);
    EXPECT_TRUE(itsShape.IsActive());
}

TEST_F(FieldCamera, TurnsByItselfWhenThatIsWorthIt) {
    control().MoveCameraWithAngle(200, 35, false, false);
    Wait(2);
    EXPECT_NEAR(control().HorizontalAngle, 180, 0.01f);
    control().MoveCameraWithAngle(300, 35, false, false);
    Wait(3);
    EXPECT_NEAR(control().HorizontalAngle, 300, 0.5f);
}

TEST_F(FieldCamera, AMapWithARailTakesOverThePlayer) {
    hero.SetPosition({20, 0, 5});
    CameraAttributeHolder rail;
    rail.ControlType = CameraControlType::Rail;
    rig.AttachCameraControl(rail);
    EXPECT_TRUE(rig.Control()->IsTargetObject(hero));
    EXPECT_NEAR(rig.GetObject().LocalPosition().x, 20, 0.01f);
}

TEST_F(FieldCamera, WaitsWhileASceneHasTheCamera) {
    const auto field = rig.Control();
    rig.BeforeEventControl = field;
    rig.SetCameraControl(std::make_shared<EventSceneCameraControl>(rig.GetObject()));
    CameraAttributeHolder rail;
    rail.ControlType = CameraControlType::Rail;
    rig.AttachCameraControl(rail);
    EXPECT_TRUE(rig.GetCameraControl<EventSceneCameraControl>());
    EXPECT_NE(rig.BeforeEventControl, field);
    Drag(1200);
    EXPECT_NEAR(control().HorizontalAngle, 180, 0.01f);  // it listens no more
    rig.AttachCameraControl({});
    EXPECT_EQ(rig.BeforeEventControl, field);
}
