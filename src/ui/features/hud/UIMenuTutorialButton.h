#pragma once
#include "core/NorwendBehaviour.h"

// Shows the tutorial of a menu once more.
class UIMenuTutorialButton : public NorwendBehaviour {
public:
    void SetUp(const std::string& tutorialKey);  // empty: there is none
};
