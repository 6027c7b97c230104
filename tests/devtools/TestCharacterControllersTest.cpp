/*
 * Sends a test character with motion, rotation and move controllers to a goal and checks that it
 * runs, arrives, stands idle and faces the way it went.
 */
#include "devtools/TestCharacterControllers.h"
#include "engine/CharacterController.h"
#include "tests/GameTest.h"

TEST_F(GameTest, ATestCharacterRunsToItsGoalAndStandsThere) {
    auto& one = scene.Root().AddChild("One");
    one.Add<CharacterController>();
    auto& motions = one.Add<TestCharacterMotionController>();
    auto& turning = one.Add<TestCharacterRotationController>();
    auto& moving = one.Add<TestCharacterMoveController>();
    // The scene has no floor, so the character would fall while it runs.
    moving.Gravity = 0;
    EXPECT_NEAR(moving.ComputeMoveStopDistance(5), 1.292f, 0.001f);
    Frames(2);
    // Angles are in degrees around the vertical axis, with -x at -90.
    EXPECT_NEAR(turning.SetTargetDirection({-1, 0, 0}), -90, 0.01f);
    moving.SetGoalPosition({6, 0, 0});
    Frames(2);
    EXPECT_EQ(motions.MotionStatus, TestCharacterMotionController::eMotionStatus::Run_Left);
    Wait(3);
    EXPECT_EQ(moving.MoveStatus, TestCharacterMoveController::eMoveStatus::Idle);
    EXPECT_NEAR(one.Position().x, 6, 0.1f);
    EXPECT_NEAR(one.Forward().x, 1, 0.01f);
}
