/*
 * Stores the field menu as a whole each time the server sends it, tells listeners, and looks up
 * the state of single entries on request.
 */
#include "MenuSettingsModel.h"

#include "protocol/DispatcherClient.h"
#include "protocol/enum_menuitem_state.h"
#include "protocol/menu_item_struct.h"

namespace Norwend::Models {

MenuSettingsModel::MenuSettingsModel() {
    On(&DispatcherClient::A2C_update_menu, &MenuSettingsModel::OnRecvUpdateMenu);
}

// An entry of which nothing is said is there.
std::uint32_t MenuSettingsModel::StateOf(std::uint32_t category) const {
    std::uint32_t state = Network::mission_protocol::enum_menuitem_state::available;
    // Runs on after a match, so a later item of the same category overrides an earlier one.
    for (const auto& item : MenuStruct.items)
        if (item.category == category)
            state = item.state;
    return state;
}

}  // namespace Norwend::Models
