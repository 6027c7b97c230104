#include "UIEventEnemyLibraryEnemyListWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEventEnemyLibraryEnemyListWindow::UpdateEnemyList(std::uint32_t) {
    NOT_BUILT("UIEventEnemyLibraryEnemyListWindow::UpdateEnemyList");
}

COMPONENT(UIEventEnemyLibraryEnemyListWindow);
