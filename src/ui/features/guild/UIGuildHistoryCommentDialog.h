#pragma once
#include "ui/windows/WindowBase.h"

class InputField;

// The player writes to his guild, or on the board of the Enigma.
class UIGuildHistoryCommentDialog : public WindowBase {
public:
    static void Write(bool isEnigma);

private:
    void OnWake() override;
    void OnClickConfirm();
    void OnClickCancel() { Close(); }

    Bound<InputField> commentInput{"commentInput"};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIGuildHistoryCommentDialog::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIGuildHistoryCommentDialog::OnClickCancel};
    bool isEnigmaComment = false;
};
