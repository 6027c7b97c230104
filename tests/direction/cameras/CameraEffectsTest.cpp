#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/EventCameraComponent.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "masterdata/ShakeCameraData.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"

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

TEST_F(CameraEffects, TheWorldIsDrawnOnceNobodyIsAgainstIt) {
    using Flag = CameraUtil::RendererDisableFlag;
    auto& layers = eye.Get<Camera>().layers;
    const int before = layers;
    CameraUtil::RenderingEnabled(Flag::Movie, false);
    CameraUtil::RenderingEnabled(Flag::SceneLoad, false);
    CameraUtil::RenderingEnabled(Flag::Movie, true);
    EXPECT_EQ(layers, 0);
    CameraUtil::RenderingEnabled(Flag::SceneLoad, true);
    EXPECT_EQ(layers, before);
}

class PictureColours : public CameraEffects, public Tracked {
protected:
    PictureColours() { onScreenPass.Add(this, &PictureColours::OnPass); }
    ~PictureColours() override { onScreenPass.Remove(this, &PictureColours::OnPass); }

    // How red and how green the picture is made.
    std::pair<float, float> Tint() {
        Frames();
        tint_ = {};
        const auto camera = PostEffectCamera::GetInstance();
        camera->GetObject().Get<Camera>().onFinishing.Raise(camera->GetObject().Get<Camera>(), nullptr);
        return tint_;
    }

    const MasterData data{R"({"PostEffectTable": [{"code": 1, "colorSettings": {"isActive": true, "r": 255}},
                                                 {"code": 2, "colorSettings": {"isActive": true, "g": 255}}]})"};

private:
    void OnPass(const ScreenPass& pass) {
        const auto color = pass.material->Vector("_GrayscaleColor", {});
        if (pass.material->HasKeyword("ENABLE_GRAYSCALE"))
            tint_ = {color.x * pass.material->Number("_PostEffectStrength"),
                     color.y * pass.material->Number("_PostEffectStrength")};
    }
    std::pair<float, float> tint_;
};

TEST_F(PictureColours, ComeSoftlyAndEndWithTheirScene) {
    using Type = PostEffectSceneType;
    const std::pair none{0.0f, 0.0f}, red{1.0f, 0.0f}, green{0.0f, 1.0f};
    CameraUtil::SetPostEffect(1, Type::Drama, false);  // no drama is shown
    Wait(1);
    EXPECT_EQ(Tint(), none);
    CameraUtil::SetPostEffect(2, Type::Field, false);
    Wait(0.25f);
    EXPECT_NEAR(Tint().second, 0.5f, 0.1f);
    CameraUtil::SetPostEffect(1, Type::Drama, true);  // after the one before
    Wait(2);
    EXPECT_EQ(Tint(), red);
    CameraUtil::EndPostEffectSceneType();
    Wait(1.5f);
    EXPECT_EQ(Tint(), green);
    CameraUtil::SetEffectBlurEnabled(true);
    EXPECT_EQ(Tint(), none);  // behind a menu
    CameraUtil::SetEffectBlurEnabled(false);
    CameraUtil::SetPostEffectSceneType(Type::Drama);
    Wait(1);
    EXPECT_EQ(Tint(), none);
}

TEST_F(PictureColours, GoOnAfterAPause) {
    CameraUtil::SetPostEffect(1, PostEffectSceneType::Field, false);
    Frames(2);
    rig.GetObject().SetActive(false);
    Frames(2);
    rig.GetObject().SetActive(true);
    Wait(1);
    EXPECT_EQ(Tint().first, 1);
}
