#pragma once
#include "core/NorwendBehaviour.h"

// A "?" that tells once more what the tutorial of a menu has told, as often as the player likes.
class UIMenuTutorialButton : public NorwendBehaviour {
public:
    void SetUp(const std::string& tutorialKey);  // a UserFlagKey; empty: there is nothing to tell

private:
    void OnClickTutorialButton();
    Handler onClickTutorialButton_{"OnClickTutorialButton", this, &UIMenuTutorialButton::OnClickTutorialButton, Absent};

    std::string key_;
};
