/*
 * The four getters return whatever NOT_BUILT converts to: a number, a shared pointer, a list or
 * rows. None of them reads the character's fields, so the result doesn't depend on Serial, Level
 * or Data.
 */
#include "CharacterInventoryInfo.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

std::uint32_t CharacterInventoryInfo::MaxStamina() const {
    return NOT_BUILT("CharacterInventoryInfo::MaxStamina");
}
Shared<const CharacterParameterInfo> CharacterInventoryInfo::AnimaEnhanceInvokedParameterInfo() const {
    return NOT_BUILT("CharacterInventoryInfo::AnimaEnhanceInvokedParameterInfo");
}
std::vector<Shared<EquipmentInventoryInfo>> CharacterInventoryInfo::EquipmentInventoryInfos() const {
    return NOT_BUILT("CharacterInventoryInfo::EquipmentInventoryInfos");
}
Zoz::Rows<NorwendData::PassiveSkillData> CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance() const {
    return NOT_BUILT("CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance");
}

}  // namespace Norwend::Models
