#pragma once
#include "ui/windows/WindowBase.h"

class UIFieldAchievementNotification;

// Achievements during a battle, where the field's display is gone.
class UIAchievementNotificationWindow : public WindowBase {
    Bound<UIFieldAchievementNotification> achievementNotification{"achievementNotification"};
};
