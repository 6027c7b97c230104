/*
 * Looks a battle object up by its id and gives null for an unknown one.
 */
#include "BattleManager.h"

#include "battle/BattleObjectData.h"

Ref<BattleObjectData> BattleManager::GetBattleData(std::uint32_t objectId) const {
    const auto* found = CharacterList.Find(objectId);
    return found ? *found : nullptr;
}
