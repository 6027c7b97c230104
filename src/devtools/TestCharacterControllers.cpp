/*
 * Moves a figure to a clicked point and lets a camera trail it. A click sets the goal, asks the
 * rotation controller for the angle of the turn, and picks a running clip by its size. The move
 * controller then speeds up, runs and brakes frame by frame, and only requests clips; the motion
 * controller fades to the latest request in its own OnFrame. Rotation and motion controllers are
 * looked up on the same object and may be missing, in which case he still runs.
 */
#include "TestCharacterControllers.h"

#include <algorithm>
#include <cmath>

#include "engine/Animation.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(TestCameraController);
COMPONENT(TestCharacterActionController);
COMPONENT(TestCharacterMotionController);
COMPONENT(TestCharacterRotationController);
COMPONENT(TestCharacterMoveController);

// ---- The camera

void TestCameraController::Reset() {
    // Starts at the wanted values; otherwise both would ease up from 0 in the first frames.
    CurrentDistance = TargetDistance;
    CurrentHeight = TargetHeight;
    GetObject().LookAt(Focus() + GetObject().Forward().Flat().Normalized() * CurrentDistance +
                       Vector3(0, CurrentHeight, 0));
}

void TestCameraController::OnLateFrame() {
    // The steps and the easing below count by frame, not by time: the height moves by 0.1 a frame
    // while a key is held.
    constexpr float kStep = 0.1f, kHighest = 10, kNearest = 1;
    if (Input::IsHeld(KeyCode::UpArrow))
        TargetHeight = std::max(TargetHeight - kStep, -kHighest);
    if (Input::IsHeld(KeyCode::DownArrow))
        TargetHeight = std::min(TargetHeight + kStep, kHighest);
    CurrentDistance = Maths::Lerp(CurrentDistance, TargetDistance, 0.05f);
    CurrentHeight = Maths::Lerp(CurrentHeight, TargetHeight, 0.2f);
    const Vector3 focus = Focus(), away = (GetObject().Position() - focus).Flat();
    // The camera is dragged along rather than held at a fixed distance. With a CurrentDistance of
    // 3, a figure 5 away pulls it to 3, one 2 away leaves it at 2, and one 0.4 away pushes it back
    // to 1.
    const float distance = std::min(CurrentDistance, std::max(away.Length(), kNearest));
    // One degree a frame; both keys together cancel out.
    const float turn =
        (Input::IsHeld(KeyCode::RightArrow) ? 1.0f : 0.0f) - (Input::IsHeld(KeyCode::LeftArrow) ? 1.0f : 0.0f);
    const Vector3 direction = Quaternion::Euler({0, turn, 0}) * away.Normalized();
    GetObject().SetPosition(focus + direction * distance + Vector3(0, CurrentHeight, 0));
    GetObject().LookAt(focus);
}

// ---- Movements

void TestCharacterMotionController::CrossFade(const std::string& name, float transitionDuration) {
    for (auto& animator : Animators)
        animator.CrossFade(name, transitionDuration);
}
void TestCharacterMotionController::OnFrame() {
    // Indexed by eMotionStatus, so the names must stay in the order of that enum.
    constexpr const char* kClips[] = {"ForceIdle",     "Idle",           "Run_Left_Front", "Run_Right_Front",
                                      "Run_Left_Back", "Run_Right_Back", "Run_Left",       "Run_Right"};
    constexpr float kFade = 0.2f;
    // The exchange stores the request and gives back the old status, so a fade starts only on a
    // change. Of several requests between two frames, the last one counts.
    if (std::exchange(MotionStatus, RequireMotionStatus) != RequireMotionStatus)
        CrossFade(kClips[static_cast<std::size_t>(MotionStatus)], kFade);
}

void TestCharacterActionController::Show(TestCharacterMotionController& character) {
    MotionController = character;
    UIUtility::DeleteChildren(buttonRoot, true);
    for (auto& animation : character.Animators)
        for (const std::string& clip : animation.ClipNames()) {
            // The name of the copy carries the clip to OnClickClip, which has nothing else to tell
            // the buttons apart.
            auto& button = buttonTemplate.Copy(*buttonRoot).GetObject();
            button.name = clip;
            if (auto* label = button.FindBelow<Label>(true))
                label->text = clip;
        }
}
void TestCharacterActionController::OnClickClip() {
    // MotionStatus is left as it is, so the clip stays until a different motion is requested.
    if (MotionController && Button::current)
        MotionController->CrossFade(Button::current->GetObject().name, 0);
}

float TestCharacterRotationController::SetTargetDirection(Vector3 direction) {
    const auto yaw = [](Vector3 way) { return std::atan2(way.x, way.z) * Maths::kRadiansToDegrees; };
    MoveDirection = direction;
    // The remainder picks the shorter way round: from a yaw of 170 to one of -170 the difference
    // is -340, which becomes 20.
    const float turn = std::remainder(yaw(direction) - yaw(GetObject().Forward()), 360.0f);
    // The speed grows with the angle, so that a quarter turn and a half turn both take
    // RotationTime: 90 degrees in 1 second are 1.57 radians a second.
    RotationStep = std::abs(turn) * Maths::kDegreesToRadians / RotationTime;
    return turn;
}
void TestCharacterRotationController::OnFrame() {
    // A direction without a flat part gives no heading to look along, so he keeps the one he has.
    if (MoveDirection.Flat().Length() > 0)
        GetObject().SetRotation(RotateTowards(GetObject().Rotation(), Quaternion::Look(MoveDirection.Flat()),
                                              RotationStep * Maths::kRadiansToDegrees * Time::Delta()));
}

