#include "UIEventBonusWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEventBonusWindow);

void UIEventBonusWindow::Play(Ptr<const NorwendData::EventBonusData>, const Items&, std::uint32_t, bool) {
    NOT_BUILT("UIEventBonusWindow::Play");
}
void UIEventBonusWindow::OnClickSkip() {
    NOT_BUILT("UIEventBonusWindow::OnClickSkip");
}
