#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/EventCameraComponent.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "masterdata/Records.h"
#include "tests/GameTest.h"

class CameraEffects : public GameTest {
protected:
    CameraEffects() { Frames(2); }
    CameraRootComponent& rig = Build<CameraRootComponent>(scene.Root(), "CameraRoot");
    SceneObject& eye = rig.NormalCameraRoot->mainCamera->GetObject();
};

TEST_F(CameraEffects, AStrongTrembleIsNotDisturbedAndEnds) {
    auto& effects = *CameraUtil::FindCameraEffectComponent();
    effects.StartVibration(VIBRATION_TYPE::LARGE);
    effects.StartVibration(VIBRATION_TYPE::MICRO);
    Wait(0.1f);
    EXPECT_GT(eye.LocalPosition().Length(), 0.2f);
    Wait(0.5f);
    EXPECT_NE(eye.LocalPosition(), Vector3());
    Wait(2);
    EXPECT_EQ(eye.LocalPosition(), Vector3());
}

TEST_F(CameraEffects, AZoomComesBackFromWhereItIs) {
    auto& effects = *CameraUtil::FindCameraEffectComponent();
    effects.ZoomStart(1, -4);
    Wait(0.5f);
    EXPECT_NEAR(eye.LocalPosition().z, -2, 0.2f);
    effects.ZoomEnd();
    Wait(0.7f);
    EXPECT_EQ(eye.LocalPosition(), Vector3());
}

TEST_F(CameraEffects, AShakeLeavesTheRigWhereItWas) {
    auto& root = rig.GetObject();
    root.SetLocalPosition({1, 2, 3});
    NorwendData::ShakeCameraData data;
    data.xValue = data.yValue = data.speed = data.lifeTime = data.radius = 1;
    auto& shake = *CameraUtil::GetShakeEffectComponent();
    shake.StartEffect(data, {1, 2, 3});
    Wait(0.2f);
    EXPECT_NE(root.LocalPosition(), Vector3(1, 2, 3));
    shake.StartEffect(data, {90, 0, 0});  // too far away to be felt
    Frames();
    EXPECT_EQ(root.LocalPosition(), Vector3(1, 2, 3));
    shake.StartEffect(data, {1, 2, 3});
    Wait(1.2f);
    EXPECT_FALSE(shake.IsRunning());
    EXPECT_EQ(root.LocalPosition(), Vector3(1, 2, 3));
}

TEST_F(CameraEffects, TheCameraOfScenesBeginsWhereTheOtherIs) {
    rig.NormalCameraRoot->GetObject().SetLocalPosition({4, 5, 6});
    CameraUtil::SwitchEventCamera(true);
    EXPECT_EQ(Camera::Main(), CameraUtil::FindEventCamera().Get());
    EXPECT_EQ(Camera::Main()->GetObject().Position(), Vector3(4, 5, 6));
    CameraUtil::SwitchEventCamera(false);
    EXPECT_EQ(&Camera::Main()->GetObject(), &eye);
}
