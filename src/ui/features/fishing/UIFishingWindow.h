#pragma once
#include "ui/windows/PlainWindow.h"

// While it is open the player fishes.
class UIFishingWindow : public PlainWindow {
public:
    void LockOperation();  // a line is out
    void UnLockOperation();
};
