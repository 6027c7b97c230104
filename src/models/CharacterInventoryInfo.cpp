#include "CharacterInventoryInfo.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

Shared<const CharacterParameterInfo> CharacterInventoryInfo::AnimaEnhanceInvokedParameterInfo() const {
    return NOT_BUILT("CharacterInventoryInfo::AnimaEnhanceInvokedParameterInfo");
}
Zoz::Rows<NorwendData::PassiveSkillData> CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance() const {
    return NOT_BUILT("CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance");
}

}  // namespace Norwend::Models
