#pragma once
#include "ui/windows/PlainWindow.h"

// How the player wants to see and drive in battles between Norwends, and how much help he wants.
class NorwendBattleOptionMenu : public PlainWindow {
public:
    enum class OptionPanelTag { General, PCKeyBind, Assistant };
    static void OpenAt(OptionPanelTag tag);  // from outside of a battle
    void SetUp(bool showHudEditButton, const Callback<>& startHudEditAction);
    void RequestChangeTag(OptionPanelTag tag, bool force);
};
