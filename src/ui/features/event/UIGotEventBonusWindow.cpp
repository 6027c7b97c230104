#include "UIGotEventBonusWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIGotEventBonusWindow);

void UIGotEventBonusWindow::Setup(const std::vector<Day>&) {
    NOT_BUILT("UIGotEventBonusWindow::Setup");
}
void UIGotEventBonusWindow::StepNextProcess() {
    NOT_BUILT("UIGotEventBonusWindow::StepNextProcess");
}
