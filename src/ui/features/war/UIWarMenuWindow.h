#pragma once
#include "ui/windows/PlainWindow.h"

// The war as the player finds it: phase, groups, results.
class UIWarMenuWindow : public PlainWindow {
public:
    void Setup();  // from the war model
};
