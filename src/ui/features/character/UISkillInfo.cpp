#include "UISkillInfo.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UISkillInfoCell);
COMPONENT(UISkillInfo);

void UISkillInfo::SetUp(const Norwend::Models::CharacterInventoryInfo&, bool, bool, bool) {
    NOT_BUILT("UISkillInfo::SetUp");
}
