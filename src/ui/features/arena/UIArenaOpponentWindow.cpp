#include "UIArenaOpponentWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIArenaOpponentWindow::Setup(const std::vector<Norwend::Models::ArenaOpponentDeckInfo>&) {
    NOT_BUILT("UIArenaOpponentWindow::Setup");
}
void UIArenaOpponentWindow::StartUpdateTimeLeftLabelRoutine() {
    NOT_BUILT("UIArenaOpponentWindow::StartUpdateTimeLeftLabelRoutine");
}

COMPONENT(UIArenaOpponentWindow);
