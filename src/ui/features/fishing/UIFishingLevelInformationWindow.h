#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;

// The player's level of fishing, and what it is worth.
class UIFishingLevelInformationWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickClose() { Close(); }
    Bound<ProgressBar> expSlider{"expSlider"};
    Bound<Label> levelLabel{"levelLabel"}, expLabel{"expLabel"}, bonusRateLabel{"bonusRateLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIFishingLevelInformationWindow::OnClickClose};
};
