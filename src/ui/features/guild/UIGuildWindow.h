#pragma once
#include "ui/windows/PlainWindow.h"
#include "ui/windows/ScreenHold.h"

// The player's guild.
class UIGuildWindow : public PlainWindow, public WindowWithParts {
public:
    void ShowPart(int part, bool on) override;
    void HideGuildCurrency(bool hide);
};
