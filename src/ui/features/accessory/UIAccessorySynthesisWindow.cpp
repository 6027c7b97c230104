#include "UIAccessorySynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAccessorySynthesisWindow::Setup(const Accessory& /*accessory*/) {
    NOT_BUILT("UIAccessorySynthesisWindow::Setup");
}

COMPONENT(UIAccessorySynthesisWindow);
