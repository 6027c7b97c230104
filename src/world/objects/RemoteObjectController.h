#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"
#include "protocol/vector3_struct.h"

class BattleObjectData;
class NorwendObjectData;

// Walks an object along a path, so that it arrives when the server has said, and lets it do and suffer what the server
// tells of battles. What comes before the object is ready waits for it.
class RemoteObjectController : public NorwendBehaviour {
public:
    using vector3_struct = Norwend::Network::mission_protocol::vector3_struct;
    using vector3_direction_struct = Norwend::Network::mission_protocol::vector3_direction_struct;
    using Path = std::vector<vector3_struct>;          // the first point is where it begins
    using MoveStates = std::vector<std::uint32_t>;     // enum_battle_move_state of each way between two; none: it walks

    // ---- Ways
    Event<> onMoveArrived;
    bool IsUseCollision = true;       // the player's own character walks with its capsule
    bool IsForceMoveRequest = false;  // whatever it is doing

    // `time`: of the server, at the end of the path.
    void OnRecvMoveNotify(std::uint64_t time, const MoveStates& states, const Path& positions, bool forceStateChange,
                          bool isClientMasterMove);
    void OnColosseumReplayMove(float moveTime, const MoveStates& states, const Path& positions, bool forceStateChange);
    void StackMoveData(std::uint64_t time, const MoveStates& states, const Path& positions, bool forceStateChange);
    void StackReplayMoveData(float moveTime, const MoveStates& states, const Path& positions, bool forceStateChange);
    void Renotify();                                              // what has waited
    void OnRecvMoveCancelNotify(const vector3_direction_struct& point);  // stops there, and looks there
    void OnRecvTeleport(Vector3 position);
    void ResetMoveAndRotate();  // stops where it is
    void OnSetUpStartPosition();
    void RequestNormalAction(bool isForceIdle);
    void RequestMoveAction();
    bool isArrived() const;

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
    void Dead(BattleObjectData& battleData, Vector3 targetPosition);
};

// Of what takes notices but is moved by somebody else.
class RemoteObjectNorwendController : public RemoteObjectController {};
