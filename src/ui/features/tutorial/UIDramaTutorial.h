#pragma once
#include "TutorialWindow.h"

// All tutorials that are only told. Which drama is whose stands in TutorialManager.
class UIDramaTutorial : public TutorialWindow {
private:
    Routine Teach() override;
};
