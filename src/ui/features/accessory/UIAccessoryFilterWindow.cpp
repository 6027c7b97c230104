#include "UIAccessoryFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAccessoryFilterWindow::Create(const Callback<>& /*onSettingCompleted*/) {
    NOT_BUILT("UIAccessoryFilterWindow::Create");
}

COMPONENT(UIAccessoryFilterWindow);
