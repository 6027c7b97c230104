#include "UIBattleJoinWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIBattleJoinWindow);

void UIBattleJoinWindow::SetUp(bool, bool) {
    NOT_BUILT("UIBattleJoinWindow::SetUp");
}
