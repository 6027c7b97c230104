#include "UIStaminaRecoveryWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIStaminaRecoveryWindow);

void UIStaminaRecoveryWindow::Setup(const Shared<Character>&) {
    NOT_BUILT("UIStaminaRecoveryWindow::Setup");
}
