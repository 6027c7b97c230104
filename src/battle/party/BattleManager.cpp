#include "BattleManager.h"

#include "battle/party/BattleObjectData.h"
#include "engine/NotBuilt.h"

void BattleManager::OnClearGameCaches() {
    NOT_BUILT("BattleManager::OnClearGameCaches");
}
Ref<BattleObjectData> BattleManager::GetBattleData(std::uint32_t objectId) const {
    const auto* found = CharacterList.Find(objectId);
    return found ? *found : nullptr;
}
