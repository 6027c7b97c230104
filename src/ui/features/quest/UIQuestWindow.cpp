#include "UIQuestWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIQuestWindow::Setup(const std::vector<std::uint32_t>&) {
    NOT_BUILT("UIQuestWindow::Setup");
}
void UIQuestWindow::SetupStory() {
    NOT_BUILT("UIQuestWindow::SetupStory");
}
void UIQuestWindow::SetUpAndOpenMemories() {
    NOT_BUILT("UIQuestWindow::SetUpAndOpenMemories");
}

COMPONENT(UIQuestWindow);
