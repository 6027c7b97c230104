#include "UIPackItemDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIPackItemDetailWindow::SetUp(std::uint64_t) {
    NOT_BUILT("UIPackItemDetailWindow::SetUp");
}

COMPONENT(UIPackItemDetailWindow);
