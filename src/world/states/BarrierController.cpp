#include "BarrierController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(BarrierController);

using namespace Norwend::Network::mission_protocol;

void BarrierController::OnRecvUpdateBarrier(const battle_barrier_notify_struct&) {
    NOT_BUILT("BarrierController::OnRecvUpdateBarrier");
}
void BarrierController::InvokeBarrier(const battle_barrier_struct&) {
    NOT_BUILT("BarrierController::InvokeBarrier");
}
void BarrierController::RemoveBarrierByAttribute(std::uint32_t) {
    NOT_BUILT("BarrierController::RemoveBarrierByAttribute");
}
void BarrierController::ClearBarrier() {
    NOT_BUILT("BarrierController::ClearBarrier");
}
