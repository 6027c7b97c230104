#include "UIWarMenuWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarMenuWindow::Setup() {
    NOT_BUILT("UIWarMenuWindow::Setup");
}

COMPONENT(UIWarMenuWindow);
