#pragma once
#include "ui/framework/PlainWindow.h"

// The player's guild.
class UIGuildWindow : public PlainWindow {
public:
    void HideGuildCurrency(bool hide);
};
