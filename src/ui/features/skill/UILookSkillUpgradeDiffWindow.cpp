#include "UILookSkillUpgradeDiffWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UILookSkillUpgradeDiffWindow::Setup(Ptr<const NorwendData::PassiveSkillData>, std::uint64_t, int) {
    NOT_BUILT("UILookSkillUpgradeDiffWindow::Setup");
}

COMPONENT(UILookSkillUpgradeDiffWindow);
