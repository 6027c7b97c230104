#pragma once
#include "ui/framework/WindowBase.h"

// The player's party, and those that can be joined.
class UIFieldPartyWindow : public WindowBase {
public:
    void OnClickTabManagement();
};
