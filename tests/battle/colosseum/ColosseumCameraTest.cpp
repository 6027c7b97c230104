#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/input/ScreenInputController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Time.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/objects/BattleObjectData.h"

using Norwend::Zoz::ColosseumManager;

// Seen from the first team's side: its point is (0, 0, -7), and the second one's (0, 0, 7).
class ColosseumCameraTest : public GameTest {
protected:
    ColosseumCameraTest() {
        scene.Root().Add<ScreenInputController>();
        const auto control = std::make_shared<ColosseumCameraControl>(rig.GetObject());
        CameraAttributeHolder attributes;
        attributes.PositionLerpSpeed = 1;
        control->LoadCameraData(attributes);
        rig.SetCameraControl(control);
        rig.Stop = false;
        control->InitializeCameraConfiguration();
        Frames(2);
    }
    ColosseumCameraControl& Eye() { return *rig.GetCameraControl<ColosseumCameraControl>(); }
    Vector3 Target() { return Eye().cameraTargetObject()->Position(); }
    void Drag(Vector2 way, float rest = 0.1f) {
        Input::TouchBegins(0, {900, 500});
        Frames();
        for (int i = 1; i <= 8; ++i) {
            Input::TouchMoves(0, Vector2{900, 500} + way * static_cast<float>(i));
            Frames();
        }
        Wait(rest);
        Input::TouchEnds(0);
        Frames();
    }

    BattleObjectData& Add(Vector3 place) {
        auto& one = scene.Root().AddChild("Somebody").Add<BattleObjectData>();
        one.NorwendObjectData::Initialize();
        one.SetNowHp(one.MaxHp = 100);
        one.GetObject().SetPosition(place);
        return one;
    }

    const MasterData data{kSampleWorld};
    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
};

TEST_F(ColosseumCameraTest, EachViewStaysAsItWasLeft) {
    using View = ColosseumCameraControl::CameraType;
    EXPECT_NEAR(Target().z, -7, 0.01f);
    Drag({0, -5});
    const Vector3 moved = Target();
    EXPECT_GT(moved.z, -7);  // the ground follows the finger
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_EQ(Eye().cameraType(), View::EnemyCamera);
    EXPECT_NEAR(Target().z, 7, 0.01f);
    EXPECT_GT(Eye().Root().Position().z, 7);  // behind it
    Drag({0, -5});
    EXPECT_LT(Target().z, 7);  // the other way round
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_NEAR(Eye().Root().Position().x, Target().x, 0.01f);  // right above
    EXPECT_NEAR(Eye().Root().Position().z, Target().z, 0.01f);
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_NEAR(Distance(Target(), moved), 0, 0.05f);
}

TEST_F(ColosseumCameraTest, WhatThePlayerAsksForEndsAPush) {
    Drag({-40, 0}, 0);
    Eye().AutoTrackingTarget = Add({2, 0, 1}).GetObject();  // he has touched an icon
    Wait(2);
    EXPECT_NEAR(Distance(Target(), {2, 0, 1}), 0, 0.01f);
    Drag({-40, 0}, 0);
    Eye().ChangeCameraType();
    Frames(3);
    EXPECT_NEAR(Distance(Target(), {0, 0, 7}), 0, 0.05f);
}

TEST_F(ColosseumCameraTest, ItMovesWhileAReplayStandsStill) {
    Time::SetScale(0);
    Eye().ChangeCameraType();
    Wait(0.5f);
    EXPECT_NEAR(Target().z, 7, 0.01f);
    Time::SetScale(1);
}

TEST_F(ColosseumCameraTest, ItComesBackToWhoeverPlays) {
    ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
    const Vector3 first = Target();
    Drag({0, 15});
    const Vector3 moved = Target();
    ASSERT_GT(Distance(moved, first), 0.1f);
    Wait(6);
    EXPECT_EQ(Distance(Target(), moved), 0);  // he only watches
    ColosseumManager::GetInstance()->IDAndFlag->TeamID = 1;
    Input::TouchBegins(0, {900, 500});
    Wait(6);
    EXPECT_EQ(Distance(Target(), moved), 0);
    Input::TouchEnds(0);
    Wait(6);
    EXPECT_NEAR(Distance(Target(), first), 0, 0.05f);
    ColosseumManager::SetInstance(nullptr);
}

TEST_F(ColosseumCameraTest, TheRightMouseButtonMovesTheMapToo) {
    Input::MouseMoves({900, 500});
    Input::KeyGoesDown(KeyCode::Mouse1);
    Frames(2);
    for (float step = 1; step <= 8; ++step) {
        Input::MouseMoves({900 + 5 * step, 500});
        Frames();
    }
    Input::KeyGoesUp(KeyCode::Mouse1);
    Frames(2);
    EXPECT_LT(Target().x, -0.01f);
}

TEST_F(ColosseumCameraTest, AHeldCameraStaysWhereItIs) {
    const Vector3 before = Target();
    Eye().IsFumbleGuard = true;
    Drag({20, -20});
    EXPECT_EQ(Distance(Target(), before), 0);
}

TEST_F(ColosseumCameraTest, ItKeepsPeopleInThePictureUntilTheMapIsMoved) {
    auto& left = Add({-1, 0, 0});
    auto& right = Add({1, 0, 0});
    auto& gone = Add({9, 0, 9});
    Eye().FocusTargetCharacters = {left, right, gone};
    gone.GetObject().Destroy();
    Wait(3);
    EXPECT_NEAR(Target().x, 0, 0.01f);
    const float near = Eye().Depth;
    left.GetObject().SetPosition({-22, 0, 0});
    right.GetObject().SetPosition({20, 0, 0});
    Wait(3);
    EXPECT_NEAR(Target().x, -1, 0.01f);
    EXPECT_GT(Eye().Depth, near + 0.5f);
    Drag({20, 0});
    Wait(1);
    const Vector3 moved = Target();
    left.GetObject().SetPosition({7, 0, 0});
    Wait(1);
    EXPECT_EQ(Distance(Target(), moved), 0);
}

TEST_F(ColosseumCameraTest, FlightsComeBackToTheView) {
    struct Listener : Tracked {
        int count = 0;
        void Hear() { ++count; }
    } listener;
    Eye().OnOpeningAnimationFinishing.Add(&listener, &Listener::Hear);
    Eye().RunOpeningAnimation();
    Wait(0.5f);
    EXPECT_EQ(Eye().Depth, 5.5f);
    EXPECT_FALSE(Eye().EnableInteractive);
    Wait(8);
    EXPECT_EQ(listener.count, 1);
    EXPECT_EQ(Eye().Depth, Eye().Attribute.Depth);
    EXPECT_TRUE(Eye().EnableInteractive);

    const Vector3 before = Eye().Root().Position();
    Eye().StartCameraAnimation(Add({3, 0, 3}).GetObject(), 101);
    Frames(3);
    EXPECT_TRUE(Eye().UseSkill);
    EXPECT_GT(Distance(Eye().Root().Position(), before), 1);
    Wait(10);
    EXPECT_FALSE(Eye().UseSkill);
    EXPECT_NEAR(Distance(Eye().Root().Position(), before), 0, 0.01f);
}
