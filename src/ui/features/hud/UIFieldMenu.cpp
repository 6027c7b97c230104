#include "UIFieldMenu.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/NotBuilt.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "models/hud/FieldNotificationModel.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::FieldNotificationModel;
using Norwend::Zoz::FieldManager;

void UIFieldMenu::OnShown() {
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuOpen.Raise();
    FieldNotificationModel::Get().OnNotificationUpdate.Add(this, &UIFieldMenu::OnNotificationUpdate);
    if (const auto field = FieldManager::GetInstance())
        field->Movement->OnDirectMove.Add(this, &UIFieldMenu::OnDirectMove);
    OnDirectMove(true, {}, {}, 0);
    OnNotificationUpdate(FieldNotificationModel::Get());
}
void UIFieldMenu::OnHidden() {
    FieldNotificationModel::Get().OnNotificationUpdate.Remove(this, &UIFieldMenu::OnNotificationUpdate);
    if (const auto field = FieldManager::GetInstance())
        field->Movement->OnDirectMove.Remove(this, &UIFieldMenu::OnDirectMove);
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuClose.Raise();
}

// ---- What the field tells

void UIFieldMenu::SetQuestObjective(const std::string& text) {
    if (questLabel)
        questLabel->text = text;
}
void UIFieldMenu::ShowSightNotification(const std::string& text) {
    constexpr float kSeconds = 4;
    placeSeconds_ = kSeconds;
    if (placeLabel)
        placeLabel->text = text;
}
// One after the other.
void UIFieldMenu::OnNotificationUpdate(FieldNotificationModel& model) {
    constexpr float kSeconds = 3;
    if (!noticeArea || !noticeLabel || noticeSeconds_ > 0)
        return;
    const auto text = model.Pop();
    noticeArea->SetActive(text.has_value());
    if (!text)
        return;
    noticeLabel->text = *text;
    noticeSeconds_ = kSeconds;
}
void UIFieldMenu::OnFrame() {
    constexpr float kFade = 0.8f;
    placeSeconds_ = std::max(placeSeconds_ - Time::Delta(), 0.0f);
    if (placeLabel)
        placeLabel->SetAlpha(std::min(placeSeconds_ / kFade, 1.0f));
    if (noticeSeconds_ <= 0)
        return;
    noticeSeconds_ -= Time::Delta();
    if (noticeSeconds_ <= 0)
        OnNotificationUpdate(FieldNotificationModel::Get());
}

// The stick lies under the finger that holds it.
void UIFieldMenu::OnDirectMove(bool released, Vector2 origin, Vector2 direction, float power) {
    constexpr float kReach = 70;
    if (!stick || !knob)
        return;
    stick->SetActive(!released);
    if (released)
        return;
    const Vector3 place = Interface::FromScreen(*stick->GetParent(), origin);
    stick->SetLocalPosition(place);
    knob->SetLocalPosition({direction.x * power * kReach, direction.y * power * kReach, 0});
}

void UIFieldMenu::PushMaterialNotification(const NorwendData::StackItem&, std::uint32_t, std::uint32_t) {
    NOT_BUILT("UIFieldMenu::PushMaterialNotification");
}
void UIFieldMenu::CreateFailureMaterialNotification() {
    NOT_BUILT("UIFieldMenu::CreateFailureMaterialNotification");
}
void UIFieldMenu::OnEnigmaCharacterNotAvailable() {
    NOT_BUILT("UIFieldMenu::OnEnigmaCharacterNotAvailable");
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
    TemporirityDisplay(true);
}
void UIFieldMenu::HideFieldUIElements() {
    TemporirityDisplay(false);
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
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
}
void UIFieldMenu::TransitionToFacilityEdit() {
    NOT_BUILT("UIFieldMenu::TransitionToFacilityEdit");
}

COMPONENT(UIFieldMenu);
