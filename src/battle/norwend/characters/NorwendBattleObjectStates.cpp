/*
 * Plays out what a fighter does in each battle state, as a routine that starts a motion or action
 * and, where the state ends by itself, asks the controller for the next one. CreateState picks the
 * class for a state; OnStartState sets up its Run, OnUpdateState steps it, and OnStateEnd stops it
 * and lets the class undo what it set on the controller. What must outlast a state, such as the
 * idle motion of a boss, is written to the battle data. The functions at the end turn a direction
 * into the walking motion that Moving plays.
 */
#include "NorwendBattleObjectStates.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/NorwendBattleSkillData.h"

namespace Norwend::ObjectState {

using enum NORWENDBATTLE_OBJECT_STATE;

// Ranks rise along the way of the dead: DEAD 100, DEAD_LOOP 101, RESURRECTION 102, and POOL 999
// above them all. IDLE and MOVE share 1, ADS_IDLE and ADS_FIRE share 51, so neither of a pair
// outranks the other. NONE gets 0.
std::uint32_t GetStatePriority(NORWENDBATTLE_OBJECT_STATE state) {
    switch (state) {
        case IDLE:
        case MOVE:
            return 1;
        case AWAKENING:
            return 2;
        case FRENZY:
            return 3;
        case ATTACK:
            return 4;
        case JUMP:
            return 5;
        case DAMAGE:
            return 10;
        case ADS_START:
            return 50;
        case ADS_IDLE:
        case ADS_FIRE:
            return 51;
        case RUSH:
            return 60;
        case DEAD:
            return 100;
        case DEAD_LOOP:
            return 101;
        case RESURRECTION:
            return 102;
        case POOL:
            return 999;
        default:
            return 0;
    }
}

// ---- What all share

void NorwendBattleObjectStateBase::OnStartState(NorwendBattleFieldCharacterController& controller,
                                                const Addition& addition) {
    // Must be set before Run is called, since its body reaches the controller and the battle data
    // through it. Run takes the addition by value, so the routine keeps a copy of its own across
    // the frames.
    norwendController_ = controller;
    run_ = HeldRoutine(Run(addition));
}
void NorwendBattleObjectStateBase::OnUpdateState() {
    // A routine that has ended, as that of IDLE does after its one request, leaves the state in
    // place with nothing more to do until the controller changes it.
    if (run_.IsRunning())
        run_.Step();
}
void NorwendBattleObjectStateBase::OnStateEnd() {
    // Stopped before OnEnd, so that no further step can set again what OnEnd has just reset. OnEnd
    // runs whether Run came to its end or was cut short.
    run_.Stop();
    OnEnd();
}

// Valid only once OnStartState has set the controller, and while that controller has its
// BattleData.
NorwendBattleBattleData& NorwendBattleObjectStateBase::Data() const {
    return *Ctrl().BattleData;
}
void NorwendBattleObjectStateBase::RequestMotion(MOTION_ID id) const {
    if (Data().MotionCtrl)
        Data().MotionCtrl->RequestMotion(id);
}
void NorwendBattleObjectStateBase::StartAction(std::uint32_t id) const {
    if (Data().ActionCtrl)
        Data().ActionCtrl->StartAction(id);
}
// Without a motion controller the time is 0, so a Wait on it passes at once: a dying fighter goes
// on to DEAD_LOOP without a pause, while an attack still takes its minimum of 2 seconds.
float NorwendBattleObjectStateBase::GetMotionTime(MOTION_ID id) const {
    return Data().MotionCtrl ? Data().MotionCtrl->GetMotionTime(id) : 0;
}
void NorwendBattleObjectStateBase::Request(NORWENDBATTLE_OBJECT_STATE next) const {
    Ctrl().RequestChangeState(next);
}
// IDLE ranks at 1, far below states such as JUMP (5) or RUSH (60) that end in it. They leave by
// this call, with the last argument true, and not by the plain Request.
void NorwendBattleObjectStateBase::Stand() const {
    Ctrl().RequestChangeState(IDLE, {}, true);
}
// Time is taken off after each frame has passed, so 0.15 seconds at 0.04 a frame take four frames.
// Zero or less passes without giving up a frame.
Routine NorwendBattleObjectStateBase::Wait(float seconds) {
    for (; seconds > 0; seconds -= Time::Delta())
        co_await NextFrame();
}

namespace {

// ---- Standing and moving

class NorwendBattleObjectStateIdle : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        // Read from the battle data, because a boss that has gone through Change stands
        // differently from then on.
        RequestMotion(Data().IdleMotionId);
        co_return;
    }
};

