#pragma once
#include "masterdata/ColosseumPopMessageData.h"
#include "protocol/new_colosseum_season_struct.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/windows/ScreenHold.h"

class Label;
class UICampaignBand;
class UINotificationBadgeController;

// One way to fight others, in the hub: whether it is open now, and what there is to say of it.
class UIColosseumPopupEntry : public NorwendBehaviour {
public:
    using DisplayType = NorwendData::ColosseumPopMessageData::DisplayType;
    DisplayType type{};
    Callback<DisplayType> onChosen;

    void Show();
    void ShowReward(bool isWaiting);
    bool TellCampaignEnd(const Callback<>& next);  // if it told of a sale that is over

private:
    void OnClickEntry() { onChosen(type); }
    Bound<UICampaignBand> band{"band", Absent};
    Bound<SceneObject> openLabel{"openLabel", Absent}, closeLabel{"closeLabel", Absent},
        seasonOffLabel{"seasonOffLabel", Absent};
    Bound<Label> balloonMessage{"balloonMessage", Absent};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};
    Handler onClickEntry_{"OnClickEntry", this, &UIColosseumPopupEntry::OnClickEntry, Absent};
};

// The hub of all fights against other players.
class UIColosseumPopupMenuWindow : public WindowBase {
public:
    using DisplayType = UIColosseumPopupEntry::DisplayType;
    Callback<WindowBase&> OnWindowTransition;  // hears of the menu that takes its place, once
    void SetupWarReward(bool isWaiting);       // also while it is closed
    void SetupArenaReward(bool isWaiting) { EntryOf(DisplayType::Arena).ShowReward(isWaiting); }
    UIColosseumPopupEntry& EntryOf(DisplayType type);

private:
    using Seasons = std::vector<Norwend::Network::mission_protocol::new_colosseum_season_struct>;
    void OnShown() override;
    void OnHidden() override;
    void OnRewardSeasons(const Seasons& seasons);
    void OnChosen(DisplayType type);
    void OpenMenu(UIColosseumMenu::MenuType type);
    void OnClickNorwendBattle();
    void OnClickClose() { Close(); }

    bool isWarRewardWaiting_ = false;
    BoundList<UIColosseumPopupEntry> entries{"entries", 7};
    Bound<SceneObject> norwendLock{"norwendLock", Absent};
    Handler onClickNorwend_{"OnClickNorwendBattle", this, &UIColosseumPopupMenuWindow::OnClickNorwendBattle, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumPopupMenuWindow::OnClickClose};
    WhileShown screen_{this, {FieldMenuPart::HideFieldUIElements}};
};
