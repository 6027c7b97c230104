#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"
#include "protocol/vector3_struct.h"

class BattleObjectData;
enum class WeakType;
class NorwendObjectData;
namespace Norwend::ObjectState {
enum class OBJECT_STATE : std::int32_t;
}

// Walks an object along a path, so that it arrives when the server has said, and lets it do and suffer what the server
// tells of battles. What comes before the object is ready waits for it.
class RemoteObjectController : public NorwendBehaviour {
public:
    using vector3_struct = Norwend::Network::mission_protocol::vector3_struct;
    using vector3_direction_struct = Norwend::Network::mission_protocol::vector3_direction_struct;
    using Path = std::vector<vector3_struct>;       // the first point is where it begins
    using MoveStates = std::vector<std::uint32_t>;  // enum_battle_move_state of each way between two; none: it walks

    bool IsReady() const;  // there is somebody to move

    // ---- Ways
    Event<> onMoveArrived;
    bool IsUseCollision = true;       // the player's own character walks with its capsule
    bool IsForceMoveRequest = false;  // whatever it is doing

    // `time`: of the server, at the end of the path.
    void OnRecvMoveNotify(std::uint64_t time, const MoveStates& states, const Path& positions, bool forceStateChange,
                          bool isClientMasterMove);
    void StackMoveData(std::uint64_t time, const MoveStates& states, const Path& positions, bool forceStateChange);
    void Renotify();                                                     // what has waited
    void OnRecvMoveCancelNotify(const vector3_direction_struct& point);  // stops there, and looks there
    void OnRecvTeleport(Vector3 position);
    void ResetMoveAndRotate();  // stops where it is
    void OnSetUpStartPosition();
    void RequestNormalAction(bool isForceIdle);
    void RequestMoveAction();
    bool isArrived() const { return isArrived_; }
    std::optional<float> AngleAfterMovement() const { return angleAfterMovement_; }  // none: as it goes

    // ---- Battles
    using battle_skillaction_struct = Norwend::Network::mission_protocol::battle_skillaction_struct;
    void OnRecvUseSkillNotify(const Norwend::Network::mission_protocol::battle_skill_struct& skill,
                              Ref<NorwendObjectData> target);
    void OnRecvSkillAction(const battle_skillaction_struct& skillAction, Ref<NorwendObjectData> target);
    void OnRecvSkillRetarget(const battle_skillaction_struct& skillAction, Ref<NorwendObjectData> target,
                             std::uint64_t nextHitTime);
    void RequestCancelSkill();
    void OnRecvDamageNotify(const Norwend::Network::mission_protocol::battle_damage_struct& damage);
    void OnRecvConditionDamage(const Norwend::Network::mission_protocol::battle_condition_damage_struct& damage);
    void OnDamage(BattleObjectData& battleData, std::uint32_t hp, Vector3 targetPosition, std::int32_t damage,
                  std::uint32_t damageType, WeakType weakType, bool isDead, Ref<BattleObjectData> attacker);
    void Dead(BattleObjectData& battleData, Vector3 targetPosition);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Move {
        std::uint64_t time = 0;
        MoveStates states{};
        Path positions{};
        bool forceStateChange = false;
    };
    void StartMove(float seconds, std::optional<float> angleAfter, const MoveStates& states, const Path& positions,
                   bool forceStateChange);
    void PrepareFineMove(Vector3 way);
    void Request(Norwend::ObjectState::OBJECT_STATE state);

    // ---- Steps. The first three tell whether there is a way to go.
    bool UpdateCheckArrived();
    bool MoveNext();  // to the next point
    bool ReachPoint(bool isFine);
    void UpdateBasicActionMove();
    void UpdateFineActionMove();
    bool Brake();
    Vector3 Advance(float distance);  // along the path
    bool HasNextPoint() const { return activeTargetMoveIndex_ + 1 < lastMoveData_.size(); }
    void SetMoveTargetPosition(Vector3 position, std::uint32_t state);
    Vector3 Target() const;  // at its own height, where the ground tells that
    bool IsKeptByGround() const;
    bool IsWalkingByCapsule() const;
    bool CheckSameCoordinateTimeInMovement(Vector3 left);
    void Arrive(Vector3 position);
    void Stop();

    // ---- Places
    void ReflectionFlamePosition(Vector3 next);
    void MoveCapsule(Vector3 next);
    Vector3 GetGroundPoint(Vector3 position, bool setGroundInfo) const;
    float GetRayCastWaitTime() const;
    void UpdatePositionC2A();

    Ref<NorwendObjectData> objectData_;
    std::optional<Move> retained_;  // came before there was somebody to move

    Path lastMoveData_;
    MoveStates lastStateData_;  // of the way that ends at the next point
    std::size_t activeTargetMoveIndex_ = 0;
    Vector3 moveTargetPosition_;
    std::optional<float> angleAfterMovement_;
    bool isArrived_ = true, hasCheckedGround_ = false;
    bool isClientMasterMove_ = false;  // this client decides, and reports where the player is
    float moveSpeed_ = 0;

    // Of those who start and brake. Frames are those of 60 a second.
    float moveSpeedCurrent_ = 0, moveSpeedScale_ = 1, moveStopLength_ = 1, movingFrames_ = 0;
    bool isDecelerate_ = false;

    Vector3 leftBefore_;  // to the target, a frame ago
    float secondsWithoutProgress_ = 0;
    float rayCastWaitTime_ = 0.5f, rayCastTime_ = 0;
    Vector3 prevPosition_, reportedPosition_;
    float updateClientMoveTimer_ = 0;
};

// Of what takes notices but is moved by somebody else.
class RemoteObjectNorwendController : public RemoteObjectController {
    void OnFrame() override {}
};
