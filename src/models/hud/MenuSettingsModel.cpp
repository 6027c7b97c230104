#include "MenuSettingsModel.h"

#include "protocol/Enums.h"
#include "protocol/menu_item_struct.h"

namespace Norwend::Models {

// An entry of which nothing is said is there.
std::uint32_t MenuSettingsModel::StateOf(std::uint32_t category) const {
    std::uint32_t state = Network::mission_protocol::enum_menuitem_state::available;
    for (const auto& item : MenuStruct.items)
        if (item.category == category)
            state = item.state;
    return state;
}

}  // namespace Norwend::Models
