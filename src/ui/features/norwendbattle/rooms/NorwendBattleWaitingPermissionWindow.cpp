#include "NorwendBattleWaitingPermissionWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

COMPONENT(NorwendBattleWaitingPermissionWindow);

void NorwendBattleWaitingPermissionWindow::OnShown() {
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    if (!network)
        return;
    Follow(network->GetReceiver().A2C_response_norwendbattle_room_join, &NorwendBattleWaitingPermissionWindow::Close);
    Follow(network->GetReceiver().A2C_reconnect_address, &NorwendBattleWaitingPermissionWindow::Close);
}
// The server leads him back.
void NorwendBattleWaitingPermissionWindow::OnClickGiveUp() {
    Norwend::Zoz::NetworkManager::SenderCL(
        [](auto& sender) { sender.C2T_norwendbattle_room_leave(Norwend::Models::UserInfoModel::Get().AccountId); });
}
