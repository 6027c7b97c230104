#pragma once
#include "engine/Http.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class UIItemDataIcon;

// A reward of the member portal that waits for the player.
class TNMRewardCell : public NorwendBehaviour {
public:
    Callback<bool, std::uint64_t> OnClickEv;  // whether it is chosen now
    void Setup(const std::string& title, std::uint64_t rewardCode, bool selected);

private:
    void OnClickCell();
    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> icons{"icons"};  // beside each other; a finger moves them
    Template<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> selectedWidget{"selectedWidget"};
    Handler onClickCell_{"OnClickCell", this, &TNMRewardCell::OnClickCell, Absent};
    CellList<UIItemDataIcon> icons_;
    bool _isSelected = false;
    std::uint64_t _rewardCode = 0;
};

// Links the game with the member portal, a web site of its own, and hands out what that has granted. The link is made
// in the player's browser; whenever he comes back from there, the portal gets the token that tells who he is.
class TNMWindow : public WindowBase {
public:
    void Open() override;

private:
    using Codes = std::vector<std::uint64_t>;
    void OnShown() override;
    void OnHidden() override;
    Routine SendRequestInfo();
    void OnRcvTNMInfo(const std::string& tnmID, const std::string& useAuthToken, const Codes& rewardsCode);
    void ShowLayout(bool isLinked);
    void ShowRewards(bool fromStart);

    void OnFocus(bool hasFocus);
    void Connect();
    Routine SendConnectApiRoutine();
    void OnClickZodo();

    void OnClickRewardCell(bool isSelect, std::uint64_t rewardCode);
    void OnClickReceiveRewards();
    Routine Claim();
    void OnRcvTNMGetReward(const Codes& receivedRewardsCode);
    void OnClickClose() { Close(); }

    // ---- For developers
    void OnClickDebugInfo();
    void SendApiRequest();
    void Linked() { ShowLayout(true); }
    void Unlink() { ShowLayout(false); }

    Bound<SceneObject> notLinkedLayout{"notLinkedLayout"}, linkedLayout{"linkedLayout"};
    Bound<SceneObject> emptyLabel{"emptyLabel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<TNMRewardCell> cellTemplate{"cellTemplate"};
    Bound<Button> receiveButton{"receiveButton"};
    Bound<InputField> debugAuthToken{"debugAuthToken"};
    Handler onClickZodo_{"OnClickZodo", this, &TNMWindow::OnClickZodo},
        onClickReceive_{"OnClickReceiveRewards", this, &TNMWindow::OnClickReceiveRewards, Absent},
        onInfo_{"OnClickDebugInfo", this, &TNMWindow::OnClickDebugInfo, Absent},
        onSend_{"SendApiRequest", this, &TNMWindow::SendApiRequest, Absent},
        onLinked_{"Linked", this, &TNMWindow::Linked, Absent}, onUnlink_{"Unlink", this, &TNMWindow::Unlink, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &TNMWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};

    std::string _tnmID;      // empty: not linked
    std::string _authToken;  // never shown, nor logged
    Codes rewards_, selected_;
    TableRows<std::uint64_t, TNMRewardCell> rows_;
    RoutineHandle _routine;
    CommunicationWaiting::Hold waiting_;
};
