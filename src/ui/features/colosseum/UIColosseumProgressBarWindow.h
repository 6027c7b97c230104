#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;

// How far something has come that is sent or fetched, such as a replay.
class UIColosseumProgressBarWindow : public WindowBase {
public:
    void Open() override;
    void SetProgress(float progress);  // 0 to 1
    void SetMessage(const std::string& text);

private:
    void Closed() override;
    Bound<Label> percentLabel{"percentLabel"}, messageLabel{"messageLabel"};
    Bound<ProgressBar> progressbar{"progressbar"};
};
