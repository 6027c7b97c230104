#include "direction/cameras/BillboardComponent.h"
#include "direction/cameras/ObjectRotator.h"
#include "engine/Camera.h"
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
    EXPECT_EQ(object.Forward(), Vector3(1, 0, 0));
    board.mode = BillboardComponent::Mode::Default;
    Frames();
    EXPECT_EQ(object.Forward(), eye.Forward());
}
