#include "UIZuzeRevovaTopWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIZuzeRevovaTopWindow);

void UIZuzeRevovaTopWindow::Setup(const Shared<Character>&) {
    NOT_BUILT("UIZuzeRevovaTopWindow::Setup");
}
