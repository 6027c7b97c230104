#include "UIFishingActionWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFishingActionWindow::Reset() {
    NOT_BUILT("UIFishingActionWindow::Reset");
}

COMPONENT(UIFishingActionWindow);
