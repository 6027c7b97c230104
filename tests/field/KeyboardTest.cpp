#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeyInputTransfer.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "field/scene/SelfMovement.h"
#include "tests/field/FieldGame.h"
#include "ui/features/map/UIExpandMap.h"

using namespace Norwend::Zoz;

struct KeyboardTest : FieldGame {
    KeyboardTest() {
        FieldKeyBindInfoManager::SetInstance(Shared<FieldKeyBindInfoManager>::Make());
        FieldKeyBindInfoManager::GetInstance()->InitializeManager();
        Build<CameraRootComponent>(scene.Root(), "CameraRoot");
        Enter();
        auto& camera = Camera::Main()->GetObject();
        camera.SetPosition(Self() + Vector3(0, 3, -10));
        camera.LookAt(Self());
    }
    Vector3 Self() const { return field->Self->GetObject().Position(); }
    bool IsWalking() {
        Frames();
        KeyInputTransfer::Update();
        Step();
        return field->Movement->IsDirectMove();
    }
};

TEST_F(KeyboardTest, KeysAreAStick) {
    EXPECT_FALSE(IsWalking());
    Input::KeyGoesDown(KeyCode::W);
    EXPECT_TRUE(IsWalking());
    Input::KeyGoesDown(KeyCode::S);  // and against it
    EXPECT_FALSE(IsWalking());
    Input::KeyGoesUp(KeyCode::S);
    EXPECT_TRUE(IsWalking());
    Input::KeyGoesUp(KeyCode::W);
    EXPECT_FALSE(IsWalking());
}

TEST_F(KeyboardTest, NobodyWalksUnderTheMap) {
    Input::KeyGoesDown(KeyCode::W);
    EXPECT_TRUE(IsWalking());
    UIExpandMap::OpenFromField();
    EXPECT_FALSE(IsWalking());
    Input::KeyGoesUp(KeyCode::W);
}
