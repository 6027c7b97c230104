#include "UIEquipSmithingCraftWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEquipSmithingCraftWindow::Setup(const Norwend::Models::EquipSmithingCharacterPositionInfo&) {
    NOT_BUILT("UIEquipSmithingCraftWindow::Setup");
}

COMPONENT(UIEquipSmithingCraftWindow);
