#pragma once
#include "ui/windows/UIAndroidBackEventListener.h"

// The title's: while there is no window that takes the back key, it asks whether to end the game.
class TitleAndroidBackEventListener : public UIAndroidBackEventListener {
private:
    void OnBackButtonAction() override;
};
