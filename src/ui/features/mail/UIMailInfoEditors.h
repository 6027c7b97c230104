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
    virtual void ClearInputingInfo();
    void AskToGiveUp(const Callback<>& onGivenUp);

protected:
    void OnShown() override;
    void Send(bool isReply, const Callback<>& onSent);  // a reply's title stays as it is
    Bound<Label> sendToLabel{"sendToLabel"};
    Bound<InputField> titleInput{"titleInput"}, contentInput{"contentInput"};

private:
    void OnUpdateInput();
    Handler onUpdateInput_{"OnUpdateInput", this, &UIMailInfoEditor::OnUpdateInput, Absent};
};

// A new mail to friends and members of the guild.
class UIMailInfoCreate : public UIMailInfoEditor {
public:
    void ClearInputingInfo() override;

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
    using Mail = Shared<Norwend::Models::MailInfo>;
    void SetupInfo(const Mail& comeFrom);  // a half-written answer to the same mail goes on
    Mail HalfAnswered() const;             // null: nothing is written, or that mail is gone

private:
    void OnClickSend();
    void OnClickCancel();
    using Me = UIMailInfoReply;
    Handler onClickSend_{"OnClickSend", this, &Me::OnClickSend, Absent},
        onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel, Absent};
    Mail answered_;
};
