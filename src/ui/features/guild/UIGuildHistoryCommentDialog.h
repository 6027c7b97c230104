#pragma once
#include "ui/windows/WindowBase.h"

class InputField;

// The player writes to his guild, or on the board of the Enigma.
class UIGuildHistoryCommentDialog : public WindowBase {
public:
    static void Write(bool isEnigma);
    static void Change(std::uint32_t historyId, const std::string& text);  // what he has written to his guild

private:
    void SetUp(bool isEnigma, std::uint32_t historyId, const std::string& text);
    void OnWake() override;
    void OnClickConfirm();
    void OnClickCancel() { Close(); }

    Bound<InputField> commentInput{"commentInput"};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIGuildHistoryCommentDialog::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIGuildHistoryCommentDialog::OnClickCancel};
    bool isEnigmaComment = false;
    std::uint32_t historyId_ = 0;  // of the comment that is changed; 0: a new one
};
