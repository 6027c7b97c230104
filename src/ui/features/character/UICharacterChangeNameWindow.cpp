#include "UICharacterChangeNameWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterChangeNameWindow);

void UICharacterChangeNameWindow::SetUp(const Shared<Character>&, const std::string&,
                                        const Callback<const std::string&>&) {
    NOT_BUILT("UICharacterChangeNameWindow::SetUp");
}
