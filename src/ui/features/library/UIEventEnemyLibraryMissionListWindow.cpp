#include "UIEventEnemyLibraryMissionListWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEventEnemyLibraryMissionListWindow::UpdateMissionList(std::uint32_t, std::uint64_t, std::uint32_t) {
    NOT_BUILT("UIEventEnemyLibraryMissionListWindow::UpdateMissionList");
}

COMPONENT(UIEventEnemyLibraryMissionListWindow);
