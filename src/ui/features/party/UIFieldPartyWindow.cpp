#include "UIFieldPartyWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFieldPartyWindow::OnClickTabManagement() {
    NOT_BUILT("UIFieldPartyWindow::OnClickTabManagement");
}

COMPONENT(UIFieldPartyWindow);
