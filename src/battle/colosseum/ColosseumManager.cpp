#include "ColosseumManager.h"

#include "battle/party/BattleObjectData.h"
#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void ColosseumManager::RequestOpenMenu(std::int32_t /*type*/) {
    NOT_BUILT("ColosseumManager::RequestOpenMenu");
}
void ColosseumManager::RemoveCreatedCharacter(std::uint32_t /*objectId*/) {
    NOT_BUILT("ColosseumManager::RemoveCreatedCharacter");
}

Ref<BattleObjectData> ColosseumManager::GetCreatedObjectDataMatchingObjectID(std::uint32_t /*objectId*/) {
    NOT_BUILT("ColosseumManager::GetCreatedObjectDataMatchingObjectID");
    return nullptr;
}

}  // namespace Norwend::Zoz
