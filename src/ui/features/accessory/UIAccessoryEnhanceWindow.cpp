#include "UIAccessoryEnhanceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAccessoryEnhanceWindow::Create(const Accessory& /*accessory*/, const Callback<WindowBase&>& /*onOpen*/) {
    NOT_BUILT("UIAccessoryEnhanceWindow::Create");
}

COMPONENT(UIAccessoryEnhanceWindow);
