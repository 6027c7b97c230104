#include "UIMenuTutorialButton.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIMenuTutorialButton);

void UIMenuTutorialButton::SetUp(const std::string&) {
    NOT_BUILT("UIMenuTutorialButton::SetUp");
}
