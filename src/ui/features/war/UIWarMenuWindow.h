#pragma once
#include "ui/framework/WindowBase.h"

// The war as the player finds it: phase, groups, results.
class UIWarMenuWindow : public WindowBase {
public:
    void Setup();  // from the war model
};
