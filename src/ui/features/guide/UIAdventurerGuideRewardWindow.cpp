#include "UIAdventurerGuideRewardWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAdventurerGuideRewardWindow::SetupIndividualWindow(const std::string&, const Items&, bool, const Callback<>&) {
    NOT_BUILT("UIAdventurerGuideRewardWindow::SetupIndividualWindow");
}
void UIAdventurerGuideRewardWindow::SetupBulkWindow(const Items&, bool, const Callback<>&) {
    NOT_BUILT("UIAdventurerGuideRewardWindow::SetupBulkWindow");
}

COMPONENT(UIAdventurerGuideRewardWindow);
