#include "UIFishingWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFishingWindow::LockOperation() {
    NOT_BUILT("UIFishingWindow::LockOperation");
}
void UIFishingWindow::UnLockOperation() {
    NOT_BUILT("UIFishingWindow::UnLockOperation");
}

COMPONENT(UIFishingWindow);
