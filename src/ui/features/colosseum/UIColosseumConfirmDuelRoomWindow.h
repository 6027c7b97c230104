#pragma once
#include "ui/windows/WindowBase.h"

// A duel with a friend: whether to open a room, or to join or watch one.
class UIColosseumConfirmDuelRoomWindow : public WindowBase {
private:
    void OnClickNew();
    void OnClickJoin();
    void OnClickWatch();
    void OnClickCancel() { Close(); }
    using Me = UIColosseumConfirmDuelRoomWindow;
    Handler onClickNew_{"OnClickNew", this, &Me::OnClickNew}, onClickJoin_{"OnClickJoin", this, &Me::OnClickJoin},
        onClickWatch_{"OnClickWatch", this, &Me::OnClickWatch};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
};
