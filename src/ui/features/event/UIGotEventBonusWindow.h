#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// All such events side by side.
class UIGotEventBonusWindow : public PlainWindow {
public:
    struct Day {
        std::uint32_t arrivalNumber = 0;
        Ptr<const NorwendData::EventBonusData> event;
        UIEventBonusWindow::Items items;
    };
    void Setup(const std::vector<Day>& days);
    void StepNextProcess();
};
