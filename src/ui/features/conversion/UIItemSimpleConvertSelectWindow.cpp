#include "UIItemSimpleConvertSelectWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIItemSimpleConvertSelectWindow::Setup() {
    NOT_BUILT("UIItemSimpleConvertSelectWindow::Setup");
}

COMPONENT(UIItemSimpleConvertSelectWindow);
