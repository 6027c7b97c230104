#pragma once
#include "ui/windows/PlainWindow.h"

// The fight with a fish.
class UIFishingActionWindow : public PlainWindow {
public:
    void Reset();
};
