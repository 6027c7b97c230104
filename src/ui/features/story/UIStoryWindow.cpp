#include "UIStoryWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIStoryWindow);

void UIStoryWindow::OpenStoryWindow(const NorwendData::CharacterData&, Tab, const Callback<>&) {
    NOT_BUILT("UIStoryWindow::OpenStoryWindow");
}
