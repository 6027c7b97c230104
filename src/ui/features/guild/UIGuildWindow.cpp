#include "UIGuildWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIGuildWindow::HideGuildCurrency(bool /*hide*/) {
    NOT_BUILT("UIGuildWindow::HideGuildCurrency");
}

COMPONENT(UIGuildWindow);
