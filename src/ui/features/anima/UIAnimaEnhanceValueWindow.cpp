#include "UIAnimaEnhanceValueWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIAnimaEnhanceValueWindow);

void UIAnimaEnhanceValueWindow::Setup(const Shared<Character>&, const Callback<>&, bool) {
    NOT_BUILT("UIAnimaEnhanceValueWindow::Setup");
}
