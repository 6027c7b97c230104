#include "UIStoryStartEndWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIStoryStartEndWindow);

void UIStoryStartEndWindow::SetupStart(const NorwendData::CharacterStoryData&, OPEN_STATUS) {
    NOT_BUILT("UIStoryStartEndWindow::SetupStart");
}
void UIStoryStartEndWindow::SetupEnd(const NorwendData::CharacterStoryData&) {
    NOT_BUILT("UIStoryStartEndWindow::SetupEnd");
}
