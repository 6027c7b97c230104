#pragma once
#include "ui/windows/PlainWindow.h"

// Tells which quests and orders are new or done, one after the other.
class UIQuestProgressNotificationWindow : public PlainWindow {
public:
    static void Activate();  // there is something new to tell
};
