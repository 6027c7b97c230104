#include "UIEquipmentLimitBreakWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEquipmentLimitBreakWindow);

void UIEquipmentLimitBreakWindow::Setup(const Shared<Character>&, EquipmentTabType, bool) {
    NOT_BUILT("UIEquipmentLimitBreakWindow::Setup");
}
