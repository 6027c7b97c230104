#include "UIItemAutoConvertCompleteWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIItemAutoConvertCompleteWindow::Setup(
    const std::vector<Norwend::Network::mission_protocol::item_auto_convert_struct>&) {
    NOT_BUILT("UIItemAutoConvertCompleteWindow::Setup");
}

COMPONENT(UIItemAutoConvertCompleteWindow);
