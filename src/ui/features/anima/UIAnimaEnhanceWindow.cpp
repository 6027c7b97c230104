#include "UIAnimaEnhanceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAnimaEnhanceWindow::Setup(const Shared<Norwend::Models::CharacterInventoryInfo>&) {
    NOT_BUILT("UIAnimaEnhanceWindow::Setup");
}

COMPONENT(UIAnimaEnhanceWindow);