class Moving : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        for (;;) {
            if (!Ctrl().ExistPotentialMoveDirection())
                Request(IDLE);
            const Vector3 way = Ctrl().GetCurrentInputLocalMoveDirection();
            const MOTION_ID motion =
                Data().RoleData ? NorwendBattleObjectStateMove::GetMoveMotionIdFormDirection(way) : MOTION_ID::B_RUN;
            // Looked at every frame, as the direction may turn while the state lasts; a motion
            // that is already playing is not asked for again.
            if (Data().MotionCtrl && !Data().MotionCtrl->IsNowPlayingMotion(motion))
                RequestMotion(motion);
            co_await NextFrame();
        }
    }
};

class NorwendBattleObjectStateJump : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        constexpr float motion_time = 0.15f, flow_up_time = 0.5f;
        RequestMotion(MOTION_ID::NWB_JUMP_START);
        co_await Wait(motion_time);
        // The push comes 0.15 seconds into the starting motion. The state then ends 0.5 seconds
        // later by the clock, not by touching the ground.
        Ctrl().SetupJumpPower();
        co_await Wait(flow_up_time);
        Stand();
    }
};

// ---- Fighting

class NorwendBattleObjectStateDamage : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        constexpr float damage_time = 1.5f;
        RequestMotion(MOTION_ID::B_DMG_F);
        co_await Wait(damage_time);
        Stand();
    }
};

// Takes its place on the battery, or fires from there.
class OnBattery : public NorwendBattleObjectStateBase {
public:
    OnBattery(MOTION_ID motion, float motion_time) : motion_(motion), motion_time_(motion_time) {}

private:
    Routine Run(Addition) override {
        RequestMotion(motion_);
        co_await Wait(motion_time_);
        // Back to aiming and not to Stand, so the fighter keeps its place on the battery between
        // shots.
        Request(ADS_IDLE);
    }
    const MOTION_ID motion_;
    const float motion_time_;
};
class NorwendBattleObjectStateAdsIdle : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        RequestMotion(MOTION_ID::NWB_BATTERY_MODE_IDLE);
        co_return;
    }
};

// Draws breath, then runs straight on. The controller moves it.
class NorwendBattleObjectStateRush : public NorwendBattleObjectStateBase {
    Routine Run(Addition addition) override {
        // These hold when no skill data comes along: 2 seconds of waiting, then 1.5 seconds at
        // speed 20.
        float rushSpeed = 20, rushTime = 1.5f, stopTime = 2;
        if (addition.skill && addition.skill->skillData) {
            const auto& skill = *addition.skill->skillData;
            rushSpeed = skill.bulletSpeed;
            // The range becomes a time: a damageRange of 30 at a bulletSpeed of 20 lasts 1.5
            // seconds. The test also keeps a speed of 0 out of the division.
            rushTime = rushSpeed > 0 ? skill.damageRange / rushSpeed : 0;
            stopTime = rushSpeed > 0 ? static_cast<float>(skill.freeParam1) : 0;  // one that leads nowhere ends at once
            RequestMotion(static_cast<MOTION_ID>(skill.customAttackMotion));
        }
        co_await Wait(stopTime);
        Ctrl().PotentialRushPower = rushSpeed;
        co_await Wait(rushTime);
        Stand();
    }
    // Done here and not after the last wait in Run, so that the push also stops when another state
    // cuts the rush short.
    void OnEnd() override { Ctrl().PotentialRushPower = 0; }
};

class NorwendBattleObjectStateAttackMotion : public NorwendBattleObjectStateBase {
    using Shot = NorwendBattleObjectStateAdditionSkill;

