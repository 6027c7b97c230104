#include "UIEnigmaEnemyInformationWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEnigmaEnemyInformationWindow);

void UIEnigmaEnemyInformationWindow::SetUp(std::uint32_t) {
    NOT_BUILT("UIEnigmaEnemyInformationWindow::SetUp");
}
