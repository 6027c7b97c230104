#pragma once
#include "ui/windows/PlainWindow.h"

// A box with a known number of each thing, from which the player draws until it is empty.
class UIBoxLotteryWindow : public PlainWindow {
public:
    static void OpenFor(std::uint32_t boxCode);
    void Setup(std::uint32_t boxCode);
};
