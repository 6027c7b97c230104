#include "UIAccessoryCompositionWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAccessoryCompositionWindow::Create(const Accessory& /*accessory*/, const Callback<WindowBase&>& /*onOpen*/) {
    NOT_BUILT("UIAccessoryCompositionWindow::Create");
}

COMPONENT(UIAccessoryCompositionWindow);
