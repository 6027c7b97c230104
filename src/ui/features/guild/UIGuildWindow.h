#pragma once
#include "ui/windows/PlainWindow.h"

// The player's guild.
class UIGuildWindow : public PlainWindow {
public:
    void ShowPart(int part, bool on) override;
    void HideGuildCurrency(bool hide);
};
