#include "UIFieldMenu.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/NotBuilt.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "field/scene/FieldManager.h"
#include "models/hud/BadgeManager.h"
#include "models/hud/DailyBuffModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/FieldMode.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/FieldMenuBar.h"
#include "ui/features/hud/UIFieldSubscriptionBuff.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::FieldMode;
using Norwend::Models::FieldNotificationModel;
using Norwend::Models::MenuSettingsModel;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::FieldManager;

COMPONENT(UIFieldMenu);

void UIFieldMenu::OnShown() {
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuOpen.Raise();
    FieldNotificationModel::Get().OnNotificationUpdate.Add(this, &UIFieldMenu::OnNotificationUpdate);
    MenuSettingsModel::Get().OnUpdateMenu.Add(this, &UIFieldMenu::OnUpdateMenu);
    if (const auto badges = BadgeManager::GetInstance())
        badges->OnUpdateUnReceipt.Add(this, &UIFieldMenu::UpdateMenuBadge);
    OnNotificationUpdate(FieldNotificationModel::Get());
    ShowMode();
    UpdateMenuBadge();
}
void UIFieldMenu::OnHidden() {
    FieldNotificationModel::Get().OnNotificationUpdate.Remove(this, &UIFieldMenu::OnNotificationUpdate);
    MenuSettingsModel::Get().OnUpdateMenu.Remove(this, &UIFieldMenu::OnUpdateMenu);
    if (const auto badges = BadgeManager::GetInstance())
        badges->OnUpdateUnReceipt.Remove(this, &UIFieldMenu::UpdateMenuBadge);
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuClose.Raise();
}

// ---- Its parts

void UIFieldMenu::ShowMode() {
    const FieldMode mode = Norwend::Models::CurrentFieldMode();
    questRootObject->SetActive(mode == FieldMode::Normal);
    fieldpatyRootObject->SetActive(mode != FieldMode::War);
}
void UIFieldMenu::UpdateMenuBadge() {
    gameMenuNotificationControler->SetVisible(BadgeManager::CheckGameMenu());
}

// ---- What the field tells

void UIFieldMenu::SetQuestObjective(const std::string& text) {
    questLabel->text = text;
}
void UIFieldMenu::ShowSightNotification(const std::string& text) {
    constexpr float kSeconds = 4;
    placeSeconds_ = kSeconds;
    placeLabel->text = text;
}
// One after the other.
void UIFieldMenu::OnNotificationUpdate(FieldNotificationModel& model) {
    constexpr float kSeconds = 3;
    if (noticeSeconds_ > 0)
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
    placeLabel->SetAlpha(std::min(placeSeconds_ / kFade, 1.0f));
    if (noticeSeconds_ <= 0)
        return;
    noticeSeconds_ -= Time::Delta();
    if (noticeSeconds_ <= 0)
        OnNotificationUpdate(FieldNotificationModel::Get());
}

void UIFieldMenu::PushMaterialNotification(const NorwendData::StackItem&, std::uint32_t, std::uint32_t) {
    NOT_BUILT("UIFieldMenu::PushMaterialNotification");
}
void UIFieldMenu::CreateFailureMaterialNotification() {
    NOT_BUILT("UIFieldMenu::CreateFailureMaterialNotification");
}
// Whoever could evolve somebody now learns how.
void UIFieldMenu::CheckTutorialEvolutionLevel() {
    constexpr std::uint32_t evolutionLevel = 30;
    constexpr auto kTutorial = Norwend::Models::UserFlagKey::IndexTutorialEvolutionLevel;
    const auto& owned = Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
    if (!Norwend::Zoz::TutorialManager::IsTutorialEnd(kTutorial) &&
        owned.First([](const auto& character) { return character->Level >= evolutionLevel; }))
        Norwend::Zoz::TutorialManager::StartMenuTutorial(kTutorial);
}
void UIFieldMenu::OnEnigmaCharacterNotAvailable() {
    NOT_BUILT("UIFieldMenu::OnEnigmaCharacterNotAvailable");
}

void UIFieldMenu::ShowPart(int part, bool on) {
    using Part = FieldMenuPart;
    switch (static_cast<Part>(part)) {
        case Part::OpenFieldMenuBar:
            break;  // it stands there for as long as the game menu does
        case Part::ForceCloseFieldMenuBar:
            if (const auto menu = WindowManager::GetWindow<UIGameMenu>(WindowIndex::GameMenu))
                menu->gameMenuBar->GetObject().SetActive(on);
            break;
        case Part::SwitchHomeButton:
            SwitchHomeButton(!on);
            break;
        case Part::HideFieldUIElements:
            on ? ShowFieldUIElements() : HideFieldUIElements();
            break;
        default:
            TemporirityDisplay(on);
    }
}

void UIFieldMenu::ShowFieldUIElements() {
    MenuItemRoot->PlayForward();
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuOpen.Raise();
}
void UIFieldMenu::HideFieldUIElements() {
    MenuItemRoot->PlayReverse();
    WindowManager::Close(WindowIndex::EmotionWindow);
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuClose.Raise();
}
void UIFieldMenu::SwitchHomeButton(bool isHomeButton) {
    isChangedHomeButton_ = isHomeButton;
    const bool isHome = isHomeButton && Norwend::Models::CurrentFieldMode() == FieldMode::Normal;
    homeMark->SetActive(isHome);
    menuMark->SetActive(!isHome);
}
void UIFieldMenu::UpdateSubScriptionBadge() {
    subscriptionBuff->UpdateBadge();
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

// ---- Into the game menu

static void OpenMainWindow() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
}
void UIFieldMenu::OnClickGameMenu() {
    if (isChangedHomeButton_) {
        WindowManager::ShowFieldMenu({});
    } else {
        WindowManager::CloseHistoryIncludeWindows();
        OpenMainWindow();
    }
    FieldManager::ForceSelfMoveStop(true);
    Norwend::Models::DailyBuffModel::Get().RequestHasntGottenDailypresentCharacters();
}
void UIFieldMenu::OnClickRaid() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) {
        WindowManager::CloseLastOpenWindow(menu.MainWindow);
        menu.OnClickRaid();
    });
}
void UIFieldMenu::TransitionToFacilityEdit() {
    Start(GoToFacilityEdit());
}
Routine UIFieldMenu::GoToFacilityEdit() {
    WindowManager::CloseOpenWindows();
    co_await NextFrame();
    OpenMainWindow();
}
