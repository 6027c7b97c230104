#pragma once
#include "core/NorwendBehaviour.h"
#include "models/mail/MailInfo.h"

class Button;
class Label;

// One mail, to read, keep, answer or delete.
class UIMailInfoDetail : public NorwendBehaviour {
public:
    using Mail = Shared<Norwend::Models::MailInfo>;
    void SetupInfo(const Mail& info);

private:
    void ShowLock();
    void OnClickLock();
    void OnClickReply();
    void OnClickDelete();
    void OnClickClose();
    void OnClickSelectedList();

    Bound<Label> titleLabel{"titleLabel"}, fromToLabel{"fromToLabel"}, nameLabel{"nameLabel"},
        displayIdLabel{"displayIdLabel"}, timeLabel{"timeLabel"}, noteLabel{"noteLabel"}, contentLabel{"contentLabel"};
    Bound<Button> sendToDetailBtn{"sendToDetailBtn"}, lockButton{"lockButton"}, unlockButton{"unlockButton"},
        deleteButton{"deleteButton"}, replyButton{"replyButton"};
    using Me = UIMailInfoDetail;
    Handler onClickLock_{"OnClickLock", this, &Me::OnClickLock, Absent},
        onClickReply_{"OnClickReply", this, &Me::OnClickReply, Absent},
        onClickDelete_{"OnClickDelete", this, &Me::OnClickDelete, Absent},
        onClickClose_{"OnClickClose", this, &Me::OnClickClose, Absent},
        onClickSelectedList_{"OnClickSelectedList", this, &Me::OnClickSelectedList, Absent};
    Mail mailInfo;
};
