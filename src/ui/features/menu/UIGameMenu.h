#pragma once
#include "core/WindowIndex.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class CharacterWindow;
class FieldMenuBar;
class Label;
class Sprite;
class UINotificationBadgeController;
class UIStackItemCount;
enum class NetworkQuality;

namespace DeviceStatus {
class DeviceStatusComponent;
struct BatteryStatus;
}  // namespace DeviceStatus
namespace Norwend::Models {
class MenuSettingsModel;
}  // namespace Norwend::Models

// The game menu: ways to all that the player can do. It has one main window, which the server's menu mode chooses, and
// at most one more that was opened from a button; both go with it.
class UIGameMenu : public WindowBase, public WindowWithParts {
public:
    enum class GameMenuWindowIndex { Character, NorwendFacility, NorwendExterior };
    using ItemInventoryInfo = Norwend::Models::ItemInventoryInfo;

    Bound<FieldMenuBar> gameMenuBar{"gameMenuBar"};
    std::optional<WindowIndex> MainWindow;
    WindowChangeAction OnLeave;  // where whoever closes the menu himself comes to, once

    void Open() override;
    void Close() override;
    void ShowPart(int part, bool on) override;
    void OpenMainWindow(const WindowChangeAction& onOpenMainWindow = {});
    void OpenExterior();
    void OpenInterior();
    void OpenCharacterWindow(std::function<void(CharacterWindow&)> show = {});
    void OpenGuild();
    void OpenNorwendAlertDuvar();
    void ReplaceCurrentWindow(WindowBase& window);  // the one before closes

    // The window that uses an item, or tells of it; `opener` goes where that one takes its place.
    void OpenWithItemInventory(const Shared<ItemInventoryInfo>& item, WindowBase* opener, const Callback<>& onItemUse);

    void SetCurrentMainWindowActive(bool active);
    void SetShowState(bool state);
    void SetCurrencyMenuDisplayStatus(bool active);
    void SetCloseButtonActive(bool active);
    bool IsActiveWindow() const;

    // ---- Its buttons, which the field's menu has, too
    void OnClickClose();
    void OnBack();  // the back key of a main window
    void OnClickCharacter();
    void OnClickGuild() { OpenGuild(); }
    void OnClickColosseum();
    void OnClickInventory();
    void OnClickShop();
    void OnClickAchievement();
    void OnClickLottery();
    void OnClickOthers();
    void OnClickExit(const Callback<>& onNoAction, bool isBackMenu);
    void OnClickRaid();

private:
    struct ModeInfo {
        Setting<GameMenuWindowIndex> MainWindow{"MainWindow"};
        BoundList<SceneObject> ItemRootList{"ItemRootList", 0};  // what only some modes show
        Setting<std::uint32_t> TargetMode{"TargetMode"};         // an enum_menumode
    };

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnUpdateMenu(Norwend::Models::MenuSettingsModel& model);
    static WindowIndex GetWindowIndex(GameMenuWindowIndex index);
    void ReplaceCurrentMainWindow(WindowBase& window);
    void OpenSubWindow(WindowIndex index);
    void OpenEditor(GameMenuWindowIndex editor, bool showTopLeftPanel);
    Routine WatchBattery();
    void ShowBattery(const DeviceStatus::BatteryStatus& status);
    void OnNetworkQualityChange(NetworkQuality quality);
    void UpdatePresentBadge();
    void UpdateMailBadge();
    void OnSendRequestLumpCollect() { playLumpCollectEffect = true; }
    void OnUpdateFacility();

    void OnClickSettings();
    void OnClickMailBox();
    void OnClickPresentBox();
    void OnClickNotification();
    void OnClickPreference();
    void OnClickManaRecovery();
    void OnClickBeastInfoHelp();
    void OnClickLevelInfoHelp();
    void OnClickExplorerRank();
    void OnClickExplorerRankHelp();
    void OnClickExitButton() { OnClickExit({}, true); }

