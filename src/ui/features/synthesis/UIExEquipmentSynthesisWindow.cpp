#include "UIExEquipmentSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIExEquipmentSynthesisWindow::Set(const NorwendData::ItemData& /*item*/) {
    NOT_BUILT("UIExEquipmentSynthesisWindow::Set");
}
void UIExEquipmentSynthesisWindow::Clear() {
    NOT_BUILT("UIExEquipmentSynthesisWindow::Clear");
}

COMPONENT(UIExEquipmentSynthesisWindow);