    Routine Run(Addition addition) override {
        // Without skill data there is neither motion nor bullet, and the state goes straight to
        // Stand.
        if (addition.skill && addition.skill->skillData) {
            constexpr float time_min = 2;
            const Shot shot = *addition.skill;
            const auto& skill = *shot.skillData;
            const MOTION_ID motion =
                skill.customAttackMotion ? static_cast<MOTION_ID>(skill.customAttackMotion) : MOTION_ID::B_ATK1;
            RequestMotion(motion);
            // A motion of 1.2 seconds counts as 2. A customMotionFireTime of 0.5 then fires at 0.5
            // and leaves 1.5 to wait; one of 3 is cut to 2, so the bullet still comes before the
            // state ends; 0 fires at the very end.
            const float motionTime = std::max(GetMotionTime(motion), time_min);
            const float fireTime =
                skill.customMotionFireTime > 0 ? std::min(skill.customMotionFireTime, motionTime) : motionTime;
            co_await Wait(fireTime);
            CreateBullet(shot);
            co_await Wait(motionTime - fireTime);
        }
        Stand();
    }

    // The others have heard of the attack when it began. This lets them see the bullet.
    void CreateBullet(const Shot& shot) const {
        // Where the shot is not local, the motion and the waits run just the same, but no bullet
        // is made or reported from here.
        if (!shot.IsLocal)
            return;
        if (const auto bullets = NorwendBattleBulletManager::GetInstance())
            bullets->CreateBullet(Data(), shot);
        if (const auto battle = NorwendBattleManager::GetInstance())
            battle->Hits->RequestSendFire(Data().ObjectID, shot);
    }
};

// A boss changes. Nobody can catch its eye meanwhile.
class Change : public NorwendBattleObjectStateBase {
public:
    Change(MOTION_ID motion, std::uint32_t action, MOTION_ID idle) : motion_(motion), action_(action), idle_(idle) {}

private:
    Routine Run(Addition addition) override {
        Ctrl().IsDisabledHate = true;
        // The action is preferred where it exists, but the wait below takes its length from the
        // motion in either case.
        if (Data().ActionCtrl && Data().ActionCtrl->ExistAction(action_))
            StartAction(action_);
        else
            RequestMotion(motion_);
        // Written before the wait, so the new idle motion stays even if the change is cut short,
        // and the idle state finds it after Stand.
        Data().IdleMotionId = idle_;
        if (addition.AICharacterData)
            Data().ChangeModelColliderInfo(*addition.AICharacterData);
        co_await Wait(GetMotionTime(motion_));
        Stand();
    }
    void OnEnd() override { Ctrl().IsDisabledHate = false; }

    const MOTION_ID motion_;
    const std::uint32_t action_;
    const MOTION_ID idle_;
};

// ---- Death and return

class NorwendBattleObjectStateDead : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        if (Data().ActionCtrl && Data().ActionCtrl->ExistAction(ACTION_ID::B_DEATH_ST))
            StartAction(ACTION_ID::B_DEATH_ST);
        else
            RequestMotion(MOTION_ID::B_DEATH_ST);
        co_await Wait(GetMotionTime(MOTION_ID::B_DEATH_ST));
        Request(DEAD_LOOP);
    }
};

// Players wait for the server; whom the computer drives is put away.
class NorwendBattleObjectStateDeadLoop : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        constexpr float insert_pool_time = 3, insert_pool_time_boss = 10;
        if (Data().RoleData)
            StartAction(ACTION_ID::B_DEATH_LP);
        else
            RequestMotion(MOTION_ID::B_DEATH_LP);
        const float untilPool = Data().IsBoss() ? insert_pool_time_boss : insert_pool_time;
        co_await Wait(untilPool);
        // Holds back a fighter that the computer does not drive, however long it lies there. The
        // condition is met only with a manager present, which is why the lines after it use the
        // manager without asking.
        co_await Until([this] {
            const auto battle = NorwendBattleManager::GetInstance();
            return battle && battle->IsAICharacter(Data().ObjectID);
        });
        Request(POOL);
        NorwendBattleManager::GetInstance()->Fighters->MoveAIToPool(Data().ObjectID);
    }
};

class NorwendBattleObjectStatePool : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        StartAction(ACTION_ID::B_IDLE);
        co_return;
    }
};
class NorwendBattleObjectStateResurrection : public NorwendBattleObjectStateBase {
    Routine Run(Addition) override {
        StartAction(ACTION_ID::B_IDLE);
        Stand();
        co_return;
    }
};

}  // namespace

