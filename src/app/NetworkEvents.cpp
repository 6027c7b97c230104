#include "NetworkEvents.h"

#include "app/GameMainObject.h"
#include "models/login/UserInfoModel.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Zoz {

void NetworkEvents::Listen(NetworkManager& network) {
    network.isOffline = {this, [] { return GameMainObject::IsOfflineMode(); }};
    network.OnConnecting.Add(this, &NetworkEvents::OnConnecting);
    network.OnFailed.Add(this, &NetworkEvents::OnFailed);
}

void NetworkEvents::OnConnecting() {
    NetworkManager::GetInstance()->RigsterOnUpdateFunction(&Models::UserInfoModel::Get(),
                                                           &Models::UserInfoModel::OnUpdateSendUserActiveState);
}

void NetworkEvents::OnFailed(const std::string& text, const Callback<>& onRead) {
    CommonDialogManager::Open_Ok(text, onRead, true);
}

bool NetworkManager::ConnectServer() {
    return ConnectServer(GameMainObject::ActionSvHost(), GameMainObject::ActionSvPort());
}

}  // namespace Norwend::Zoz
