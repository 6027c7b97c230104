#pragma once
#include "ui/windows/PlainWindow.h"

// All that an event offers, as its own layouts show it.
class UIEventInfoWindow : public PlainWindow {
public:
    static void OpenFor(std::uint32_t code);
    void Setup(std::uint32_t code);
};
