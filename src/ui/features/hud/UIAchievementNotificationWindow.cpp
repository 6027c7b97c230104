#include "UIAchievementNotificationWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIAchievementNotificationWindow);
