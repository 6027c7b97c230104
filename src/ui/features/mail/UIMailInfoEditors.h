#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/mail/MailInfo.h"

class InputField;
class Label;

// Where a mail is written: title and text go into the model's draft.
class UIMailInfoEditor : public NorwendBehaviour {
public:
    void BeginDraft();  // of what stands there now; one that is only hidden for a while goes on
    void ClearInputingInfo();

protected:
    void OnShown() override;
    void Send(bool isReply, const Callback<>& onSent);  // a reply's title stays as it is
    void AskToGiveUp(const Callback<>& onGivenUp);
    Bound<Label> sendToLabel{"sendToLabel"};
    Bound<InputField> titleInput{"titleInput"}, contentInput{"contentInput"};

private:
    void OnUpdateInput();
    Handler onUpdateInput_{"OnUpdateInput", this, &UIMailInfoEditor::OnUpdateInput, Absent};
};

// A new mail to friends and members of the guild.
class UIMailInfoCreate : public UIMailInfoEditor {
private:
    void OnShown() override;
    void ConfirmSelectionCallBack();
    void OnClickSelectDestination();
    void OnClickSend();
    void OnClickCancel();
    Bound<Label> timeLabel{"timeLabel"};
    using Me = UIMailInfoCreate;
    Handler onClickSelectDestination_{"OnClickSelectDestination", this, &Me::OnClickSelectDestination, Absent},
        onClickSend_{"OnClickSend", this, &Me::OnClickSend, Absent},
        onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel, Absent};
};

// The answer to a mail, which goes to its sender.
class UIMailInfoReply : public UIMailInfoEditor {
public:
    void SetupInfo(const Norwend::Models::MailInfo& comeFrom);

private:
    void OnClickSend();
    void OnClickCancel();
    std::uint64_t answered_ = 0;  // the last one, whose answer waits until it is sent or given up
    using Me = UIMailInfoReply;
    Handler onClickSend_{"OnClickSend", this, &Me::OnClickSend, Absent},
        onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel, Absent};
};
