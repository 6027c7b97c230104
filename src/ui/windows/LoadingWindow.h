#pragma once
#include "WindowBase.h"

class Label;
class ProgressBar;

// What all loading screens have: a bar that follows its target smoothly and never goes back, and a tip.
class LoadingWindow : public WindowBase {
public:
    Bound<Label> titleLabel{"titleLabel"}, tipsLabel{"tipsLabel"};
    Bound<ProgressBar> loadingProgressBar{"loadingProgressBar"};
    Bound<Label> loadingProgressBarLabel{"loadingProgressBarLabel"};
    Setting<float> loadingProgressBarSpeed{"loadingProgressBarSpeed", 0.04f};  // of the way left, each 60th of a second

    LoadingWindow() { opensInFront = false; }
    void SetProgress(float rate, bool isImmediate = false);  // 0 to 1
    void Close() override;
    void OnDefaultBuild() override;

protected:
    void OnWake() override { HideProgress(); }
    void OnFrame() override;
    void HideProgress();
    void ShowTip(const std::string& title, const std::string& text);

private:
    void ShowProgress(float value);
    float targetProgress = 0;
};
