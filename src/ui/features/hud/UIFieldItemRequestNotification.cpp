#include "UIFieldItemRequestNotification.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFieldItemRequestNotification::Enqueue(const std::vector<std::string>&) {
    NOT_BUILT("UIFieldItemRequestNotification::Enqueue");
}

COMPONENT(UIFieldItemRequestNotification);
