#include "UIAchievementNotificationWindow.h"

#include "engine/ComponentType.h"
#include "ui/features/hud/FieldNotice.h"

COMPONENT(UIAchievementNotificationWindow);
