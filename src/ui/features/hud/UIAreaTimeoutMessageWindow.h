#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// The player's time in an area is over.
class UIAreaTimeoutMessageWindow : public WindowBase {
public:
    Setting<float> waitToCloseSecond{"waitToCloseSecond", 3};
    Bound<Label> messageLabel{"messageLabel"};
    static void OpenAreaTimeoutMessageWindow();
    void SetUp(const std::string& areaName);

private:
    Routine LeaveLater();
    void OnHidden() override;
    bool isAnswered_ = true;
};
