#pragma once
#include "ui/windows/PlainWindow.h"

// The player's party, and those that can be joined.
class UIFieldPartyWindow : public PlainWindow {
public:
    void OnClickTabManagement();
};
