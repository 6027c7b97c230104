#pragma once
#include "ui/framework/WindowBase.h"

// The player's quests and missions.
class UIQuestWindow : public WindowBase {
public:
    void SetupStory();  // shows the stories of characters, the new ones first
};
