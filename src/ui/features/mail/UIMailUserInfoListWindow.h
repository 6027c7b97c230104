#pragma once
#include "models/mail/MailInfo.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;

// Somebody who may get a mail, or did.
class UIMailUserInfoCell : public NorwendBehaviour {
public:
    using User = Norwend::Models::MailUserInfo;
    void SetupInfo(const User& info, bool isAllowSelect);

private:
    void UpdateCell();
    void OnClickCell();
    Bound<Label> nameLabel{"nameLabel"}, lastLoginLabel{"lastLoginLabel"};
    Bound<SceneObject> selectMark{"selectMark"}, selectField{"selectField"};
    Handler onClickCell_{"OnClickCell", this, &UIMailUserInfoCell::OnClickCell, Absent};
    User mailUserInfo;
    bool isAllowSelect_ = true;
};

// To whom a mail goes: chosen among friends and members of the guild, or only to look at.
class UIMailUserInfoListWindow : public WindowBase {
public:
    using Users = std::vector<Norwend::Models::MailUserInfo>;
    enum class SelectingMode { Guild, Friend };

    void UpdateAsFriend(const Callback<>& onFinished);  // called whenever the choice has changed for good
    void UpdateAsCustomer(const Users& infoList);       // nobody can be chosen

private:
    void Show(SelectingMode mode);
    void Show(const Users& users);
    void OnChangeList();
    void OnClickClear();
    void OnClickOK();
    void OnClickClose();

    Bound<Label> titleLabel{"titleLabel"};
    BoundList<Toggle> lists{"lists", 2};  // in the order of SelectingMode
    Bound<SceneObject> SelectableBtnGroup{"SelectableBtnGroup"}, listSwitch{"listSwitch"},
        unexistDatalabel{"unexistDatalabel"};
    Bound<CarouselTableView> table{"table"};
    Template<UIMailUserInfoCell> cell{"cell"};
    using Me = UIMailUserInfoListWindow;
    Handler onChangeList_{"OnChangeList", this, &Me::OnChangeList, Absent},
        onClickClear_{"OnClickClear", this, &Me::OnClickClear, Absent},
        onClickOK_{"OnClickOK", this, &Me::OnClickOK, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    SelectingMode selectingMode = SelectingMode::Friend;
    bool isAllowSelect = true;
    Callback<> OnFininshedSelectionCallBack;
    TableRows<Norwend::Models::MailUserInfo, UIMailUserInfoCell> rows_;
};
