#pragma once
#include "ui/windows/WindowBase.h"

class InputField;

// Leads into the room of a friend, who has told its password.
class UIColosseumJoinDuelRoomWindow : public WindowBase {
public:
    void Setup(const std::vector<std::uint64_t>& deck);  // codes; empty where the room needn't know them

private:
    void OnClickJoin2();
    void OnClickCancel() { Close(); }
    Bound<InputField> chatInput{"chatInput"};
    Handler onClickJoin_{"OnClickJoin2", this, &UIColosseumJoinDuelRoomWindow::OnClickJoin2};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIColosseumJoinDuelRoomWindow::OnClickCancel};
    std::vector<std::uint64_t> deck_;
};
