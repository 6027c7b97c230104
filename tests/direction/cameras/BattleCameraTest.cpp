#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "core/input/ScreenInputController.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "tests/GameTest.h"

namespace {

class BattleCameraTest : public GameTest {
protected:
    BattleCameraTest() {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        scene.Root().Add<ScreenInputController>();
        CameraAttributeHolder attributes;
        attributes.ControlType = CameraControlType::Battle;
        rig.AttachCameraControl(attributes);
        rig.Stop = false;
        Eye().SetMapSize({30, 30});
        Eye().IsAutoPositioning = false;
        Frames(2);
    }
    BattleCameraControl& Eye() { return *rig.GetCameraControl<BattleCameraControl>(); }
    BattleObjectData& Add(Vector3 place, std::uint32_t player) {
        auto& one = scene.Root().AddChild("Somebody").Add<BattleObjectData>();
        one.NorwendObjectData::Initialize();
        one.ObjectID = ++last;
        one.PlayerID = player;
        one.MaxHp = 100;
        one.SetNowHp(100);
        one.GetObject().SetPosition(place);
        BattleManager::GetInstance()->AddCharacterList(one);
        return one;
    }
    Vector3 Target() { return Eye().cameraTargetObject()->Position(); }
    void Drag(float pixelsAFrame) {
        Input::TouchBegins(0, {900, 500});
        Frames();
        for (int i = 1; i <= 8; ++i) {
            Input::TouchMoves(0, {900 + pixelsAFrame * static_cast<float>(i), 500});
            Frames();
        }
        Input::TouchEnds(0);
        Frames();
    }

    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    std::uint32_t last = 0;
};

}  // namespace

TEST_F(BattleCameraTest, AFingerPullsTheGroundAndAFlickLetsItGlide) {
    Drag(10);
    const float slow = Target().x;
    EXPECT_LT(slow, -0.5f);
    Wait(1);
    EXPECT_NEAR(Target().x, slow, 0.01f);
    Drag(-35);
    const float quick = Target().x;
    Wait(1);
    EXPECT_GT(Target().x, quick + 0.3f);
    for (int i = 0; i < 6; ++i)
        Drag(-100);
    Wait(2);
    EXPECT_EQ(Target().x, 15);  // the border of the map
}

// Of two fingers that zoom, one goes on moving the ground from where it is. One that is lifted while the player aims
// with another is lifted, and one that stays goes on from where it is then.
TEST_F(BattleCameraTest, FingersComeAndGo) {
    Input::TouchBegins(0, {600, 500});
    Input::TouchBegins(1, {1200, 500});
    Frames(2);
    for (int step = 1; step <= 5; ++step) {
        Input::TouchMoves(0, {600 - 4.0f * static_cast<float>(step), 500});
        Input::TouchMoves(1, {1200 + 4.0f * static_cast<float>(step), 500});
        Frames();
    }
    Input::TouchEnds(1);
    Wait(0.5f);
    const float before = Target().x;
    Input::TouchMoves(0, {584, 500});
    Frames(2);
    EXPECT_NEAR(Target().x, before, 0.2f);
    EXPECT_NE(Target().x, before);
    Eye().EnableInteractive = false;
    Input::TouchMoves(0, {1100, 500});
    Frames(2);
    Eye().EnableInteractive = true;
    const float after = Target().x;
    Input::TouchMoves(0, {1104, 500});
    Frames(2);
    EXPECT_NEAR(Target().x, after, 0.2f);
    Eye().EnableInteractive = false;
    Input::TouchEnds(0);
    Frames(2);
    Eye().EnableInteractive = true;
    BattleManager::GetInstance()->Orders->FocusCharacter(Add({6, 0, 0}, 1));
    Wait(2);
    EXPECT_NEAR(Target().x, 6, 1.1f);
}

TEST_F(BattleCameraTest, ItBeginsOverTheMiddleOfAll) {
    for (const float x : {-9.0f, -8.0f, -7.0f, 12.0f})
        Add({x, 0, 0}, 1);
    Eye().InitializeCameraFocusTargetCharacters(1);
    EXPECT_NEAR(Target().x, -3, 0.01f);
}

