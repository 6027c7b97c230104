#pragma once
#include "ui/windows/PlainWindow.h"

// The profile of a player: who he is, what he has done, and what can be asked of him.
class UIUserInformation : public PlainWindow {
public:
    // It opens with the server's answer. `hideButtons`: he is only looked at.
    static void Show(std::uint32_t accountId, bool hideButtons = false);
};
