/*
 * Declares a dialog that is filled by SetUp and ends in one of two ways: sending passes the text
 * to the callback, cancelling closes without calling it.
 */
#pragma once
#include "models/guild/GuildInfo.h"
#include "ui/windows/WindowBase.h"

class InputField;
class UIGuildCellView;

// Some words to the guild that the player wants to join.
class UIGuildApplyDialog : public WindowBase {
public:
    // Needed before the player can send, as it stores the callback.
    void SetUp(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting,
               const Callback<const std::string&>& onOk);

private:
    void OnClickSend();
    void OnClickCancel() { Close(); }

    Bound<UIGuildCellView> uiGuildCell{"uiGuildCell"};
    Bound<InputField> commentInput{"commentInput"};
    Handler onClickSend_{"OnClickSend", this, &UIGuildApplyDialog::OnClickSend};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIGuildApplyDialog::OnClickCancel};
    Callback<const std::string&> okCallback;
};
