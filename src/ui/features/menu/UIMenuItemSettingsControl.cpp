/*
 * Shows or hides menu entries by the state that the settings model holds for their category, once
 * on showing and again on each update of the model.
 */
#include "UIMenuItemSettingsControl.h"

#include "engine/ComponentType.h"
#include "models/hud/MenuSettingsModel.h"
#include "protocol/enum_menuitem_state.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIMenuItemSettingsControl);

using Norwend::Models::MenuSettingsModel;
using State = Norwend::Network::mission_protocol::enum_menuitem_state;

void UIMenuItemSettingsControl::OnShown() {
    Follow(MenuSettingsModel::Get().OnUpdateMenu, &UIMenuItemSettingsControl::OnUpdateMenu);
    OnUpdateMenu(MenuSettingsModel::Get());
}

void UIMenuItemSettingsControl::OnUpdateMenu(MenuSettingsModel& model) {
    for (const auto& entry : ItemList) {
        const std::uint32_t state = model.StateOf(entry.Category);
        // With a state other than these two the entry keeps the visibility it had before.
        if (state == State::available || state == State::unusable)
            UIUtility::SetActive(entry.ItemRoot, state == State::available);
    }
}