TEST_F(BattleCameraTest, OnAnUprightScreenBothSidesAreInThePicture) {
    Eye().IsAutoPositioning = true;
    std::vector<const SceneObject*> fighters;
    for (const float z : {-1.5f, 0.0f, 1.5f}) {
        fighters.push_back(&Add({-4, 0, z}, 1).GetObject());
        auto& enemy = Add({4, 0, z}, 0);
        enemy.TeamId = 1;
        fighters.push_back(&enemy.GetObject());
    }
    Eye().InitializeCameraFocusTargetCharacters(1);
    Wait(1);
    Display::SetSize({1080, 2340});  // the phone is turned
    Wait(3);
    for (const auto* one : fighters) {
        const Vector3 place = Camera::Main()->WorldToViewportPoint(one->Position());
        EXPECT_TRUE(place.x > 0 && place.x < 1 && place.y > 0.1f && place.y < 1) << place.x << " " << place.y;
    }
}

TEST_F(BattleCameraTest, ByItselfItGoesToWhoeverIsInDanger) {
    Eye().IsAutoPositioning = true;
    Add({-8, 0, 0}, 1);
    Add({-7, 0, 0}, 1);
    auto& lonely = Add({9, 0, 0}, 1);
    Add({9, 0, 9}, 2);
    Eye().InitializeCameraFocusTargetCharacters(1);
    Wait(3);
    EXPECT_NEAR(Target().x, -7.5f, 1.1f);  // where most of them are
    lonely.SetNowHp(5);
    Wait(3);
    EXPECT_NEAR(Target().x, 9, 1.1f);
}

TEST_F(BattleCameraTest, ItStaysNoNearerOnceThePlayerLooksHimself) {
    const auto away = [this] { return Distance(Eye().Root().Position().Flat(), Target().Flat()); };
    Add({0, 0, 0}, 1);
    Eye().InitializeCameraFocusTargetCharacters(1);
    const float usual = away();
    Eye().IsAutoPositioning = true;
    Wait(9);
    EXPECT_LT(away(), usual - 1);
    Eye().IsAutoPositioning = false;
    Wait(1);
    EXPECT_NEAR(away(), usual, 0.1f);
}

TEST_F(BattleCameraTest, WhoWasTappedIsFollowedUntilAFingerLooksElsewhere) {
    auto& orders = *BattleManager::GetInstance()->Orders;
    orders.FocusCharacter(Add({6, 0, 0}, 1));
    Wait(2);
    EXPECT_NEAR(Target().x, 6, 1.1f);
    ASSERT_TRUE(orders.FocusedCharacter());
    Drag(10);
    EXPECT_FALSE(orders.FocusedCharacter());
}

TEST_F(BattleCameraTest, FingersWaitForTheOpening) {
    struct Listener : Tracked {
        void OnOver() { ++count; }
        int count = 0;
    } listener;
    Eye().OnOpeningAnimationFinishing.Add(&listener, &Listener::OnOver);
    Eye().RunOpeningAnimation("");
    Wait(1);
    EXPECT_TRUE(!Eye().EnableInteractive && Eye().IsAnimationRunning);
    Wait(10);
    EXPECT_TRUE(Eye().EnableInteractive && !Eye().IsAnimationRunning);
    EXPECT_EQ(listener.count, 1);
    Eye().OnOpeningAnimationFinishing.Add(&listener, &Listener::OnOver);
    Eye().RunOpeningAnimation("Nowhere");  // there is no such flight
    EXPECT_TRUE(Eye().EnableInteractive && !Eye().IsAnimationRunning);
    EXPECT_EQ(listener.count, 2);
    Eye().RunOpeningAnimation("");
    Wait(0.3f);
    auto& root = *rig.GetObject().GetParent();
    root.SetActive(false);  // a story puts the cameras away
    root.SetActive(true);
    EXPECT_TRUE(Eye().EnableInteractive && !Eye().IsAnimationRunning);
}

TEST_F(BattleCameraTest, AnOpeningThatIsLeftDoesntGoOnInTheField) {
    Eye().RunOpeningAnimation("");
    Wait(0.3f);
    ASSERT_TRUE(Eye().IsAnimationRunning);
    rig.AttachCameraControl({});
    rig.GetObject().SetLocalPosition({1, 2, 3});
    Frames(3);
    EXPECT_EQ(rig.GetObject().LocalPosition(), Vector3(1, 2, 3));
}
