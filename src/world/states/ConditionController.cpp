#include "ConditionController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "protocol/battle_condition_struct.h"

COMPONENT(ConditionController);

using namespace Norwend::Network::mission_protocol;

void ConditionController::OnRecvUpdateCondition(const battle_condition_notify_struct&) {
    NOT_BUILT("ConditionController::OnRecvUpdateCondition");
}
void ConditionController::InvokeCondition(const std::vector<battle_baseinformation_condition_struct>&) {
    NOT_BUILT("ConditionController::InvokeCondition");
}
void ConditionController::InvokeCondition(const std::vector<battle_condition_struct>&) {
    NOT_BUILT("ConditionController::InvokeCondition");
}
void ConditionController::RevokeCondition(const std::vector<std::uint32_t>&) {
    NOT_BUILT("ConditionController::RevokeCondition");
}
void ConditionController::StackFluctuation(std::uint32_t, int) {
    NOT_BUILT("ConditionController::StackFluctuation");
}
void ConditionController::ClearCondition() {
    NOT_BUILT("ConditionController::ClearCondition");
}
bool ConditionController::IsCondition(std::uint32_t) const {
    return false;
}
int ConditionController::GetBadStatusPoints() const {
    return NOT_BUILT("ConditionController::GetBadStatusPoints");
}
