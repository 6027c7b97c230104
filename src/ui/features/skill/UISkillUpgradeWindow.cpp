#include "UISkillUpgradeWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UISkillUpgradeWindow);

void UISkillUpgradeWindow::SetUpSkill(Skill, std::uint32_t, const Container&) {
    NOT_BUILT("UISkillUpgradeWindow::SetUpSkill");
}
void UISkillUpgradeWindow::SetUpPassiveSkill(PassiveSkill, std::uint32_t, const Container&) {
    NOT_BUILT("UISkillUpgradeWindow::SetUpPassiveSkill");
}