// Each call makes a new object, so no half-run routine is carried over from an earlier time.
// AWAKENING and FRENZY share one class: the first leaves the boss with NWB_BOSS_IDLE_2, the second
// with NWB_BOSS_IDLE_3.
std::unique_ptr<NorwendBattleObjectStateBase> CreateState(NORWENDBATTLE_OBJECT_STATE state) {
    switch (state) {
        case IDLE:
            return std::make_unique<NorwendBattleObjectStateIdle>();
        case MOVE:
            return std::make_unique<Moving>();
        case JUMP:
            return std::make_unique<NorwendBattleObjectStateJump>();
        case DAMAGE:
            return std::make_unique<NorwendBattleObjectStateDamage>();
        case ADS_START:
            return std::make_unique<OnBattery>(MOTION_ID::NWB_BATTERY_MODE_START, 1.0f);
        case ADS_IDLE:
            return std::make_unique<NorwendBattleObjectStateAdsIdle>();
        case ADS_FIRE:
            return std::make_unique<OnBattery>(MOTION_ID::NWB_BATTERY_MODE_FIRE, 2.0f);
        case RUSH:
            return std::make_unique<NorwendBattleObjectStateRush>();
        case DEAD:
            return std::make_unique<NorwendBattleObjectStateDead>();
        case DEAD_LOOP:
            return std::make_unique<NorwendBattleObjectStateDeadLoop>();
        case POOL:
            return std::make_unique<NorwendBattleObjectStatePool>();
        case ATTACK:
            return std::make_unique<NorwendBattleObjectStateAttackMotion>();
        case RESURRECTION:
            return std::make_unique<NorwendBattleObjectStateResurrection>();
        case AWAKENING:
            return std::make_unique<Change>(MOTION_ID::NWB_BOSS_IDLE_1_TO_2, ACTION_ID::NWB_BOSS_IDLE_1_TO_2,
                                            MOTION_ID::NWB_BOSS_IDLE_2);
        case FRENZY:
            return std::make_unique<Change>(MOTION_ID::NWB_BOSS_IDLE_2_TO_3, ACTION_ID::NWB_BOSS_IDLE_2_TO_3,
                                            MOTION_ID::NWB_BOSS_IDLE_3);
        default:
            return nullptr;
    }
}

// ---- Directions

using Direction = NorwendBattleMoveDirectionEnum;

// The longer axis decides, and a tie goes sideways: x -0.5 with z 0.8 is Forward, x 1 with z 1 is
// Right. A zero vector is a tie as well and gives Right.
Direction NorwendBattleObjectStateMove::AnalyseDirection4(Vector3 way) {
    if (std::abs(way.z) > std::abs(way.x))
        return way.z > 0 ? Direction::Forward : Direction::Back;
    return way.x < 0 ? Direction::Left : Direction::Right;
}
// Sideways means within about 10 degrees of the x axis, which holds only for a vector of length 1.
// Straight Forward or Back needs an x of exactly 0: x 0.1 with z 0.995 is already ForwardRight.
Direction NorwendBattleObjectStateMove::AnalyseDirection8(Vector3 way) {
    constexpr float kSideways = 0.984f;
    if (std::abs(way.x) >= kSideways)
        return way.x < 0 ? Direction::Left : Direction::Right;
    if (way.z > 0)
        return way.x < 0 ? Direction::ForwardLeft : way.x > 0 ? Direction::ForwardRight : Direction::Forward;
    return way.x < 0 ? Direction::BackLeft : way.x > 0 ? Direction::BackRight : Direction::Back;
}
// Diagonals take the motion of their side, so all eight directions get by with four motions.
MOTION_ID NorwendBattleObjectStateMove::GetMoveMotionID(Direction direction) {
    switch (direction) {
        case Direction::ForwardLeft:
        case Direction::Left:
        case Direction::BackLeft:
            return MOTION_ID::NWB_WALK_LEFT;
        case Direction::ForwardRight:
        case Direction::Right:
        case Direction::BackRight:
            return MOTION_ID::NWB_WALK_RIGHT;
        case Direction::Back:
            return MOTION_ID::NWB_WALK_BACK;
        default:
            return MOTION_ID::B_RUN;
    }
}

}  // namespace Norwend::ObjectState
