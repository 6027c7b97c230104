#include "UIAdventurerGuideWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAdventurerGuideWindow::UpdateAllSpeciesTabBadgesStatus() {
    NOT_BUILT("UIAdventurerGuideWindow::UpdateAllSpeciesTabBadgesStatus");
}

COMPONENT(UIAdventurerGuideWindow);
