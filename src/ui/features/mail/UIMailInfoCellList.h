#pragma once
#include "models/mail/MailInfo.h"
#include "ui/widgets/TableRows.h"

class Button;
class Label;

// One mail in a list.
class UIMailInfoCell : public NorwendBehaviour {
public:
    using Mail = Shared<Norwend::Models::MailInfo>;
    void SetupInfo(const Mail& info);

private:
    void OnClickOpen();
    void OnClickDelete();

    Bound<SceneObject> readMark{"readMark"}, unreadMark{"unreadMark"}, sentMark{"sentMark"}, lockMark{"lockMark"};
    Bound<Label> fromToLabel{"fromToLabel"}, nameLabel{"nameLabel"}, displayIdLabel{"displayIdLabel"},
        titleLabel{"titleLabel"}, timeLabel{"timeLabel"};
    Bound<Button> deleteButton{"deleteButton"};
    Handler onClickOpen_{"OnClickOpen", this, &UIMailInfoCell::OnClickOpen, Absent},
        onClickDelete_{"OnClickDelete", this, &UIMailInfoCell::OnClickDelete, Absent};
    Mail mailInfo;
};

// The mails that the player got, or those that he sent.
class UIMailInfoCellList : public NorwendBehaviour {
public:
    void SetupList(bool isSent);

private:
    void OnShown() override;
    void OnUpdateMailList() { Show(false); }
    void Show(bool fromStart);
    void OnClickDeleteAll();
    void OnClickUpdate();

    Bound<Label> headerLabel{"headerLabel"}, countLabel{"countLabel"};
    Bound<Label> noMailLabel{"noMailLabel"};
    Bound<Button> deleteAllButton{"deleteAllButton"}, updateButton{"updateButton"};
    Bound<CarouselTableView> table{"table"};
    Template<UIMailInfoCell> cell{"cell"};
    using Me = UIMailInfoCellList;
    Handler onClickDeleteAll_{"OnClickDeleteAll", this, &Me::OnClickDeleteAll, Absent},
        onClickUpdate_{"OnClickUpdate", this, &Me::OnClickUpdate, Absent};
    bool isSent_ = false;
    TableRows<UIMailInfoCell::Mail, UIMailInfoCell> rows_;
};
