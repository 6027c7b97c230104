#include "ColosseumManager.h"

#include "battle/party/BattleObjectData.h"
#include "engine/NotBuilt.h"
#include "ui/features/colosseum/UIColosseumMenu.h"

namespace Norwend::Zoz {

void ColosseumManager::RequestOpenMenu(std::int32_t type) {
    UIColosseumMenu::RequestOpenMenu(static_cast<UIColosseumMenu::MenuType>(type));
}
void ColosseumManager::RemoveCreatedCharacter(std::uint32_t /*objectId*/) {
    NOT_BUILT("ColosseumManager::RemoveCreatedCharacter");
}

Ref<BattleObjectData> ColosseumManager::GetCreatedObjectDataMatchingObjectID(std::uint32_t /*objectId*/) {
    NOT_BUILT("ColosseumManager::GetCreatedObjectDataMatchingObjectID");
    return nullptr;
}

}  // namespace Norwend::Zoz
