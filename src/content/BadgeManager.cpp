#include "BadgeManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

bool BadgeManager::CanLimitBreak(const Models::CharacterInventoryInfo&) {
    return NOT_BUILT("BadgeManager::CanLimitBreak");
}
bool BadgeManager::HasUpperRankEquipment(const Models::CharacterInventoryInfo&, CharacterStats::EquipmentType) {
    return NOT_BUILT("BadgeManager::HasUpperRankEquipment");
}

}  // namespace Norwend::Zoz
