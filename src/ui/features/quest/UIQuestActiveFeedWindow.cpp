#include "UIQuestActiveFeedWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIQuestActiveFeedWindow::AddQuestActiveFeedNotify(const Norwend::Models::QuestActiveFeedInfo& /*info*/) {
    NOT_BUILT("UIQuestActiveFeedWindow::AddQuestActiveFeedNotify");
}

COMPONENT(UIQuestActiveFeedWindow);
