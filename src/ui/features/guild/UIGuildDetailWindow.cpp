#include "UIGuildDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIGuildDetailWindow);

void UIGuildDetailWindow::Setup(std::uint32_t) {
    NOT_BUILT("UIGuildDetailWindow::Setup");
}