// ---- Running

float TestCharacterMoveController::ComputeMoveStopDistance(float speed) const {
    constexpr float kFrames = 60;
    // The sum of braking steps that shrink evenly from full speed to one last part of it. A speed
    // of 5 with 30 frames gives 5 * 31 / 2 / 60, about 1.29.
    return speed * static_cast<float>(MoveStopFrame + 1) / 2 / kFrames;
}
float TestCharacterMoveController::RestDistance() const {
    return (GoalPosition - GetObject().Position()).Flat().Length();
}

void TestCharacterMoveController::OnFrame() {
    constexpr float kReach = 30, kFrames = 60, kNearlyFull = 0.8f;
    const auto* camera = Camera::Main();
    if (camera && Input::WentDown(KeyCode::Mouse0))
        if (const auto hit = Physics::Raycast(camera->ScreenPointToRay(Input::MousePosition()), kReach))
            SetGoalPosition(hit->point);
    // Capped by the rest of the way, so that a long frame does not carry him past the goal while
    // he runs.
    const float step = std::min(CurrentMoveSpeed * Time::Delta(), RestDistance()) * MoveSpeedScale;
    if (auto* body = GetObject().Find<CharacterController>())
        body->Move(MoveDirection * step - Vector3(0, Gravity * Time::Delta(), 0));
    // The share of a 60th of a second that has passed, which keeps the ramps equally long in time
    // at other frame rates.
    const float frames = Time::Delta() * kFrames;
    if (IsAccelerate)
        CurrentMoveSpeed += MoveSpeed / static_cast<float>(MoveStartFrame) * frames;
    else if (IsDecelerate)
        CurrentMoveSpeed -= MoveSpeed / static_cast<float>(MoveStopFrame) * frames;
    // Either end of the ramp clears both flags. While he brakes, the cleared flag is what tells
    // the lines below that he has come to a stand.
    if (CurrentMoveSpeed >= MoveSpeed || CurrentMoveSpeed <= 0)
        IsAccelerate = IsDecelerate = false;
    CurrentMoveSpeed = std::clamp(CurrentMoveSpeed, 0.0f, MoveSpeed.Get());
    if (MoveStatus == eMoveStatus::RunStop && !IsDecelerate)
        ToIdle();
    else if (MoveStatus == eMoveStatus::Run && CurrentMoveSpeed >= kNearlyFull * MoveSpeed &&
             RestDistance() <= ComputeMoveStopDistance(MoveSpeed))
        ToRunStop();
}

void TestCharacterMoveController::SetGoalPosition(Vector3 goal) {
    GoalPosition = goal;
    // Height is left out, so a goal on a slope does not tilt the run; gravity alone moves him up
    // or down here.
    MoveDirection = (goal - GetObject().Position()).Flat().Normalized();
    if (MoveTargetObject)
        MoveTargetObject->SetPosition(goal);
    auto* rotation = GetObject().Find<TestCharacterRotationController>();
    ToRun(rotation ? rotation->SetTargetDirection(MoveDirection) : 0);
}

void TestCharacterMoveController::ToRun(float turn) {
    // CurrentMoveSpeed is kept, so a new click in the middle of a run goes on from the present
    // speed. The scale must go back to 1, as the click may come while he brakes.
    MoveStatus = eMoveStatus::Run;
    IsAccelerate = true;
    IsDecelerate = false;
    MoveSpeedScale = 1;
    const float size = std::abs(turn);
    // The size of the turn picks the clip: 49 degrees takes the first of three, 50 to below 120
    // the second, 120 and more the last.
    const int way = size < 50 ? 0 : size < 120 ? 1 : 2;
    constexpr Motion kLeft[] = {Motion::Run_Left_Front, Motion::Run_Left, Motion::Run_Left_Back},
                     kRight[] = {Motion::Run_Right_Front, Motion::Run_Right, Motion::Run_Right_Back};
    Play((turn < 0 ? kRight : kLeft)[way]);
}
void TestCharacterMoveController::ToRunStop() {
    MoveStatus = eMoveStatus::RunStop;
    IsAccelerate = false;
    IsDecelerate = true;
    // Scales the braking steps to the way that is left: at a speed of 5 with 1.0 to go, 1.0 / 1.29
    // makes each step about 0.77 of its size. OnFrame calls this at 80 % of full speed or more, so
    // the divisor is not 0 for a positive MoveSpeed.
    MoveSpeedScale = RestDistance() / ComputeMoveStopDistance(CurrentMoveSpeed);
    Play(RestDistance() <= ForceIdleDistance ? Motion::ForceIdle : Motion::Idle);
}
void TestCharacterMoveController::ToIdle() {
    MoveStatus = eMoveStatus::Idle;
    IsAccelerate = IsDecelerate = false;
    MoveSpeedScale = 1;
    Play(Motion::Idle);
}
void TestCharacterMoveController::Play(Motion motion) {
    if (auto* motions = GetObject().Find<TestCharacterMotionController>())
        motions->RequireMotion(motion);
}
