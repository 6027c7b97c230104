#include "UIGameMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIGameMenu::SetCurrentMainWindowActive(bool /*active*/) {
    NOT_BUILT("UIGameMenu::SetCurrentMainWindowActive");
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
