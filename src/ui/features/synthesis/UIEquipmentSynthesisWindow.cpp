#include "UIEquipmentSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEquipmentSynthesisWindow::AddMaterialCell(const NorwendData::INorwendItemData& /*item*/) {
    NOT_BUILT("UIEquipmentSynthesisWindow::AddMaterialCell");
}
void UIEquipmentSynthesisWindow::ClearAll() {
    NOT_BUILT("UIEquipmentSynthesisWindow::ClearAll");
}

COMPONENT(UIEquipmentSynthesisWindow);
