#pragma once
#include "UIFieldMenuMemberListDetailCell.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Toggle;
class UIItemDataIcon;
class UIMinutesLeft;

// Asks before the player enters a room: who is in it, and what it costs. Whoever opens it reads the answer when it has
// closed.
class UIInstanceDungeonJoinRoomWindow : public WindowBase {
public:
    void SetUp(const NorwendData::InstanceDungeonData& dungeon, std::uint64_t limitTime);
    bool Result() const { return result_; }

private:
    void OnShown() override;
    void OnUpdateInstanceDungeonDetail(const Norwend::Models::InstanceDungeonModel::Detail& detail);
    void ShowTicket();  // the player may buy some meanwhile
    void OnClickCheckbox();
    void CloseWith(bool result);
    void OnConfirmButton() { CloseWith(true); }
    void Cancel() { CloseWith(false); }

    Bound<SceneObject> objNonLightSet{"objNonLightSet"}, grid{"grid"};
    Bound<SceneObject> ticketRoot{"ticket", Absent};  // where it costs any
    Bound<Label> titleLabel{"titleLabel"}, remainTicketLabel{"remainTicketLabel"}, messageLabel{"messageLabel"},
        descriptionLabel{"descriptionLabel"}, ticketNameLabel{"ticketNameLabel"},
        joinMemberNumLabel{"joinMemberNumLabel"}, joinMemberMaxLabel{"joinMemberMaxLabel"},
        aliveMemberNumLabel{"aliveMemberNumLabel"};
    Bound<UIMinutesLeft> limitTimeLabel{"limitTimeLabel"};
    Bound<Toggle> checkBoxToggle{"checkBoxToggle"};  // a party is joined by itself
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Button> confirmButton{"confirmButton"};
    Template<UIFieldMenuMemberListDetailCell> cellTemplate{"cellTemplate"};
    using Me = UIInstanceDungeonJoinRoomWindow;
    Handler onConfirm_{"OnConfirmButton", this, &Me::OnConfirmButton, Absent};
    Handler onCheckbox_{"OnClickCheckbox", this, &Me::OnClickCheckbox, Absent};
    BackHandler onClose_{"OnCloseButton", this, &Me::Cancel};
    CellList<UIFieldMenuMemberListDetailCell> memberCells;
    Ptr<const NorwendData::InstanceDungeonData> dungeon_;
    bool result_ = false;
};
