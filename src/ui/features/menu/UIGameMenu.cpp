#include "UIGameMenu.h"

#include "UICharacterPopupMenuWindow.h"
#include "app/NetworkQualityComponent.h"
#include "app/TitleScene.h"
#include "core/DeviceStatus.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "devtools/DebugManager.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Until.h"
#include "field/scene/FieldNotices.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/character/AutoTrainingModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/mail/MailModel.h"
#include "models/mail/PresentModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/story/StoryMode.h"
#include "models/war/WarModel.h"
#include "protocol/enum_item_code_token.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/colosseum/UIColosseumPopupMenuWindow.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UINewMenuButtons.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/hud/WeeklyReminders.h"
#include "ui/features/inventory/InventoryActions.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/features/lottery/UILotteryListWindow.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/features/norwend/exterior/UINorwendExteriorEdit.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIGameMenu);

// ---- Opening and closing

void UIGameMenu::OnWake() {
    goldInfo->SetStackItemToken(Token::gold);
    crystalInfo->SetStackItemToken(Token::crystal);
    GetObject().Require<NetworkQualityComponent>().onStateChange.Add(this, &UIGameMenu::OnNetworkQualityChange);
    if (!device && GetObject().Find<DeviceStatus::DeviceStatusComponent>())
        device.Set(&GetObject());
}

void UIGameMenu::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    UIUtility::SetActive(eventHideObjectRoot, true);
    UIUtility::SetActive(debugRow, DebugManager::IsDeveloper());
    OnUpdateMenu(MenuSettingsModel::Get());
    OpenNorwendAlertDuvar();
    UIUtility::SetActive(topLeftPanelRoot, true);
}

