#include "UIMenuItemSettingsControl.h"

#include "engine/ComponentType.h"
#include "models/hud/MenuSettingsModel.h"
#include "protocol/Enums.h"
#include "protocol/menu_item_struct.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIMenuItemSettingsControl);

using Norwend::Models::MenuSettingsModel;
using State = Norwend::Network::mission_protocol::enum_menuitem_state;

void UIMenuItemSettingsControl::OnShown() {
    Follow(MenuSettingsModel::Get().OnUpdateMenu, &UIMenuItemSettingsControl::OnUpdateMenu);
    OnUpdateMenu(MenuSettingsModel::Get());
}

// The last word on an entry counts; one of which nothing is said is there.
void UIMenuItemSettingsControl::OnUpdateMenu(MenuSettingsModel& model) {
    for (const auto& entry : ItemList) {
        std::uint32_t state = State::available;
        for (const auto& item : model.MenuStruct.items)
            if (item.category == entry.Category)
                state = item.state;
        if (state == State::available || state == State::unusable)
            UIUtility::SetActive(entry.ItemRoot, state == State::available);
    }
}
