#include "UIQuestProgressNotificationWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIQuestProgressNotificationWindow::Activate() {
    NOT_BUILT("UIQuestProgressNotificationWindow::Activate");
}

COMPONENT(UIQuestProgressNotificationWindow);
