#pragma once
#include "UITutorialMenuBase.h"

// The first way through the menu: the player's own character gets a better weapon, and gains a level.
class UITutorialFieldMenu : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Routine ShowMenuButton();
    Routine ChooseAvatar(std::string_view textKey);

    Setting<float> levelUpResultDialogAutoCloseTime{"levelUpResultDialogAutoCloseTime", 3};
};
