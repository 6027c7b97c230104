#pragma once
#include "models/Model.h"
#include "protocol/field_menu_struct.h"

namespace Norwend::Models {

// Which entries the server gives to the field's menu.
class MenuSettingsModel : public Model<MenuSettingsModel> {
public:
    MenuSettingsModel();

    Event<MenuSettingsModel&> OnUpdateMenu;
    Network::mission_protocol::field_menu_struct MenuStruct;

    static std::uint32_t MenuMode() { return Get().MenuStruct.mode; }  // an enum_menumode
    std::uint32_t StateOf(std::uint32_t category) const;               // an enum_menuitem_state; the last word counts
    void Refresh() override { OnUpdateMenu.Raise(*this); }

private:
    void OnRecvUpdateMenu(const Network::mission_protocol::field_menu_struct& menu) {
        MenuStruct = menu;
        Refresh();
    }
};

}  // namespace Norwend::Models
