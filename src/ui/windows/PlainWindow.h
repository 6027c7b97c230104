#pragma once
#include "WindowBase.h"

class Label;

// A frame with its name, and the base of windows that need no more around what they show.
class PlainWindow : public WindowBase {
public:
    Bound<Label> title{"title"};

private:
    void OnWake() override;
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &PlainWindow::OnClickClose};
};
