#pragma once
#include "ui/windows/WindowBase.h"

class Toggle;

// The camera would follow a player who steers with a stick: does he want that?
class UIDirectMoveCameraCheckWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickOk();
    void OnClickCancel();
    Bound<Toggle> objCheck{"objCheck"};  // he doesn't want to be asked again
    Handler onClickOk_{"OnClickOk", this, &UIDirectMoveCameraCheckWindow::OnClickOk};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIDirectMoveCameraCheckWindow::OnClickCancel};
};
