#include "UIQuestRewardDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIQuestRewardDetailWindow);

void UIQuestRewardDetailWindow::Setup(const NorwendData::INorwendItemData&, int, bool) {
    NOT_BUILT("UIQuestRewardDetailWindow::Setup");
}
