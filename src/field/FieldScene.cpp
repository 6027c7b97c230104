/*
 * Sends the scene's queries and its two server responses to NOT_BUILT, each under its own name.
 * The message structures come by reference, and nothing of them is stored here.
 */
#include "FieldScene.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

FieldScene::InternalStateType FieldScene::InternalState() const {
    return NOT_BUILT("FieldScene::InternalState");
}

std::string FieldScene::GetCurrentBlockName() const {
    return NOT_BUILT("FieldScene::GetCurrentBlockName");
}
void FieldScene::OnRecvBattleInitialize(const Network::mission_protocol::battle_initialize_base_struct&,
                                        const Network::mission_protocol::battle_self_playerinformation_struct&,
                                        const Network::mission_protocol::battle_join_info_struct&) {
    NOT_BUILT("FieldScene::OnRecvBattleInitialize");
}
void FieldScene::ResponseLeaveAreaLimitedTime() {
    NOT_BUILT("FieldScene::ResponseLeaveAreaLimitedTime");
}

}  // namespace Norwend::Zoz

// Stands outside the namespace, so the class needs its full name here.
COMPONENT(Norwend::Zoz::FieldScene);
