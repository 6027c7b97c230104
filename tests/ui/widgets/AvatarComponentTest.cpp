#include "core/input/ScreenInputController.h"
#include "engine/Camera.h"
#include "engine/Rendering.h"
#include "engine/ShortAbsence.h"
#include "masterdata/Rows.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelViewManager.h"

class AvatarComponentTest : public WindowGame {
public:
    void OnLoaded() { ++loaded; }

protected:
    AvatarComponentTest() {
        scene.Root().Add<ScreenInputController>();
        ui.Add<UIModelViewManager>();
    }
    void Build(std::uint64_t code, bool resetCam) {
        avatar.OnAvatarLoaded = {this, &AvatarComponentTest::OnLoaded};
        const auto person = Norwend::Zoz::Tables().PersonTable.Find(1011);
        avatar.BuildAvatar({.CharacterCode = code, .PersonData = person}, {}, resetCam);
        Wait(1);
    }
    SceneObject& Model() { return *avatar.BuildedAvatarModel->Model; }
    float Fov() { return avatar.View->GetCamera()->fieldOfView; }
    void Move(std::initializer_list<std::pair<Vector2, Vector2>> fingers) {
        int finger = 0;
        for (const auto& [from, to] : fingers)
            Input::TouchBegins(finger++, Vector2{960, 540} + from);
        Frames();
        for (int i = 1; i <= 10; ++i) {
            finger = 0;
            for (const auto& [from, to] : fingers)
                Input::TouchMoves(finger++, Vector2{960, 540} + Lerp(from, to, static_cast<float>(i) / 10));
            Frames();
        }
        while (finger > 0)
            Input::TouchEnds(--finger);
        Wait(1);
    }

    const MasterData data{kSampleWorld};
    UIAvatarComponent& avatar = ::Build<UIAvatarComponent>(ui, "Avatar");
    int loaded = 0;
};

TEST_F(AvatarComponentTest, FollowsTheFingersAndKeepsItsPoseInOtherClothes) {
    Build(60000000103, true);
    ASSERT_EQ(loaded, 1);
    const float fov = Fov();
    EXPECT_NEAR(Model().LocalAngles().y, 180, 0.1f);
    Move({{{0, 0}, {0, 100}}});
    EXPECT_EQ(Model().LocalPosition().y, 0);  // all of it is seen
    Move({{{0, 0}, {100, 0}}});
    const float turned = Model().LocalAngles().y;
    EXPECT_GT(std::abs(turned - 180), 20);

    Move({{{-20, 0}, {-150, 0}}, {{20, 0}, {150, 0}}});
    const float pinched = Fov();
    EXPECT_LT(pinched, fov - 1);
    Input::MouseMoves({960, 540});
    Frames();
    for (int i = 0; i < 20; ++i) {
        Input::WheelTurns(1);
        Frames();
    }
    Wait(1);
    const float near = Fov();
    EXPECT_LT(near, pinched - 1);
    Move({{{0, 0}, {0, 100}}});
    const float height = Model().LocalPosition().y;
    EXPECT_GT(height, 0.05f);

    const Ref<SceneObject> before = &Model();
    const float pose = Model().LocalAngles().y;
    Build(60000000203, false);
    EXPECT_FALSE(before);
    EXPECT_EQ(loaded, 2);
    EXPECT_NEAR(Model().LocalAngles().y, pose, 0.1f);
    EXPECT_NEAR(Model().LocalPosition().y, height, 0.01f);
    EXPECT_NEAR(Fov(), near, 0.1f);
    Build(60000000203, true);
    EXPECT_NEAR(Fov(), fov, 0.1f);
}

TEST_F(AvatarComponentTest, ABossIsSeenOnceItIsWhole) {
    constexpr std::size_t kParts = 4;
    for (const int framesUntilHidden : {0, 1, 2, 3, 5}) {
        avatar.BuildLibraryBossCharacter({.CharacterCode = 201}, nullptr);
        Frames(framesUntilHidden);
        for (const bool isBack : {false, true}) {
            const ShortAbsence absence(avatar.GetObject(), isBack);
            avatar.GetObject().SetActive(isBack);
        }
        for (int frames = 0; frames < 200 && !avatar.BuildedAvatarModel->Model; ++frames)
            Frames();
        ASSERT_TRUE(avatar.BuildedAvatarModel->Model);
        EXPECT_TRUE(Model().IsActiveInHierarchy());
        std::size_t parts = 0;
        for (const auto* child : Model().Children())
            if (const auto* skin = child->FindBelow<SkinnedRenderer>(); skin && child->name.starts_with("Character_"))
                parts += skin->bones.size() > 0 && !skin->bones[0].IsBelow(*child);  // the body's bones move it
        EXPECT_EQ(parts, kParts) << framesUntilHidden;
    }
}

TEST_F(AvatarComponentTest, AModelThatIsOnItsWayComesAfterAShortAbsence) {
    avatar.OnAvatarLoaded = {this, &AvatarComponentTest::OnLoaded};
    avatar.BuildAvatar({.CharacterCode = 60000000103}, {}, true);
    for (const bool isBack : {false, true}) {
        const ShortAbsence absence(avatar.GetObject(), isBack);
        avatar.GetObject().SetActive(isBack);
        Wait(1);
        EXPECT_EQ(loaded, isBack);
    }
}

TEST_F(AvatarComponentTest, AModelThatNobodyWantsAnyMoreNeverComes) {
    avatar.OnAvatarLoaded = {this, &AvatarComponentTest::OnLoaded};
    avatar.BuildAvatar({.CharacterCode = 60000000103}, {}, true);
    avatar.UnloadAvatar();
    Wait(1);
    EXPECT_EQ(loaded, 0);
    EXPECT_FALSE(avatar.View);
}
