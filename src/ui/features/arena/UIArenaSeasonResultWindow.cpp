#include "UIArenaSeasonResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIArenaSeasonResultWindow::SetupData(const Norwend::Models::ArenaSeasonResultInfo&) {
    NOT_BUILT("UIArenaSeasonResultWindow::SetupData");
}

COMPONENT(UIArenaSeasonResultWindow);