void UIGameMenu::Close() {
    OnLeave = {};
    WindowManager::Close(WindowIndex::NorwendAlertDuvar);
    CloseWnd(std::exchange(currentMainWindow, nullptr).Get());
    CloseWnd(std::exchange(currentWindow, nullptr).Get());
    if (const auto self = TheField::Self()) {
        const std::uint32_t before = self->PartyBattlePower();
        self->RecalculationTotalBattlePower();
        if (const auto marks = UIFieldMarks::GetInstance(); marks && self->PartyBattlePower() != before)
            marks->OnBattlePower();
    }
    if (const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>())
        editor->IsOpendOnceRequested = false;
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

void UIGameMenu::OnShown() {
    Follow(MenuSettingsModel::Get().OnUpdateMenu, &UIGameMenu::OnUpdateMenu);
    CameraUtil::SetCameraEnableInteractive(false);
    Start(WatchBattery());
    Follow(PresentModel::Get().ReceivablePresentCountUpdate, &UIGameMenu::UpdatePresentBadge);
    Follow(MailModel::Get().OnUpDateMailInfoGameMenu, &UIGameMenu::UpdateMailBadge);
    UpdatePresentBadge();
    UpdateMailBadge();
    auto& facilities = NorwendFacilityInstallModel::Get();
    Follow(facilities.OnSendRequestLumpCollect, &UIGameMenu::OnSendRequestLumpCollect);
    Follow(facilities.OnUpdateFacilityInstall, &UIGameMenu::OnUpdateFacility);
    if (!AutoTrainingModel::Get().IsInited)
        AutoTrainingModel::Get().SendRequestGetAllTraningInfo();
}

void UIGameMenu::OnHidden() {
    CameraUtil::SetCameraEnableInteractive(true);
    playLumpCollectEffect = false;
}

bool UIGameMenu::IsActiveWindow() const {
    return eventHideObjectRoot && eventHideObjectRoot->IsActiveInHierarchy();
}

// ---- The main window

static void Show(const ListMember& objects, bool on) {
    UIUtility::SetActiveObjects(objects, on);
}

// Several modes may share an entry, and the last one that fits tells.
void UIGameMenu::OnUpdateMenu(MenuSettingsModel& model) {
    const ModeInfo* chosen = nullptr;
    for (const ModeInfo& mode : DisplayObjectList)
        if (mode.TargetMode == model.MenuStruct.mode)
            chosen = &mode;
        else
            Show(mode.ItemRootList, false);
    if (!chosen)
        return;
    MainWindow = GetWindowIndex(chosen->MainWindow);
    Show(chosen->ItemRootList, true);
}

WindowIndex UIGameMenu::GetWindowIndex(GameMenuWindowIndex index) {
    const bool isAway = InstanceDungeonModel::Get().IsNowInstanceDungeon() || WarModel::Get().IsNowWarMode() ||
                        EnigmaModel::Get().IsNowEnigmaMode();
    if (isAway || index == GameMenuWindowIndex::Character)
        return WindowIndex::NorwendCharacterWindow;
    return index == GameMenuWindowIndex::NorwendExterior ? WindowIndex::NorwendExteriorEdit
                                                         : WindowIndex::NorwendFacilityEdit;
}

void UIGameMenu::OpenMainWindow(const WindowChangeAction& onOpenMainWindow) {
    const auto tutorial = WindowManager::GetWindow(WindowIndex::TutorialNorwendFacility);
    if (tutorial && tutorial->IsOpen())
        MainWindow = WindowIndex::NorwendFacilityEdit;
    if (!MainWindow)
        return;
    WindowManager::CreateAndOpen<WindowBase>(*MainWindow, {}, {this, [this, onOpenMainWindow](WindowBase& window) {
                                                                   ReplaceCurrentMainWindow(window);
                                                                   onOpenMainWindow(window);
                                                               }});
}

void UIGameMenu::ReplaceCurrentMainWindow(WindowBase& window) {
    if (currentMainWindow == &window)
        return;
    wasInside_ = dynamic_cast<const UINorwendFacilityEdit*>(currentMainWindow.Get());
    CloseWnd(std::exchange(currentMainWindow, window).Get());
    CloseWnd(std::exchange(currentWindow, nullptr).Get());
}

void UIGameMenu::ReplaceCurrentWindow(WindowBase& window) {
    OnLeave = {};  // he goes on from here
    if (currentWindow != &window)
        CloseWnd(std::exchange(currentWindow, window).Get());
}

void UIGameMenu::OpenEditor(GameMenuWindowIndex editor, bool showTopLeftPanel) {
    const auto index = editor == GameMenuWindowIndex::NorwendExterior ? WindowIndex::NorwendExteriorEdit
                                                                      : WindowIndex::NorwendFacilityEdit;
    OnLeave = {};  // at once: whoever leads there sets his own before the editor is made
    WindowManager::PerformedToCreateAndWindow<WindowBase>({this,
                                                           [=, this](WindowBase& window) {
                                                               ReplaceCurrentMainWindow(window);
                                                               OpenWnd(&window);
                                                               MainWindow = GetWindowIndex(editor);
                                                               UIUtility::SetActive(topLeftPanelRoot, showTopLeftPanel);
                                                           }},
                                                          index);
}
void UIGameMenu::OpenExterior() {
    OpenEditor(GameMenuWindowIndex::NorwendExterior, false);
}
void UIGameMenu::OpenInterior() {
    OpenEditor(GameMenuWindowIndex::NorwendFacility, true);
}

void UIGameMenu::OpenNorwendAlertDuvar() {
    const auto person = UINorwendFacilityEdit::GetFacilityDuvarPersonData();
    if (person)
        WindowManager::PerformedToWindow<UINorwendAlertDuvar>(
            WindowIndex::NorwendAlertDuvar,
            [person, isInNorwend = MainWindow == WindowIndex::NorwendFacilityEdit](UINorwendAlertDuvar& duvar) {
                duvar.SetUp(person->realTimeTalkIcon);
                if (isInNorwend && !StoryMode::IsDramaMode &&
                    !WindowManager::IsActiveWindow(WindowIndex::TutorialControl))
                    duvar.StartReminders(RemindWeeklyContent(duvar));
            });
}

// ---- What others may want hidden

void UIGameMenu::ShowPart(int part, bool on) {
    using Part = GameMenuPart;
    switch (static_cast<Part>(part)) {
        case Part::CloseState:
            return SetShowState(on);
        case Part::CloseCurrencyMenuDisplayStatus:
            return SetCurrencyMenuDisplayStatus(on);
        case Part::DisableCloseButton:
            return SetCloseButtonActive(on);
        default:
            SetCurrentMainWindowActive(on);
            TemporirityDisplay(on);
            if (const auto field = WindowManager::GetWindow<UIFieldMenu>())
                field->UpdateGameMenuButton();
    }
}

void UIGameMenu::SetCurrentMainWindowActive(bool active) {
    if (!currentMainWindow)
        return;
    if (!active)
        return CloseWnd(currentMainWindow.Get());
    const int depth = currentMainWindow->NowPanelDepth();
    OpenWnd(currentMainWindow.Get());
    UIUtility::SetDepth(currentMainWindow->uiPanel().Get(),
                        std::min(depth, NowPanelDepth() + 1));  // not over what has opened since
}
void UIGameMenu::SetShowState(bool state) {
    Show(ShowStateHandleObjects, state);
    Show(ShowFacilityStateHandleObjects, state && MainWindow == WindowIndex::NorwendFacilityEdit);
}
void UIGameMenu::SetCurrencyMenuDisplayStatus(bool active) {
    UIUtility::SetActive(currencyMenu, active);
}
void UIGameMenu::SetCloseButtonActive(bool active) {
    closeButton->SetState(active ? Button::State::Normal : Button::State::Disabled, true);
    closeButton->GetObject().SetActive(active);
}

// ---- Battery, connection and badges

Routine UIGameMenu::WatchBattery() {
    if (!device)
        co_return;
    co_await Until([&] { return device->IsDeviceReady(); });
    if (!device->AvailableBatteryStatus()) {
        UIUtility::SetActive(batteryRoot, false);
        co_return;
    }
    for (;;) {
        ShowBattery(device->GetBatteryStatus());
        co_await Seconds(batteryStatusUpdateInterval);
    }
}

void UIGameMenu::ShowBattery(const DeviceStatus::BatteryStatus& status) {
    constexpr float kLow = 0.2f, kLeastShown = 0.3f;
    UIUtility::SetLabelText(batteryLevelLabel, FormatText("{0:F0} %", status.Level * 100));
    UIUtility::SetActive(batteryChargingSprite, status.IsCharging);
    if (!batteryLevelIndicator)
        return;
    batteryLevelIndicator->fillAmount = std::clamp(status.Level, kLeastShown, 1.0f);
    if (status.Level != kLow)
        batteryLevelIndicator->color =
            status.Level < kLow ? batteryLevelIndicatorLowTintColor : batteryLevelIndicatorTintColor;
}

void UIGameMenu::OnNetworkQualityChange(NetworkQuality quality) {
    static constexpr const char* kNames[] = {"Bad", "Slow", "Good", "Best"};
    if (const auto index = static_cast<std::size_t>(quality); index < std::size(kNames))
        UIUtility::SetLabelText(networkPingLabel, kNames[index]);
}

void UIGameMenu::UpdatePresentBadge() {
    UIUtility::SetVisibleBadge(presentCountBadgeController, PresentModel::Get().ReceivablePresentCount > 0);
}
void UIGameMenu::UpdateMailBadge() {
    UIUtility::SetVisibleBadge(mailCountBadgeController, MailModel::Get().GetUnReadMailCount() > 0);
}

void UIGameMenu::OnUpdateFacility() {
    if (!std::exchange(playLumpCollectEffect, false))
        return;
    goldInfo->PlayEffectToSprite(Norwend::EffectID::CollectGoldEffect);
    crystalInfo->PlayEffectToSprite(Norwend::EffectID::CollectCrystalEffect);
}

// What the player chooses there takes its place in the menu.
template <class Popup>
static void OpenPopup(UIGameMenu& menu) {
    const auto open = [&menu](Popup& popup) {
        popup.OnWindowTransition = {&menu, &UIGameMenu::ReplaceCurrentWindow};
        popup.Open();
    };
    WindowManager::PerformedToCreateAndWindow<Popup>({&menu, open});
}

// ---- Characters

void UIGameMenu::OnClickCharacter() {
    auto& dungeon = InstanceDungeonModel::Get();
    if (const auto team = dungeon.IsNowInstanceDungeon() ? dungeon.GetCurrentBattleFormation() : std::nullopt)
        return OpenCharacterWindow([team, hp = dungeon.FormationCharacterHpData](CharacterWindow& window) {
            window.teams->ShowInstanceDungeonFieldFormation(Shared<BattleFormation>::Make(*team), hp);
        });
    if (WarModel::Get().IsNowWarMode())
        return OpenCharacterWindow([](CharacterWindow& window) {
            if (const auto team = WarModel::Get().GetAttackFormation())
                window.teams->ShowWarAttackFormation(team);
        });
    if (!Config::GetGameConfig().NeedDisplayCharacterMenuPopup.value() && !TutorialManager::TutorialCharacterMenuPopup)
        return WindowManager::ShowCharacterWindow([](CharacterWindow& window) {
            window.lists->EnableLibrarySwitchButton(true);
            window.ToggleToStatsTab();
        });
    OpenPopup<UICharacterPopupMenuWindow>(*this);
}

void UIGameMenu::OpenCharacterWindow(std::function<void(CharacterWindow&)> show) {
    WindowManager::ShowCharacterWindow({this, [this, show](CharacterWindow& window) {
                                            ReplaceCurrentWindow(window);
                                            if (show)
                                                show(window);
                                        }});
}

// ---- Other buttons

void UIGameMenu::OpenSubWindow(WindowIndex index) {
    WindowManager::CreateAndOpen<WindowBase>(index, {},
                                             {this, [this](WindowBase& window) { ReplaceCurrentWindow(window); }});
}

void UIGameMenu::OnClickClose() {
    const auto leave = std::exchange(OnLeave, {});
    Close();
    leave(*this);
}
// Whoever has gone outside from his rooms comes back to them.
void UIGameMenu::OnBack() {
    if (wasInside_ && !OnLeave)
        OpenInterior();
    else
        OnClickClose();
}
void UIGameMenu::OnClickSettings() {
    ActionOnClosed += WindowChangeAction(this, [](WindowBase& menu) {
        WindowManager::CreateAndOpen(WindowIndex::PreproDebug);
        menu.ClearAction();
    });
    Close();
}
void UIGameMenu::OnClickMailBox() {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);
}
void UIGameMenu::OnClickPresentBox() {
    WindowManager::CreateAndOpen(WindowIndex::PresentBoxWindow);
}
void UIGameMenu::OnClickNotification() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::Info));
}
void UIGameMenu::OnClickPreference() {
    WindowManager::CreateAndOpen(WindowIndex::OptionMenuWindow);
}
void UIGameMenu::OnClickManaRecovery() {
    WindowManager::CreateAndOpen(WindowIndex::ManaRecoveryWindow);
}
void UIGameMenu::OnClickBeastInfoHelp() {
    UINorwendFacilityDescriptionWindow::Create(GameSettingsHelper::GameMenuBeastInfoFrameDescriptionBundleId(), {});
}
void UIGameMenu::OnClickLevelInfoHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::NorwendParts));
}
void UIGameMenu::OnClickExplorerRank() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_EXPLORER_RANK");
    WindowManager::CreateAndOpen(WindowIndex::ExplorerRankWindow, WindowIndex::GameMenu);
}
void UIGameMenu::OnClickExplorerRankHelp() {
    UIDrama::Play(GameSettingsHelper::TutorialExplorerRankWindowDramaCode(),
                  GameSettingsHelper::TutorialExplorerRankWindowDramaIndex(),
                  {.option = GameSettingsHelper::TutorialExplorerRankWindowDramaOption(),
                   .reset = GameSettingsHelper::TutorialExplorerRankWindowDramaReset()});
}
void UIGameMenu::OnClickRaid() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_RAID");
    OpenSubWindow(WindowIndex::RaidBossListMenu);
}
void UIGameMenu::OnClickColosseum() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_VERSUS");
    OpenPopup<UIColosseumPopupMenuWindow>(*this);
}
void UIGameMenu::OpenGuild() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_GUILD");
    OpenSubWindow(WindowIndex::GuildWindow);
}
void UIGameMenu::OnClickShop() {
    const auto open = [this](UIShopWindow& shop) {
        ReplaceCurrentWindow(shop);
        shop.SetUp(GameSettingsHelper::MenuShopCode(), 0);
    };
    WindowManager::CreateAndOpen<UIShopWindow>({this, open});
}
void UIGameMenu::OnClickAchievement() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_ACHIEVEMENT");
    WindowManager::CreateAndOpen<WindowBase>(WindowIndex::AchievementWindow, MainWindow,
                                             {this, [this](WindowBase& window) { ReplaceCurrentWindow(window); }});
}
void UIGameMenu::OnClickInventory() {
    using Inventory = UIInventoryWindowBase;
    Inventory::ShowInventory(Inventory::InventoryWindowCategory::Others,
                             static_cast<InventoryTabType>(Config::GetGameConfig().InventoryType.value()));
}
void UIGameMenu::OnClickOthers() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_MORE");
    WindowManager::CreateAndOpen(WindowIndex::OthersPopupMenuWindow);
}
void UIGameMenu::OnClickLottery() {
    UINewMenuButtons::Forget("DIC_MENU_NOTIFICATION_NEW_LOTTERY");
    if (!NorwendFacilityInstallModel::Get().Granted().IsLotteryFacility) {
        CommonDialogManager::Open_Ok(TextOf("DIC_LOTTERY_MENU_DIALOG"));
        return;
    }
    UILotteryListWindow::OpenLotteryList();
}

