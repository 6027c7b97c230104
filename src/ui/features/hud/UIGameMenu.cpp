#include "UIGameMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

void UIGameMenu::SetCurrentMainWindowActive(bool active) {
    if (const auto hidden = std::exchange(hiddenMainWindow_, {}))
        WindowManager::SetTemporarilyHideWindow(this, *hidden, false);
    if (active || !MainWindow)
        return;
    hiddenMainWindow_ = MainWindow;
    WindowManager::SetTemporarilyHideWindow(this, *MainWindow, true);
}
void UIGameMenu::SetShowState(bool /*show*/) {
    NOT_BUILT("UIGameMenu::SetShowState");
}
void UIGameMenu::SetCurrencyMenuDisplayStatus(bool /*show*/) {
    NOT_BUILT("UIGameMenu::SetCurrencyMenuDisplayStatus");
}
void UIGameMenu::SetCloseButtonActive(bool /*active*/) {
    NOT_BUILT("UIGameMenu::SetCloseButtonActive");
}

COMPONENT(UIGameMenu);
