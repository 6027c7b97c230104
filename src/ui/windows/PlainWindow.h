#pragma once
#include "WindowBase.h"

class Label;

// Stands for every window that nobody has built yet, by itself or as its base: a frame with its name.
class PlainWindow : public WindowBase {
public:
    Bound<Label> title{"title"};

private:
    void OnWake() override;
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &PlainWindow::OnClickClose};
};
