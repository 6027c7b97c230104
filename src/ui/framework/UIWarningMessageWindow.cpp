#include "UIWarningMessageWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarningMessageWindow::OpenWarningMessageWindow(const std::string&, Type) {
    NOT_BUILT("UIWarningMessageWindow::OpenWarningMessageWindow");
}

COMPONENT(UIWarningMessageWindow);
