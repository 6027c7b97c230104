#pragma once
#include "ui/framework/WindowBase.h"

// Tells which quests and orders are new or done, one after the other.
class UIQuestProgressNotificationWindow : public WindowBase {
public:
    static void Activate();  // there is something new to tell
};
