/*
 * Hands each call on to NOT_BUILT under the name of the method. The two questions return what
 * comes back from there, and none of the arguments is read.
 */
#include "BadgeManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

bool BadgeManager::CanLimitBreak(const Models::CharacterInventoryInfo&) {
    return NOT_BUILT("BadgeManager::CanLimitBreak");
}
bool BadgeManager::HasUpperRankEquipment(const Models::CharacterInventoryInfo&, CharacterStats::EquipmentType) {
    return NOT_BUILT("BadgeManager::HasUpperRankEquipment");
}
void BadgeManager::OnResponseInventoryFromInitializeData() {
    NOT_BUILT("BadgeManager::OnResponseInventoryFromInitializeData");
}
void BadgeManager::CheckNorwendPart(std::uint32_t) {
    NOT_BUILT("BadgeManager::CheckNorwendPart");
}
void BadgeManager::CheckNorwendFacility(std::uint32_t) {
    NOT_BUILT("BadgeManager::CheckNorwendFacility");
}

}  // namespace Norwend::Zoz
