#pragma once
#include "ui/framework/WindowBase.h"

// The player's guild.
class UIGuildWindow : public WindowBase {
public:
    void HideGuildCurrency(bool hide);
};
