#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

// Where duels are fought.
class UITutorialDuel : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Setting<int> dramaId{"dramaId"};
};
