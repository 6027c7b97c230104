#pragma once
#include "ui/windows/WindowBase.h"

class UIGuildHistory;

// What the guild's members write to each other about the season's Enigmas.
class UIEnigmaBoardWindow : public WindowBase {
public:
    void SetUp();
    void Close() override;

private:
    void OnClickClose() { Close(); }
    Bound<UIGuildHistory> uiGuildHistory{"uiGuildHistory"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaBoardWindow::OnClickClose};
};
