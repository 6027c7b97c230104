#include "UIEquipSmithingFromMaterialSelectCharacterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEquipSmithingFromMaterialSelectCharacterWindow::Setup(const NorwendData::StackItem&) {
    NOT_BUILT("UIEquipSmithingFromMaterialSelectCharacterWindow::Setup");
}

COMPONENT(UIEquipSmithingFromMaterialSelectCharacterWindow);
