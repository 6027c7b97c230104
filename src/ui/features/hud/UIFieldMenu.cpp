#include "UIFieldMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

void UIFieldMenu::OnShown() {
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuOpen.Raise();
}
void UIFieldMenu::OnHidden() {
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuClose.Raise();
}

void UIFieldMenu::ShowPart(int part, bool on) {
    using Part = FieldMenuPart;
    switch (static_cast<Part>(part)) {
        case Part::OpenFieldMenuBar:
        case Part::ForceCloseFieldMenuBar:
            if (WindowManager::IsWanted(Part::OpenFieldMenuBar) &&
                !WindowManager::IsWanted(Part::ForceCloseFieldMenuBar))
                OpenFieldMenuBar();
            else
                CloseFieldMenuBar();
            break;
        case Part::SwitchHomeButton:
            SwitchHomeButton(!on);
            break;
        case Part::HideFieldUIElements:
            on ? ShowFieldUIElements() : HideFieldUIElements();
            break;
        default:
            TemporirityDisplay(on);
            RepositionChatTable();
    }
}

void UIFieldMenu::InitializeGameMenu() {
    NOT_BUILT("UIFieldMenu::InitializeGameMenu");
}
void UIFieldMenu::OpenFieldMenuBar() {
    NOT_BUILT("UIFieldMenu::OpenFieldMenuBar");
}
void UIFieldMenu::CloseFieldMenuBar() {
    NOT_BUILT("UIFieldMenu::CloseFieldMenuBar");
}
void UIFieldMenu::RepositionChatTable() {
    NOT_BUILT("UIFieldMenu::RepositionChatTable");
}
void UIFieldMenu::ShowFieldUIElements() {
    NOT_BUILT("UIFieldMenu::ShowFieldUIElements");
}
void UIFieldMenu::HideFieldUIElements() {
    NOT_BUILT("UIFieldMenu::HideFieldUIElements");
}
void UIFieldMenu::SwitchHomeButton(bool /*isHomeButton*/) {
    NOT_BUILT("UIFieldMenu::SwitchHomeButton");
}
void UIFieldMenu::UpdateSubScriptionBadge() {
    NOT_BUILT("UIFieldMenu::UpdateSubScriptionBadge");
}
void UIFieldMenu::CreateFailureAutoSellNotification() {
    NOT_BUILT("UIFieldMenu::CreateFailureAutoSellNotification");
}
void UIFieldMenu::CloseDuelHeldNotification() {
    NOT_BUILT("UIFieldMenu::CloseDuelHeldNotification");
}
void UIFieldMenu::CreateReserveDuelHeldFeed(std::uint32_t /*seconds*/) {
    NOT_BUILT("UIFieldMenu::CreateReserveDuelHeldFeed");
}
void UIFieldMenu::CreateReserveDuelHeldNotification(std::uint32_t /*seconds*/) {
    NOT_BUILT("UIFieldMenu::CreateReserveDuelHeldNotification");
}
bool UIFieldMenu::IsMenuOpened() const {
    return NOT_BUILT("UIFieldMenu::IsMenuOpened");
}
void UIFieldMenu::OnClickGameMenu() {
    NOT_BUILT("UIFieldMenu::OnClickGameMenu");
}
void UIFieldMenu::TransitionToFacilityEdit() {
    NOT_BUILT("UIFieldMenu::TransitionToFacilityEdit");
}

COMPONENT(UIFieldMenu);
