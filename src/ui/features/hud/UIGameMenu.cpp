#include "UIGameMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIGameMenu::ShowPart(int part, bool on) {
    using Part = GameMenuPart;
    switch (static_cast<Part>(part)) {
        case Part::CloseState:
            SetShowState(on);
            break;
        case Part::CloseCurrencyMenuDisplayStatus:
            SetCurrencyMenuDisplayStatus(on);
            break;
        case Part::DisableCloseButton:
            SetCloseButtonActive(on);
            break;
        default:
            SetCurrentMainWindowActive(on);
            TemporirityDisplay(on);
    }
}

void UIGameMenu::SetCurrentMainWindowActive(bool active) {
    hiddenMainWindow_.End();
    if (!active && MainWindow)
        hiddenMainWindow_.Want({*MainWindow});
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
