/*
 * Presses keys in a field with a player and a camera and looks whether and where the player walks.
 * Keys pass through KeyInputTransfer to the movement, so a test changes a key and then calls
 * IsWalking, which lets the game go on and reads the result. The camera matters because directions
 * are taken from its view.
 */
#include "core/LayerUtility.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeyInputTransfer.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "engine/InputField.h"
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
    // More than a question: each call moves the game on, and walk uses it for that. The keys have
    // to be passed on before the step, or the movement would still act on the old ones.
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

// Before a wall the camera goes aside, and whoever runs would turn with it.
TEST_F(KeyboardTest, TheWayToAWallAndBackIsStraight) {
    auto& eye = *scene.Root().FindBelow<CameraRootComponent>()->NormalCameraRoot;
    eye.AttachCameraControl({});
    eye.SetTargetObject(field->Self->GetObject());
    eye.FieldControl->InitializeCameraPosition();
    // Points from the player to the camera, so the key S leads this way.
    const Vector3 start = Self(), back = (eye.GetObject().Position() - start).Flat().Normalized();
    auto& wall = scene.Root().AddChild("Wall");
    wall.layer = LayerUtility::MapHit.Layer();
    // The wall is 1 thick, so its near side is 4 behind him: room enough for the 3 that he has to
    // cover.
    wall.SetPosition(start + back * 4.5f);
    wall.SetRotation(Quaternion::Look(back));
    wall.Add<BoxCollider>().size = {80, 40, 1};
    const auto walk = [&](KeyCode key) {
        const Vector3 from = Self();
        Input::KeyGoesDown(key);
        for (int frame = 0; frame < 240; ++frame)
            EXPECT_TRUE(IsWalking());
        Input::KeyGoesUp(key);
        EXPECT_FALSE(IsWalking());
        return (Self() - from).Flat();
    };
    const Vector3 there = walk(KeyCode::S);
    EXPECT_GT(Dot(there, back), 3);
    EXPECT_LT(Angle(there, back), 10);
    Step(3);
    const Vector3 right = eye.GetObject().Right();
    ASSERT_GT(std::abs(Dot(right, back)), 0.9f) << "a wall lies before the camera";
    // By now the camera looks along the wall, and its right side points either to the wall or away
    // from it. The key is chosen so that he leaves the wall in both cases.
    const Vector3 away = walk(Dot(right, back) < 0 ? KeyCode::D : KeyCode::A);
    EXPECT_LT(Angle(away, -back), 10);
}

TEST_F(KeyboardTest, NobodyWalksUnderTheMap) {
    Input::KeyGoesDown(KeyCode::W);
    EXPECT_TRUE(IsWalking());
    UIExpandMap::OpenFromField();
    EXPECT_FALSE(IsWalking());
    Input::KeyGoesUp(KeyCode::W);
}

TEST_F(KeyboardTest, LettersAreNoKeysOfTheGameWhileThePlayerWrites) {
    auto& text = scene.Root().AddChild("Text").Add<InputField>();
    text.SetSelected(true);
    Input::KeyGoesDown(KeyCode::W);
    Input::KeyGoesDown(KeyCode::N);
    EXPECT_FALSE(IsWalking());
    EXPECT_FALSE(KeyInputTransfer::GetInstance().GetKey(FieldActionType::SnsPhotoMode));
    text.SetSelected(false);
    // W is still down, so it counts again as soon as the text is left, without being pressed anew.
    EXPECT_TRUE(IsWalking());
    EXPECT_TRUE(KeyInputTransfer::GetInstance().GetKey(FieldActionType::SnsPhotoMode));
    Input::KeyGoesUp(KeyCode::W);
    Input::KeyGoesUp(KeyCode::N);
}
