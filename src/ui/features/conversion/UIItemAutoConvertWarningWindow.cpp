#include "UIItemAutoConvertWarningWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIItemAutoConvertWarningWindow::Setup(
    const std::vector<Norwend::Network::mission_protocol::item_auto_convert_struct>&) {
    NOT_BUILT("UIItemAutoConvertWarningWindow::Setup");
}

COMPONENT(UIItemAutoConvertWarningWindow);
