/*
 * Checks components that turn or resize the object they sit on as frames go by, using the one
 * object that the fixture puts under the scene's root.
 */
#include "direction/cameras/BillboardComponent.h"
#include "direction/cameras/ObjectRotator.h"
#include "direction/cameras/ScreenFitting.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "tests/GameTest.h"

class TurningObjects : public GameTest {
protected:
    SceneObject& object = scene.Root().AddChild("Object");
};

TEST_F(TurningObjects, GoOnByTheSameTurnEachSecond) {
    object.Add<ObjectRotator>().Set(Vector3(0, 90, 0));
    Frames(60);
    EXPECT_NEAR(object.LocalAngles().y, 90, 0.1f);
}

TEST_F(TurningObjects, FaceTheCameraUpright) {
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition({5, 8, 0});
    eye.LookAt({});
    auto& board = object.Add<BillboardComponent>();
    board.mode = BillboardComponent::Mode::Vertical;
    Frames();
    // The eye looks along (-5, -8, 0). Upright, the board ignores the height and points back
    // towards it; by default it takes over the eye's own direction.
    EXPECT_EQ(object.Forward(), Vector3(1, 0, 0));
    board.mode = BillboardComponent::Mode::Default;
    Frames();
    EXPECT_EQ(object.Forward(), eye.Forward());
}

TEST_F(TurningObjects, ArePixelByPixelAsLargeAsTheScreen) {
    Display::SetSize({1920, 1080});
    scene.Root().AddChild("Eye").Add<Camera>().orthographicSize = 5;
    object.Add<PixelPerfectResizer>();
    Frames();
    // The orthographic size is half the height, so 10 units fill 1080 pixels and one pixel is 10 /
    // 1080 on both axes.
    EXPECT_NEAR(object.LocalScale().x, 10 / 1080.0f, 1e-6f);
    EXPECT_NEAR(object.LocalScale().y, 10 / 1080.0f, 1e-6f);
}
