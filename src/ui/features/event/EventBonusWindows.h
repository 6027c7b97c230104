#pragma once
#include <map>

#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// One day of an event that gives something for each day.
class UIEventBonusWindow : public PlainWindow {
public:
    using Items = NorwendData::List<NorwendData::EventBonusItemData>;
    void Play(Ptr<const NorwendData::EventBonusData> event, const Items& items, std::uint32_t arrivalNumber,
              bool isGive);
    void OnClickSkip();
};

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

// What the player will get for more days in all.
class UIEventBonusTotalWillWindow : public PlainWindow {
public:
    void Play(const std::map<std::uint64_t, std::uint32_t>& items, const std::string& today,
              const std::string& bonusDay, const std::string& rest);
};