    Bound<SceneObject> eventHideObjectRoot{"eventHideObjectRoot"};  // all of it
    GroupList<ModeInfo, 4> DisplayObjectList{"DisplayObjectList"};
    BoundList<SceneObject> ShowStateHandleObjects{"ShowStateHandleObjects", 0},
        ShowFacilityStateHandleObjects{"ShowFacilityStateHandleObjects", 0};
    Bound<Button> closeButton{"closeButton"};
    Bound<UIStackItemCount> goldInfo{"goldInfo"}, crystalInfo{"crystalInfo"};
    Bound<SceneObject> batteryRoot{"batteryRoot", Absent};
    Bound<Sprite> batteryLevelIndicator{"batteryLevelIndicator", Absent},
        batteryChargingSprite{"batteryChargingSprite", Absent};
    Bound<Label> batteryLevelLabel{"batteryLevelLabel", Absent}, networkPingLabel{"networkPingLabel", Absent};
    Setting<float> batteryStatusUpdateInterval{"batteryStatusUpdateInterval", 5};
    Setting<Color> batteryLevelIndicatorTintColor{"batteryLevelIndicatorTintColor", {0.411f, 0.89f, 0, 1}},
        batteryLevelIndicatorLowTintColor{"batteryLevelIndicatorLowTintColor", {1, 0, 0, 1}};
    Bound<DeviceStatus::DeviceStatusComponent> device{"device", Absent};
    Bound<SceneObject> debugRow{"debugRow", Absent};  // for developers
    Bound<SceneObject> currencyMenu{"currencyMenu", Absent}, topLeftPanelRoot{"topLeftPanelRoot", Absent};
    Bound<UINotificationBadgeController> presentCountBadgeController{"presentCountBadgeController", Absent},
        mailCountBadgeController{"mailCountBadgeController", Absent};

    Handler onClickClose_{"OnClickClose", this, &UIGameMenu::OnClickClose, Absent};
    Handler onClickSettings_{"OnClickSettings", this, &UIGameMenu::OnClickSettings, Absent};
    Handler onClickMailBox_{"OnClickMailBox", this, &UIGameMenu::OnClickMailBox};
    Handler onClickPresentBox_{"OnClickPresentBox", this, &UIGameMenu::OnClickPresentBox};
    Handler onClickNotification_{"OnClickNotification", this, &UIGameMenu::OnClickNotification};
    Handler onClickPreference_{"OnClickPreference", this, &UIGameMenu::OnClickPreference};
    Handler onClickManaRecovery_{"OnClickManaRecovery", this, &UIGameMenu::OnClickManaRecovery};
    Handler onClickBeastInfoHelp_{"OnClickBeastInfoHelp", this, &UIGameMenu::OnClickBeastInfoHelp};
    Handler onClickLevelInfoHelp_{"OnClickLevelInfoHelp", this, &UIGameMenu::OnClickLevelInfoHelp};
    Handler onClickExplorerRank_{"OnClickExplorerRank", this, &UIGameMenu::OnClickExplorerRank};
    Handler onClickExplorerRankHelp_{"OnClickExplorerRankHelp", this, &UIGameMenu::OnClickExplorerRankHelp};
    Handler onClickRaid_{"OnClickRaid", this, &UIGameMenu::OnClickRaid};
    Handler onClickColosseum_{"OnClickColosseum", this, &UIGameMenu::OnClickColosseum};
    Handler onClickCharacter_{"OnClickCharacter", this, &UIGameMenu::OnClickCharacter};
    Handler onClickGuild_{"OnClickGuild", this, &UIGameMenu::OnClickGuild};
    Handler onClickShop_{"OnClickShop", this, &UIGameMenu::OnClickShop};
    Handler onClickAchievement_{"OnClickAchievement", this, &UIGameMenu::OnClickAchievement};
    Handler onClickInventory_{"OnClickInventory", this, &UIGameMenu::OnClickInventory};
    Handler onClickOthers_{"OnClickOthers", this, &UIGameMenu::OnClickOthers};
    Handler onClickLottery_{"OnClickLottery", this, &UIGameMenu::OnClickLottery};
    Handler onClickExit_{"OnClickExit", this, &UIGameMenu::OnClickExitButton};

    WhileShown screen_{this,
                       {ScreenState::ActivedMenu, ScreenState::EffectBlur, FieldMenuPart::SwitchHomeButton,
                        FieldMenuPart::HideFieldUIElements, WindowIndex::ChatWindow}};
    Ref<WindowBase> currentMainWindow, currentWindow;
    bool wasInside_ = false;             // before this main window
    bool playLumpCollectEffect = false;  // with the next change of a facility
};
