#pragma once
#include "ui/windows/WindowBase.h"

// The ranking of an event, whose menu has no room for it.
class UIColosseumEventRankingWindow : public WindowBase {
private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumEventRankingWindow::OnClickClose};
};
