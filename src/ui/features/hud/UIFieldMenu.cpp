#include "UIFieldMenu.h"

#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "field/scene/FieldDramas.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/event/EventAchievementModel.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/hud/BadgeManager.h"
#include "models/hud/DailyBuffModel.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "models/map/FieldMode.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/guide/UIBeginnerMissionNotification.h"
#include "ui/features/hud/FieldMenuBar.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/hud/FieldTexts.h"
#include "ui/features/hud/UIFieldDuelHeldNotification.h"
#include "ui/features/hud/UIFieldSubscriptionBuff.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

using Norwend::Models::BeginnerMissionProgressModel;
using Norwend::Models::EnigmaModel;
using Norwend::Models::EventAchievementModel;
using Norwend::Models::FieldMode;
using Norwend::Models::MenuSettingsModel;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::CharacterLibraryManager;
using Norwend::Zoz::Config;
using Norwend::Zoz::FieldManager;

COMPONENT(UIFieldMenu);

void UIFieldMenu::OnShown() {
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuOpen.Raise();
    FollowNews();
    ShowMode();
    UpdateGameMenuButton();
    UpdateMenuBadge();
    UpdateFoldedBadge();
    BadgeManager::RequestGuildLog();
    BadgeManager::RequestGuildRequestData();
    OnUpdateEnigmaForceExitRemainingTime(EnigmaModel::Get().ForceExitTime);
    ChangeUiFieldScale(Config::GetGameConfig().IsSmallFieldMenu.value());
    ChangeMiniMapScale(Config::GetGameConfig().IsSmallMiniMap.value());
    if (const auto library = CharacterLibraryManager::GetInstance()) {
        library->EnableObservingItemInventory();
        library->UpdateCharacterLibrary();
    }
}
void UIFieldMenu::OnHidden() {
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->DisableObservingItemInventory();
    if (const auto windows = WindowManager::GetInstance())
        windows->OnFieldMenuClose.Raise();
}

