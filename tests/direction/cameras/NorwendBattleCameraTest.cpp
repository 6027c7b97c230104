/*
 * Runs the battle camera in a live battle and measures where it stands after a wall, a hill, a
 * turn, the sights or a watcher's gesture. Open starts the battle, attaches the camera control and
 * lets it settle. The tests call it first, because Eye needs an attached control. Input goes in
 * through the battle's own events, and Place and Behind read the result from the scene.
 */
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/NorwendBattleCameraControl.h"
#include "tests/battle/norwend/NorwendBattleGame.h"

// The camera behind the player's own Norwend, and of whoever watches others.
class NorwendBattleCameraTest : public NorwendBattleGame {
protected:
    // Target and mode are set before InitializeCameraPosition, so that they hold when the camera
    // is first placed.
    void Open(bool isVisitor = false) {
        Begin(isVisitor);
        CameraAttributeHolder attributes;
        attributes.ControlType = CameraControlType::NorwendBattle;
        attributes.PositionLerpSpeed = 0.2f;
        attributes.FieldOfView = 60;
        attributes.VerticalAngleMin = -20;
        attributes.VerticalAngleMax = 30;
        rig.AttachCameraControl(attributes);
        rig.Stop = false;
        Eye().SetTargetObject(battle->GetCameraLookTargetObject().Get());
        battle->SetCurrentCameraMode(isVisitor ? NorwendBattleCameraMode::FollowWatch
                                               : NorwendBattleCameraMode::NormalPlay);
        Eye().InitializeCameraPosition();
        Step(1);
    }
    NorwendBattleCameraControl& Eye() { return *rig.GetCameraControl<NorwendBattleCameraControl>(); }
    Vector3 Place() { return rig.GetObject().Position(); }
    // Positive while the camera stands at a smaller z than the player.
    float Behind() { return PlaceOf(kSelf).z - Place().z; }

    CameraComponent& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
};

TEST_F(NorwendBattleCameraTest, ItStaysBehindHoweverNearAWallIsAhead) {
    Open();
    EXPECT_NEAR(Distance(PlaceOf(kSelf) + Vector3(0, 2, 0), Place()), 10, 0.3f);
    const float usual = Behind();
    Find(kSelf)->BattleData->GetObject().SetPosition({15, 0, -3});  // the wall is less than its look ahead
    Step(2);
    EXPECT_NEAR(Behind(), usual, 0.3f);
}

TEST_F(NorwendBattleCameraTest, ItRisesOverAHillBehind) {
    Open();
    const Vector3 self = PlaceOf(kSelf);
    // With this centre and size it reaches from 3 to 7 metres behind him and 4 metres up from his
    // feet.
    AddSolid("Hill", self + Vector3(0, 2, -5), {30, 4, 4});  // begins three metres behind
    Step(2);
    EXPECT_GT(Distance(self + Vector3(0, 2, 0), Place()), 6);
    EXPECT_GT(Place().y, 4);
    EXPECT_GT(Behind(), 1);
}

TEST_F(NorwendBattleCameraTest, ItNeverPassesThroughTheNorwend) {
    Open();
    battle->Input->OnUpdateCameraAngles.Raise({0, 30});  // from as low as it gets
    Step(1);
    auto& self = Find(kSelf)->BattleData->GetObject();
    // Takes the least distance over sixty frames, not the last, because the camera may come too
    // close on its way and be right again at the end.
    const auto nearest = [&] {
        float distance = 10;
        for (int i = 0; i < 60; ++i) {
            Step();
            distance = std::min(distance, Distance(self.Position() + Vector3(0, 2, 0), Place()));
        }
        return distance;
    };
    // The camera's place is now almost opposite, and the straight way there would lead through
    // him.
    Find(kSelf)->BattleCharacterController->SyncEulerRotateYaw(178);  // he turns round
    EXPECT_GT(nearest(), 6.5f);
    // He faces the other way, so positive z is behind him now, and this hill fills 2 to 10 metres
    // there.
    AddSolid("Hill", self.Position() + Vector3(0, 3, 6), {30, 6, 8});
    Step(1);
    scene.FindObject("Hill")->DestroyNow();  // he has left it
    EXPECT_GT(nearest(), 6.5f);
}

TEST_F(NorwendBattleCameraTest, TheSightsOpenOnTheTarget) {
    Open();
    // The target is set before the mode in both cases, so that it is there when the sights open.
    battle->StraightShotTarget = PlaceOf(kSelf) + Vector3(0, 11, 40);
    battle->SetCurrentCameraMode(NorwendBattleCameraMode::SniperPlay);
    Step();
    EXPECT_NEAR(Eye().AimHeight(), 2.5f, 0.1f);
    battle->Input->OnUpdateCameraAngles.Raise({0, 100});
    EXPECT_EQ(Eye().AimHeight(), 8);
    battle->SetCurrentCameraMode(NorwendBattleCameraMode::NormalPlay);
    // The target is now his own place, at distance zero, where a slope divided by the distance
    // would not be finite.
    battle->StraightShotTarget = PlaceOf(kSelf);
    battle->SetCurrentCameraMode(NorwendBattleCameraMode::SniperPlay);
    EXPECT_TRUE(std::isfinite(Eye().AimHeight()));
}

TEST_F(NorwendBattleCameraTest, AWatcherTurnsAboutWhomHeSees) {
    Open(true);
    const Vector3 seen = battle->GetCameraLookTargetObject()->Position() + Vector3(0, 3, 0), before = Place();
    EXPECT_NEAR(Distance(seen, before), 10, 0.3f);
    battle->Input->OnUpdateCameraAngles.Raise({90, 0});
    Step(0.2f);
    // A quarter turn at radius 10 ends at most about 14 away, so more than 5 shows that it moved,
    // and the unchanged 10 that it kept to the circle.
    EXPECT_NEAR(Distance(seen, Place()), 10, 0.3f);
    EXPECT_GT(Distance(before, Place()), 5);
}
