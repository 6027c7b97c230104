#include "UIArenaTopMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIArenaTopMenu::SetupAsDefaultTop() {
    NOT_BUILT("UIArenaTopMenu::SetupAsDefaultTop");
}

COMPONENT(UIArenaTopMenu);
