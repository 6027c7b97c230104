#pragma once
#include "ui/windows/PlainWindow.h"

// Any guild, as everybody may see it.
class UIGuildDetailWindow : public PlainWindow {
public:
    void Setup(std::uint32_t guildId);
};
