/*
 * Links the server's battle notices with the objects of one BattleManager. The private handlers
 * take lists from the server and share them out by object id; the public methods send what the
 * player wants. An invitation is the one exchange with a wait: SendInviteMonster starts it,
 * IsInviting() tells that it lasts, and InviteResult holds how it ended.
 */
#pragma once
#include "models/ServerListener.h"
#include "protocol/Forward.h"

class BattleManager;
class BattleObjectData;

// What those who fight do and suffer, as the server tells: each object acts it out.
class FightNotices : public Norwend::Models::ServerListener {
public:
    // Ties the handlers to the server's messages. The battle is kept by reference and must outlive
    // this object.
    explicit FightNotices(BattleManager& battle);
    using Skill = Norwend::Network::mission_protocol::battle_skill_struct;
    using Damage = Norwend::Network::mission_protocol::battle_damage_struct;
    // What somebody says who lives on. `dying`: with so few percent of his health, or fewer, it is his last.
    static void TalkOfDamage(BattleObjectData& target, const Damage& damage, int dying);

    // ---- What the player asks for
    void SendUseSkillNotify(std::uint32_t objectId, std::uint64_t skillId, std::uint32_t targetId, Vector3 targetPos,
                            bool autoTarget);
    // Static, as it needs nothing of the battle: it sends either the pause or its cancelling.
    static void SendPauseAi(std::uint32_t objectId, bool pause);

    // ---- A beaten monster wants to join: the player answers, then the server does
    void SendInviteMonster(bool joins, const std::vector<std::uint32_t>& discharge);
    // True after the player has said yes, until the answer comes. Saying no doesn't start a wait.
    bool IsInviting() const { return IsAwaitingAnswer(); }
    // Already reads success while the answer is awaited, so it should be read only once
    // IsInviting() is false.
    std::uint32_t InviteResult = 0;  // enum_result_state

private:
    template <class Record>
    using List = std::vector<Record>;
    using Move = Norwend::Network::mission_protocol::battle_move_struct;
    using Stop = Norwend::Network::mission_protocol::battle_move_cancel_struct;

    void OnRecvMoveNotify(const List<Move>& moves);
    void OnRecvSkillMoveNotify(const List<Move>& moves);
    void OnRecvForceMoveNotify(const List<Stop>& positions);
    void OnRecvMoveCancelNotify(const List<Stop>& stops);
    void OnRecvMoveSpeedErrors(const List<Norwend::Network::mission_protocol::battle_move_speed_struct>& moves);

    void OnRecvUseSkillNotify(const List<Skill>& skills);
    // Acts out one use of a skill; OnRecvUseSkillNotify calls it for the records of its list.
    void RecvUseSkillNotify(BattleObjectData& user, const Skill& skill);
    void OnRecvSkillAction(const List<Norwend::Network::mission_protocol::battle_skillaction_struct>& actions);
    void OnRecvSkillRetarget(const List<Norwend::Network::mission_protocol::battle_skill_retarget_struct>& changes);
    void OnRecvCancelSkillNotify(const List<Norwend::Network::mission_protocol::battle_cancel_skill_struct>& skills);
    void OnRecvUpdateSkill(const List<Norwend::Network::mission_protocol::battle_object_skill_struct>& skills);
    void OnRecvCancelPauseAi(std::uint32_t objectId);

    void OnRecvDamageNotify(const List<Damage>& damages);
    void OnRecvConditionDamage(const List<Norwend::Network::mission_protocol::battle_condition_damage_struct>& damages);
    void OnRecvStackFluctuation(
        const List<Norwend::Network::mission_protocol::battle_stack_fluctuation_struct>& fluctuations);
    void OnRecvUpdateCondition(const List<Norwend::Network::mission_protocol::battle_condition_notify_struct>& updates);
    void OnRecvUpdateBarrier(const List<Norwend::Network::mission_protocol::battle_barrier_notify_struct>& updates);
    void OnInviteAnswered(std::uint32_t result);
    void OnRcvDeadObject(const List<std::uint32_t>& objectIds);
    // Deals with death and self-healing, and leaves the rest to TalkOfDamage.
    void Talk(BattleObjectData& target, const Damage& damage) const;

    BattleManager& battle_;
};
