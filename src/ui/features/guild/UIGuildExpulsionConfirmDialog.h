#pragma once
#include "UIGuildMemberCell.h"
#include "ui/windows/WindowBase.h"

// Sends a member away.
class UIGuildExpulsionConfirmDialog : public WindowBase {
public:
    void SetUp(const UIGuildMemberCell::Member& member);

private:
    void OnClickConfirm();
    Routine Expel();
    void OnClickCancel() { Close(); }

    Bound<UIGuildMemberCell> uiGuildMemberCell{"uiGuildMemberCell"};
    using Me = UIGuildExpulsionConfirmDialog;
    Handler onClickConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    UIGuildMemberCell::Member memberInfo;
};
