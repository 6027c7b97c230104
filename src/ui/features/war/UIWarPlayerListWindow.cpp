#include "UIWarPlayerListWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIWarPlayerListWindow::ShowPlayerList(
    const std::string& /*groupName*/, std::uint32_t /*species*/,
    const std::vector<Norwend::Network::mission_protocol::war_group_member_struct>& /*members*/) {
    NOT_BUILT("UIWarPlayerListWindow::ShowPlayerList");
}

COMPONENT(UIWarPlayerListWindow);
