/*
 * Closes the waiting window on whichever comes first, the answer to the join request or a
 * reconnect address; giving up only asks to leave the room and doesn't close the window itself.
 */
#include "NorwendBattleWaitingPermissionWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/DispatcherClient.h"

COMPONENT(NorwendBattleWaitingPermissionWindow);

void NorwendBattleWaitingPermissionWindow::OnShown() {
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    if (!network)
        return;
    // Close runs on the answer whatever its result, so a refusal ends the wait too.
    Follow(network->GetReceiver().A2C_response_norwendbattle_room_join, &NorwendBattleWaitingPermissionWindow::Close);
    Follow(network->GetReceiver().A2C_reconnect_address, &NorwendBattleWaitingPermissionWindow::Close);
}
// The server leads him back.
void NorwendBattleWaitingPermissionWindow::OnClickGiveUp() {
    Norwend::Models::NorwendBattleModel::LeaveRoom();
}
