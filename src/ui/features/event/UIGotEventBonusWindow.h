#pragma once
#include "models/event/EventBonusDay.h"
#include "ui/windows/PlainWindow.h"

// All such events side by side.
class UIGotEventBonusWindow : public PlainWindow {
public:
    using Day = Norwend::Models::EventBonusDay;
    void Setup(const std::vector<Day>& days);
    void StepNextProcess();
};
