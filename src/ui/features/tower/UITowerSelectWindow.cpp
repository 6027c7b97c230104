#include "UITowerSelectWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UITowerSelectWindow::Setup(
    const std::vector<Norwend::Network::mission_protocol::tower_schedule_data_struct>& /*schedules*/) {
    NOT_BUILT("UITowerSelectWindow::Setup");
}

COMPONENT(UITowerSelectWindow);
