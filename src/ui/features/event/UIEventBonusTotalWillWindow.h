#pragma once
#include <map>

#include "ui/windows/PlainWindow.h"

// What the player will get for more days in all.
class UIEventBonusTotalWillWindow : public PlainWindow {
public:
    void Play(const std::map<std::uint64_t, std::uint32_t>& items, const std::string& today,
              const std::string& bonusDay, const std::string& rest);
};
