#include "FieldManager.h"

#include "core/NetworkManager.h"
#include "engine/NotBuilt.h"
#include "protocol/SenderClient.h"
#include "world/objects/SelfPlayerFieldData.h"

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
    if (manager->Self && manager->Self->BaseInfo.objectid == objectId)
        return manager->Self.Get();
    const auto* found = manager->CharacterList.Find(objectId);
    return found ? *found : nullptr;
}

void FieldManager::OnClearGameCaches() {
    NOT_BUILT("FieldManager::OnClearGameCaches");
}
void FieldManager::AbortAutopilot() {
    if (GetInstance())
        NOT_BUILT("FieldManager::AbortAutopilot");
}
void FieldManager::SendObjectMoveRequest(FieldObjectData&, const std::vector<Vector3>&, float) {
    NOT_BUILT("FieldManager::SendObjectMoveRequest");
}

}  // namespace Norwend::Zoz
