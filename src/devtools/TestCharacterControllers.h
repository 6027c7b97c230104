#pragma once
#include "core/NorwendBehaviour.h"

class Animation;
class Button;

// For test scenes of developers: somebody who runs to where they click, and a camera that follows him.

// The arrow keys turn it, and raise and lower it.
class TestCameraController : public NorwendBehaviour {
public:
    Bound<SceneObject> TargetTransform{"TargetTransform"};
    Setting<Vector3> OffsetPosition{"OffsetPosition", {0, 1.5f, 0}};
    Setting<float> TargetDistance{"TargetDistance", 3}, TargetHeight{"TargetHeight", 2};
    void Reset();

private:
    void OnFirstFrame() override { Reset(); }
    void OnLateFrame() override;
    Vector3 Focus() const { return TargetTransform->Position() + OffsetPosition.Get(); }
    float CurrentDistance = 0, CurrentHeight = 0;
};

// Plays the clip that bears the name of what he does.
class TestCharacterMotionController : public NorwendBehaviour {
public:
    enum class eMotionStatus {
        ForceIdle,
        Idle,
        Run_Left_Front,
        Run_Right_Front,
        Run_Left_Back,
        Run_Right_Back,
        Run_Left,
        Run_Right,
    };
    BoundList<Animation> Animators{"Animators", 0};
    eMotionStatus MotionStatus = eMotionStatus::Idle;
    void RequireMotion(eMotionStatus motion) { RequireMotionStatus = motion; }
    void CrossFade(const std::string& name, float transitionDuration);

private:
    void OnFrame() override;
    eMotionStatus RequireMotionStatus = eMotionStatus::Idle;
};

// A button for each clip of its character, which plays it from the beginning.
class TestCharacterActionController : public NorwendBehaviour {
public:
    void Show(TestCharacterMotionController& character);

private:
    void OnClickClip();
    Template<Button> buttonTemplate{"buttonTemplate"};
    Bound<SceneObject> buttonRoot{"buttonRoot"};
    Ref<TestCharacterMotionController> MotionController;
    Handler onClickClip_{"OnClickClip", this, &TestCharacterActionController::OnClickClip, Absent};
};

// Every turn takes the same time.
class TestCharacterRotationController : public NorwendBehaviour {
public:
    Setting<float> RotationTime{"RotationTime", 1};  // seconds
    float SetTargetDirection(Vector3 direction);     // degrees to the right, -180 to 180

private:
    void OnFirstFrame() override { MoveDirection = GetObject().Forward(); }
    void OnFrame() override;
    Vector3 MoveDirection;
    float RotationStep = 0.5f;  // radians a second
};

// Starts and brakes within so many frames of 60 a second, and stands exactly at his goal.
class TestCharacterMoveController : public NorwendBehaviour {
public:
    enum class eMoveStatus { Idle, RunStart, Run, RunStop };
    Setting<float> MoveSpeed{"MoveSpeed", 5}, Gravity{"Gravity", 9.8f}, ForceIdleDistance{"ForceIdleDistance", 1};
    Setting<int> MoveStartFrame{"MoveStartFrame", 30}, MoveStopFrame{"MoveStopFrame", 30};
    Bound<SceneObject> MoveTargetObject{"MoveTargetObject", Absent};  // marks the goal
    eMoveStatus MoveStatus = eMoveStatus::Idle;
    void SetGoalPosition(Vector3 goal);
    float ComputeMoveStopDistance(float speed) const;  // on which he brakes

private:
    using Motion = TestCharacterMotionController::eMotionStatus;
    void OnFirstFrame() override { GoalPosition = GetObject().Position(); }
    void OnFrame() override;
    void ToRun(float turn);
    void ToRunStop();
    void ToIdle();
    void Play(Motion motion);
    float RestDistance() const;
    Vector3 GoalPosition, MoveDirection;
    float CurrentMoveSpeed = 0, MoveSpeedScale = 1;
    bool IsAccelerate = false, IsDecelerate = false;
};