void UIGameMenu::OnClickExit(const Callback<>& onNoAction, bool isBackMenu) {
    const Callback<> onNo(this, [=, this] {
        if (isBackMenu)
            OnClickClose();
        onNoAction();
    });
    FieldNotices::ExitSpecialArea(onNo);
}

// ---- Things

void UIGameMenu::OpenWithItemInventory(const Shared<ItemInventoryInfo>& item, WindowBase* opener,
                                       const Callback<>& onItemUse) {
    const Ref<WindowBase> from = opener;
    // `use` gets the editor once it is open.
    const auto openEditor = [&]<class Editor, class... More>(WindowIndex index,
                                                             void (Editor::*use)(const ItemInventoryInfo&, More...),
                                                             More... more) {
        const auto open = [=, this](Editor& editor) {
            ReplaceCurrentMainWindow(editor);
            OpenWnd(&editor);
            (editor.*use)(*item, more...);
            CloseWnd(from.Get());
        };
        WindowManager::PerformedToCreateAndWindow<Editor>({this, open}, index);
    };
    switch (item->ItemCodeToken()) {
        case Token::equipment:
            return WindowManager::ShowCharacterWindow({this, [=, this](CharacterWindow& window) {
                                                           CloseWnd(from.Get());
                                                           ReplaceCurrentWindow(window);
                                                           window.ToggleToEquipmentInfoTab(false);
                                                       }});
        case Token::material:
        case Token::evolution:
        case Token::payment:
        case Token::rune:
        case Token::stack:
            return InventoryActions::OpenStackItem(std::dynamic_pointer_cast<StackItemInventoryInfo>(item), onItemUse);
        case Token::norwend_body:
            return openEditor(WindowIndex::NorwendExteriorEdit, &UINorwendExteriorEdit::AddNorwendBody);
        case Token::norwend_cover:
            return openEditor(WindowIndex::NorwendExteriorEdit, &UINorwendExteriorEdit::ChangeNorwendCover);
        case Token::norwend_facilities:
            return openEditor(WindowIndex::NorwendFacilityEdit, &UINorwendFacilityEdit::OnSelectedItemFromOutSide,
                              dynamic_cast<UIShopWindow*>(opener) != nullptr);
        case Token::norwend_parts:
            if (OwnedNorwend::CanEquipParts(item->ItemCode))
                return openEditor(WindowIndex::NorwendExteriorEdit, &UINorwendExteriorEdit::AddNorwendParts,
                                  dynamic_cast<UIShopWindow*>(opener) != nullptr);
            if (dynamic_cast<UIInventoryWindowBase*>(opener))
                UIOverflowPopup::CreateOverflowPopup(opener->GetObject(),
                                                     UIOverflowPopup::Type::EQUIP_MAX_NORWEND_PARTS);
            return;
        default:
            Log::Error("No corresponding window for token: " + std::to_string(item->ItemCodeToken()));
    }
}
