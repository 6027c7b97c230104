/*
 * Sends a client the menu mode that players holds for him, once when it asks for its initial data
 * and again, for everybody connected, as soon as the mode line has read another value into
 * players.menuMode.
 */
#include "localworld/Topic.h"
#include "protocol/field_menu_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Which game menu the player sees.
class Menu : public Topic {
public:
    explicit Menu(Players& players) : Topic(players, "menu") {
        On(&DispatcherServer::C2A_request_initialize_data, &Menu::Tell);
        Line("mode NUMBER", "everybody gets this game menu: 0 (the tutorial's) to 3", &Menu::SetMode);
    }

private:
    void Tell(Player& player) {
        field_menu_struct menu;
        menu.mode = players.MenuModeOf(player);
        player.sender.A2C_update_menu(menu);
    }
    void SetMode(std::istream& rest) {
        rest >> players.menuMode;
        for (Player* player : players.Connected())
            Tell(*player);
    }
};
TOPIC(Menu);

}  // namespace LocalWorld
