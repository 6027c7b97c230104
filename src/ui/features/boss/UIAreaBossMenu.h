#pragma once
#include "ui/windows/PlainWindow.h"

// A boss of the field that players fight in rooms: what it is, the player's team, the rooms that are open.
class UIAreaBossMenu : public PlainWindow {
public:
    static void OpenFor(std::uint32_t bossCode);
    void Setup(std::uint32_t bossCode);
};
