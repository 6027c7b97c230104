#pragma once
#include <array>

#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"

// Lets somebody act and move in the battle between Norwends. The player's own Norwend, and whoever else this client
// drives, moves by itself and reports it; all others follow what the server tells.
class NorwendBattleFieldCharacterController : public NorwendBehaviour {
public:
    using State = Norwend::ObjectState::NORWENDBATTLE_OBJECT_STATE;
    using Addition = Norwend::ObjectState::NorwendBattleObjectStateAddition;
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    using PositionRecord = Norwend::Network::mission_protocol::norwendbattle_object_position_sturct;
    using BaseRecord = Norwend::Network::mission_protocol::norwendbattle_baseinformation_struct;

    void SetupBattleData(NorwendBattleBattleData& battleData);
    void SetAsLocalUpdate(bool local);
    void SetupDefualtPosition(Vector3 position) { defaultPosition_ = position; }  // where it comes back when it falls
    void SetupForEndingCutscene(Vector3 position);

    Ref<NorwendBattleBattleData> BattleData;
    bool IsLockedOn = false;      // the player aims at it
    bool IsDisabledHate = false;  // whom the computer drives lets it be
    Event<> onAdsModeStart, onADSModeOn, onADSModeOff, onRevival;
    Event<> onBumped;                  // into something that doesn't yield
    Event<std::uint64_t> onCharaDead;  // raised by whoever hears when it will be back

    // ---- What it does. A request takes place with the next frame, unless something more important goes on; a forced
    // one only has to respect death.
    bool RequestChangeState(State state, const Addition& addition = {}, bool force = false, bool allowSame = false);
    bool CanChangeState(State state) const { return CanFollow(state, false); }
    bool RequestStateDamage(float damage, float fullHp);  // light hits don't stop anybody
    bool RequestChangeToAdsMode(bool active);
    bool RequestJump(bool force);
    void RequestFire(const Shot& shot);
    State CurrentState() const { return current_.state; }
    bool IsDead() const;
    bool IsRequestJumping() const { return request_.state == State::JUMP; }
    bool IsAdsMode() const;
    bool IsChangingToAdsMode() const { return current_.state == State::ADS_START; }
    bool IsRushing() const { return IsOrWillBe(State::RUSH); }

    // ---- Steering, each frame anew
    bool CanHorizonalMoveByHumanInput();
    void OnAddInputForce(int forward, int horiazonal, bool fullSpeed);  // only their signs count
    void RequestHorizonalRotate(float yawSpeed);                        // degrees a second
    void LookAtTarget(Vector3 point);

    // ---- Where it is
    bool IsFlowing() const;  // in the air, and not just for a step
    bool IsGroundActionLevel() const { return groundTouchLevel_ > 0; }
    bool IsMoving() const;
    bool ExistPotentialMoveDirection() const;
    Vector3 GetCurrentInputLocalMoveDirection() const { return localSpeed_; }
    void SyncEulerRotateYaw(float angle);
    void SyncPositionAndRotation(Vector3 position, float yaw, bool applyImmediatly);
    void SetupJumpPower();
    float PotentialRushPower = 0;  // straight on, metres a second

    // ---- From the server, for those who move elsewhere
    void OnRecvRemotePositionUpdate(const PositionRecord& record);
    void OnRecvObjectResurrection(const BaseRecord& record);
    // What has fallen is no obstacle.
    void OffCharaController();
    void OnCharacterController();

private:
    struct Request {  // NORWENDBATTLEREQUESTSTATE
        State state = State::NONE;
        Addition addition{};
    };
    enum class Drive { None, Local, Remote };

    void OnFrame() override;

    // ---- States
    void OnUpdateState();
    void OnStateChanged(State before, State now);
    bool CanFollow(State state, bool allowSame) const;
    bool CanForce(State state) const;
    bool IsOrWillBe(State state) const { return current_.state == state || request_.state == state; }
    void Stand() { RequestChangeState(State::IDLE, {}, true); }
    bool IsDrivenHere() const;
    void Report(std::uint32_t type, Vector3 speed = {}) const;

    // ---- Movement
    void UpdateTransform();
    void UpdateTransformRemote();
    void TakeInput();
    void UpdateGravity();
    void FeelGround();
    void SlideDown(Vector3 contact, Vector3 normal, const std::optional<Vector3>& straightBelow);
    void Land();
    void UpdateFloatingHeight();
    void UpdateTrnasformRotation();
    Vector3 WayOutOfWagons(Vector3 place) const;
    bool IsFreeTowards(Vector3 direction) const;
    Vector3 RoundObstacles(Vector3 speed);
    void LeaveWagons();
    void ReportMove();
    void FeelObstacle(Vector3 moved);
    void Move(Vector3 speed);
    void ResetInput();
    void Halt();
    void ResetPosition();
    Vector3 Here() const { return GetObject().Position(); }

    Request current_, request_;
    std::array<std::unique_ptr<Norwend::ObjectState::NorwendBattleObjectStateBase>, 16> states_;
    Drive drive_ = Drive::None;

    bool existForceForward_ = false, existForceHorizontal_ = false;  // somebody steers in this frame
    bool isPushed_ = false;                                          // aside, as far as has been told
    Vector3 force_;                                                  // as far as the stick is pushed
    Vector3 localSpeed_, worldSpeed_;                                // which it leads to
    Vector3 airSpeed_;                                               // with which it has left the ground
    Vector3 slidingSpeed_;
    Vector3 yieldSpeed_;  // out of the way of other wagons
    float jumpPower_ = 0;
    float fallVelocity_ = 0;   // metres a second, downwards
    float floatVelocity_ = 0;  // metres in this frame, upwards
    float flowingTime_ = 0;
    float freeFor_ = 0;         // seconds since something was in its way
    float progress_ = 1;        // lately, of that without anything in its way
    float stuckFor_ = 0;        // seconds that there was little
    float detourFor_ = 0;       // that it still goes round it
    float detourSide_ = 1;      // right; -1: left
    int groundTouchLevel_ = 0;  // 0: in the air, 1: nearly down, 3: on the ground
    float requestingRotation_ = 0, reportedYaw_ = 0, reportTimeLeft_ = 0;

    Vector3 remotePosition_, defaultPosition_;
    float toldAgo_ = 0;                   // seconds since the server spoke of it
    bool isRemoteRemoveStopped_ = false;  // it comes to rest
    std::optional<Vector3> groundPos_;    // under a dead one
    struct Size {
        float radius, height;
    };
    std::optional<Size> sizeBefore_;  // of the capsule, while that is away
};