void UIFieldMenu::FollowNews() {
    Follow(MenuSettingsModel::Get().OnUpdateMenu, &UIFieldMenu::OnUpdateMenu);
    Follow(Norwend::Models::UserFlagModel::Get().OnUpdateFlags, &UIFieldMenu::OnUpdateFlags);
    Follow(EnigmaModel::Get().OnUpdateEnigmaForceExitTime, &UIFieldMenu::OnUpdateEnigmaForceExitRemainingTime);
    Follow(Config::GetGameConfig().IsSmallFieldMenu.OnChange, &UIFieldMenu::ChangeUiFieldScale);
    Follow(Config::GetGameConfig().IsSmallMiniMap.OnChange, &UIFieldMenu::ChangeMiniMapScale);
    Follow(BeginnerMissionProgressModel::Get().OnAchievedBeginnerMission, &UIFieldMenu::OnAchievedBeginnerMission);
    if (const auto field = FieldManager::GetInstance())
        Follow(field->Dramas->OnDramaFinished, &UIFieldMenu::OnDramaFinished);
    if (const auto badges = BadgeManager::GetInstance())
        for (auto* news : badges->NewsOfMenu())
            Follow(*news, &UIFieldMenu::UpdateMenuBadge);
    Follow(EventAchievementModel::Get().OnUpdatedReceivableReward, &UIFieldMenu::UpdateFoldedBadge);
}
// New players have yet to learn of it. As the way home it belongs to the game menu: no finger reaches it behind a
// window that has taken the menu's place.
void UIFieldMenu::UpdateGameMenuButton() {
    using Norwend::Models::UserFlagKey;
    const bool isUnknown = Norwend::Models::UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)
                               ->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton);
    const auto menu = WindowManager::GetWindow(WindowIndex::GameMenu);
    const bool isCovered = isChangedHomeButton_ && (!menu || !menu->IsOpen() || menu->IsTemporarilyHidden());
    gameMenuButton->SetActive(!isUnknown && !isCovered);
}
void UIFieldMenu::OnAchievedBeginnerMission() {
    beginnerMissionNotification->Setup();
}
// Stories may open entries of the collection.
void UIFieldMenu::OnDramaFinished() {
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->UpdateCharacterLibrary();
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

// The rest of the screen stays where it is: each part keeps to its corner. On a phone nobody could read much less.
static void Shrink(SceneObject& part, bool isSmall) {
    const float small = Display::IsUpright() ? 0.9f : 0.7f;
    part.SetLocalScale(isSmall ? Vector3(small, small, 1) : Vector3::One());
    Box::ContentChanged(part);
}
void UIFieldMenu::ChangeUiFieldScale(bool isSmall) {
    for (auto& part : scalingTransies)
        Shrink(part, isSmall);
}
void UIFieldMenu::ChangeMiniMapScale(bool isSmall) {
    Shrink(*miniMapScalingTrans, isSmall);
}
// A cleared Enigma closes after a while.
void UIFieldMenu::OnUpdateEnigmaForceExitRemainingTime(std::uint64_t forceExitTime) {
    const bool isClosing = forceExitTime && EnigmaModel::Get().IsNowEnigmaMode();
    enigmaForceExitRemainingTimeRoot->SetActive(isClosing);
    if (isClosing)
        enigmaForceExitRemainingTime->Set(forceExitTime);
}

// ---- What the field tells

void UIFieldMenu::SetQuestObjective(const std::string& text) {
    questObjective->SetObjective(text);
}
void UIFieldMenu::ShowSightNotification(const std::string& text) {
    fieldSightNotification->StartFieldSightNotification(text);
}
void UIFieldMenu::ShowClearedQuest(const NorwendData::QuestData& quest) {
    questClearNotification->Add(quest);
}

void UIFieldMenu::PushMaterialNotification(const NorwendData::StackItem& item, std::uint32_t base,
                                           std::uint32_t bonus) {
    const std::uint32_t times = base ? (base + bonus) / base : 0;
    materialNotification->SetMaterialLabel(
        item.name.Str(), base + bonus, item,
        bonus ? FormatText(Norwend::Zoz::TextOf("DIC_FIELD_BUFF_MATRIAL_GET_UP"), times) : "");
    const auto effects = EffectRootController::FindEffectRoot();
    const auto place = [this](const Ref<EffectController>& effect) {
        if (effect)
            effect->GetObject().SetPosition(materialNotification->GetObject().Position());
    };
    if (effects)
        effects->CreateOneShotUIEffect(Norwend::EffectID::RetrievingMaterialItemEffect, false, 0, 0, 1, {this, place});
}
void UIFieldMenu::CreateFailureMaterialNotification() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
}
Shared<Norwend::Models::CharacterInventoryInfo> UIFieldMenu::EvolutionLevelChara() {
    using Norwend::Models::UserFlagKey;
    if (Norwend::Models::UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)
            ->GetFlag(UserFlagKey::IndexMenuCharacterEvolution))
        return nullptr;  // the page isn't there yet
    return Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic.First([](const auto& character) {
        using Norwend::Zoz::OrEmpty;
        const auto& evolution = OrEmpty(OrEmpty(character->Data).evolution);
        return evolution.characterCode && std::int64_t{character->Level} >= evolution.releaseLevel;
    });
}
// Whoever could evolve somebody now learns how.
void UIFieldMenu::CheckTutorialEvolutionLevel() {
    constexpr auto kTutorial = Norwend::Models::UserFlagKey::IndexTutorialEvolutionLevel;
    if (!Norwend::Zoz::TutorialManager::IsTutorialEnd(kTutorial) && EvolutionLevelChara())
        UITutorialControl::RequestTutorialType(UITutorialControl::evolutionLevel);
}
void UIFieldMenu::OnEnigmaCharacterNotAvailable() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ENIGMA_BATTLE_UNAVAILABLE);
}

void UIFieldMenu::ShowPart(int part, bool on) {
    using Part = FieldMenuPart;
    switch (static_cast<Part>(part)) {
        case Part::OpenFieldMenuBar:
            break;  // it stands there for as long as the game menu does
        case Part::ForceCloseFieldMenuBar:
            if (const auto menu = WindowManager::GetWindow<UIGameMenu>())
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
    UpdateGameMenuButton();
}
void UIFieldMenu::UpdateFoldedBadge() {
    if (!foldedNotificationControler)
        return;
    const bool hasPasses = subscriptionBuff->GetObject().IsActive(), hasEvents = festival && festival->IsActive();
    foldedNotificationControler->SetVisible((hasEvents && EventAchievementModel::Get().HasRecipt(0)) ||
                                            (hasPasses && UIFieldSubscriptionBuff::HasNews()));
}
void UIFieldMenu::OnUpdateFlags() {
    UpdateGameMenuButton();
    Start(UpdateFoldedBadgeSoon());
}
// Others hear of the flags later, and show what they have brought.
Routine UIFieldMenu::UpdateFoldedBadgeSoon() {
    co_await NextFrame();
    UpdateFoldedBadge();
}
void UIFieldMenu::UpdateSubScriptionBadge() {
    subscriptionBuff->UpdateBadge();
    UpdateFoldedBadge();
}
void UIFieldMenu::CreateFailureAutoSellNotification() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::AUTO_SELL);
}
void UIFieldMenu::CloseDuelHeldNotification() {
    if (duelHeldNotification)
        duelHeldNotification->Close();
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
    if (const auto field = FieldManager::GetInstance())
        field->Movement->ResetDraggedMoveInfo(true);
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
