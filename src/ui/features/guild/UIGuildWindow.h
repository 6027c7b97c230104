#pragma once
#include "ui/windows/PlainWindow.h"

// The player's guild.
class UIGuildWindow : public PlainWindow {
public:
    void HideGuildCurrency(bool hide);
};
