#pragma once
#include "engine/SceneObject.h"

class NorwendBattleAIBase;

// What somebody whom the computer drives does with his wheels, until he does something else.
class NorwendBattleAIActionBase : public Tracked {
public:
    explicit NorwendBattleAIActionBase(NorwendBattleAIBase& ai) : aiBase(ai) {}
    virtual ~NorwendBattleAIActionBase() = default;
    virtual void OnUpdate() {}  // each frame; it may end itself by beginning another one

protected:
    NorwendBattleAIBase& aiBase;
};

class NorwendBattleAIActionIdle : public NorwendBattleAIActionBase {
public:
    explicit NorwendBattleAIActionIdle(NorwendBattleAIBase& ai);
};

class NorwendBattleAIActionMovingOnce : public NorwendBattleAIActionBase {
public:
    NorwendBattleAIActionMovingOnce(NorwendBattleAIBase& ai, Vector3 point);
    void OnUpdate() override;
};

// Comes as near as it takes to hit him.
class NorwendBattleAIActionChasePlayer : public NorwendBattleAIActionBase {
public:
    NorwendBattleAIActionChasePlayer(NorwendBattleAIBase& ai, SceneObject& target, float distance)
        : NorwendBattleAIActionBase(ai), target_(target), nearDistance_(distance) {}
    void OnUpdate() override;

private:
    Ref<SceneObject> target_;
    float nearDistance_, targetUpdateInterval_ = 0;
};

// From one place to the next around a point.
class NorwendBattleAIActionAreaPatrol : public NorwendBattleAIActionBase {
public:
    NorwendBattleAIActionAreaPatrol(NorwendBattleAIBase& ai, Vector3 point, float distance);
    void OnUpdate() override;

private:
    void UpdateGuardRandomPosition();
    Vector3 patrolPoint_;
    float patrolDistance_, pointStayTimeLeft_ = 0;
    bool hasArrived_ = false;
    Vector3 reverseDir_;  // away from the wall that he has met; zero: anywhere
};
