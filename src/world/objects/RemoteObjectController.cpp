#include "RemoteObjectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "protocol/vector3_direction_struct.h"

COMPONENT(RemoteObjectController);
COMPONENT(RemoteObjectNorwendController);

void RemoteObjectController::OnRecvMoveNotify(std::uint64_t, const MoveStates&, const Path&, bool, bool) {
    NOT_BUILT("RemoteObjectController::OnRecvMoveNotify");
}
void RemoteObjectController::OnColosseumReplayMove(float, const MoveStates&, const Path&, bool) {
    NOT_BUILT("RemoteObjectController::OnColosseumReplayMove");
}
void RemoteObjectController::StackMoveData(std::uint64_t, const MoveStates&, const Path&, bool) {
    NOT_BUILT("RemoteObjectController::StackMoveData");
}
void RemoteObjectController::StackReplayMoveData(float, const MoveStates&, const Path&, bool) {
    NOT_BUILT("RemoteObjectController::StackReplayMoveData");
}
void RemoteObjectController::Renotify() {
    NOT_BUILT("RemoteObjectController::Renotify");
}
void RemoteObjectController::OnRecvMoveCancelNotify(const vector3_direction_struct&) {
    NOT_BUILT("RemoteObjectController::OnRecvMoveCancelNotify");
}
void RemoteObjectController::OnRecvTeleport(Vector3) {
    NOT_BUILT("RemoteObjectController::OnRecvTeleport");
}
void RemoteObjectController::ResetMoveAndRotate() {
    NOT_BUILT("RemoteObjectController::ResetMoveAndRotate");
}
void RemoteObjectController::OnSetUpStartPosition() {
    NOT_BUILT("RemoteObjectController::OnSetUpStartPosition");
}
void RemoteObjectController::RequestNormalAction(bool) {
    NOT_BUILT("RemoteObjectController::RequestNormalAction");
}
void RemoteObjectController::RequestMoveAction() {
    NOT_BUILT("RemoteObjectController::RequestMoveAction");
}
bool RemoteObjectController::isArrived() const {
    return true;
}
