#pragma once
#include "ui/windows/PlainWindow.h"

// The player's quests and missions.
class UIQuestWindow : public PlainWindow {
public:
    void Setup(const std::vector<std::uint32_t>& categories);  // those of these categories
    void SetupStory();                                         // shows the stories of characters, the new ones first
    void SetUpAndOpenMemories();                               // battles to be fought once more
};
