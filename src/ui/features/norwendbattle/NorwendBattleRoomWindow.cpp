/*
 * Makes the room window known to the engine as a component, and defines how it takes a room.
 */
#include "NorwendBattleRoomWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(NorwendBattleRoomWindow);

void NorwendBattleRoomWindow::SetupRoomInfo(const Norwend::Network::mission_protocol::norwendbattle_room_struct&, bool,
                                            bool) {
    NOT_BUILT("NorwendBattleRoomWindow::SetupRoomInfo");
}
