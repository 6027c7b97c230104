#include "UIConditionResistWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIConditionResistWindow);

void UIConditionResistWindow::SetUp(Ptr<const NorwendData::MobData>, bool, std::uint32_t) {
    NOT_BUILT("UIConditionResistWindow::SetUp");
}
