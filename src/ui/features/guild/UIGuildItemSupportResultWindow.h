#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class UIGuildMember;
class UIItemDataIcon;

// What the members have given to the player, and who they were.
class UIGuildItemSupportResultWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickClose() { Close(); }
    Bound<UIGuildMember> uiGuildMember{"uiGuildMember"};
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<Label> messageLabel{"messageLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildItemSupportResultWindow::OnClickClose};
};
