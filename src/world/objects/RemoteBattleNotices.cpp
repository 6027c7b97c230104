/*
 * Takes the notices about skills, damage and death, and answers each with one NOT_BUILT call that
 * gets the method's own name as a string. The bodies read no argument and change no member, so the
 * path, speed and state that the movement code keeps aren't touched from here. The strings are
 * written by hand and have to follow when a method is renamed.
 */
#include "engine/NotBuilt.h"
#include "world/objects/RemoteObjectController.h"

// What the server tells an object of a battle.

using namespace Norwend::Network::mission_protocol;

void RemoteObjectController::OnRecvUseSkillNotify(const battle_skill_struct&, Ref<NorwendObjectData>) {
    NOT_BUILT("RemoteObjectController::OnRecvUseSkillNotify");
}
void RemoteObjectController::OnRecvSkillAction(const battle_skillaction_struct&, Ref<NorwendObjectData>) {
    NOT_BUILT("RemoteObjectController::OnRecvSkillAction");
}
void RemoteObjectController::OnRecvSkillRetarget(const battle_skillaction_struct&, Ref<NorwendObjectData>,
                                                 std::uint64_t) {
    NOT_BUILT("RemoteObjectController::OnRecvSkillRetarget");
}
void RemoteObjectController::RequestCancelSkill() {
    NOT_BUILT("RemoteObjectController::RequestCancelSkill");
}
void RemoteObjectController::OnRecvDamageNotify(const battle_damage_struct&) {
    NOT_BUILT("RemoteObjectController::OnRecvDamageNotify");
}
void RemoteObjectController::OnRecvConditionDamage(const battle_condition_damage_struct&) {
    NOT_BUILT("RemoteObjectController::OnRecvConditionDamage");
}
void RemoteObjectController::Dead(BattleObjectData&, Vector3) {
    NOT_BUILT("RemoteObjectController::Dead");
}
