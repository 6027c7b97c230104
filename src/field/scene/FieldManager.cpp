#include "FieldManager.h"

#include "core/NetworkManager.h"
#include "engine/NotBuilt.h"
#include "protocol/SenderClient.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

void FieldManager::ForceSelfMoveStop(bool) {
    if (GetInstance())
        NOT_BUILT("FieldManager::ForceSelfMoveStop");
}

void FieldManager::VisitBattle(std::uint32_t mode) {
    if (NetworkManager::ExistSender())
        NetworkManager::GetInstance()->GetSender()->C2A_response_battle_visit(mode);
}

Ref<FieldObjectData> FieldManager::GetFieldData(std::uint32_t objectId) {
    const auto manager = GetInstance();
    if (!manager || !objectId)
        return nullptr;
    if (manager->Self && manager->Self->BaseInfo().objectid == objectId)
        return manager->Self.Get();
    return manager->FindCharacter(objectId);
}
bool FieldManager::IsSelfObjectID(std::uint32_t objectId) {
    return GetInstance() && GetInstance()->SelfObjectID == objectId;
}

void FieldManager::SwitchBattleMotion(FieldObjectData& object, bool start) {
    using ObjectState::OBJECT_STATE;
    if (object.IsInPool() || !object.StateCtrl)
        return;
    if (start)
        object.StateCtrl->RequestState(OBJECT_STATE::REPEAT_SWING);
    else
        object.StateCtrl->ForceChangeState(OBJECT_STATE::IDLE);
}

// ---- Models

SceneObject* FieldManager::GetPoolObject(std::uint64_t id) {
    if (ObjectPoolControl.IsPoolCreated(id))
        return ObjectPoolControl.Spawn(id);
    ObjectPoolControl.CreatePool(id);
    return nullptr;
}
bool FieldManager::StackPoolObject(std::uint64_t id, SceneObject& model) {
    return ObjectPoolControl.TryRecycle(id, model);
}
void FieldManager::OnClearGameCaches() {
    ObjectPoolControl.ClearPool();
    ObjectCache.ClearCache();
}

// ---- Not built yet

void FieldManager::AbortAutopilot() {
    if (GetInstance())
        NOT_BUILT("FieldManager::AbortAutopilot");
}
void FieldManager::SendObjectMoveRequest(FieldObjectData&, const std::vector<Vector3>&, float) {
    NOT_BUILT("FieldManager::SendObjectMoveRequest");
}

}  // namespace Norwend::Zoz
