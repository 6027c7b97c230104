#include "battle/colosseum/ColosseumCameraControl.h"
#include "core/input/ScreenInputController.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"

// Seen from the first team's side: its point is (0, 0, -4), and the second one's (0, 0, 4).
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
    void Drag(Vector2 way) {
        Input::TouchBegins(0, {900, 500});
        Frames();
        for (int i = 1; i <= 8; ++i) {
            Input::TouchMoves(0, Vector2{900, 500} + way * static_cast<float>(i));
            Frames();
        }
        Wait(0.1f);
        Input::TouchEnds(0);
        Frames();
    }

    const MasterData data{kSampleWorld};
    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
};

TEST_F(ColosseumCameraTest, EachViewStaysAsItWasLeft) {
    using View = ColosseumCameraControl::CameraType;
    EXPECT_NEAR(Target().z, -4, 0.01f);
    Drag({0, -5});
    const Vector3 moved = Target();
    EXPECT_GT(moved.z, -4);  // the ground follows the finger
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_EQ(Eye().cameraType(), View::EnemyCamera);
    EXPECT_NEAR(Target().z, 4, 0.01f);
    EXPECT_GT(Eye().Root().Position().z, 4);  // behind it
    Drag({0, -5});
    EXPECT_LT(Target().z, 4);  // the other way round
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_NEAR(Eye().Root().Position().x, Target().x, 0.01f);  // right above
    EXPECT_NEAR(Eye().Root().Position().z, Target().z, 0.01f);
    Eye().ChangeCameraType();
    Frames(2);
    EXPECT_NEAR(Distance(Target(), moved), 0, 0.05f);
}

TEST_F(ColosseumCameraTest, AHeldCameraStaysWhereItIs) {
    const Vector3 before = Target();
    Eye().IsFumbleGuard = true;
    Drag({20, -20});
    EXPECT_EQ(Distance(Target(), before), 0);
}
