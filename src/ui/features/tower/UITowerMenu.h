#pragma once
#include "ui/windows/PlainWindow.h"

// A tower with its floors, from which the player fights.
class UITowerMenu : public PlainWindow {
public:
    void SetUp(std::uint32_t towerEventCode, std::uint32_t floor);
};
