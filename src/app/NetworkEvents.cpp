/*
 * Connects NetworkManager's hooks to the game. Listen gives it the offline check and subscribes to
 * connecting and failing; a failure opens a dialog, whose end decides whether the caller's onRead
 * runs.
 */
#include "NetworkEvents.h"

#include "app/GameMainObject.h"
#include "app/TitleScene.h"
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
    // Kept to tell a title that was already there from one that came under the open message. With
    // no title at the end, onRead runs for any result; with the same title, only on Success; with
    // a new one, not at all.
    const Ref<TitleScene> before = TitleScene::GetInstance();
    const auto end = [onRead, before](CommonDialog::Result result, CommonDialog::ButtonType::Value,
                                      CommonDialog& dialog) {
        // Whatever takes the message away, the player can't stay in a world without a server. The title that has come
        // below the message he keeps.
        const Ref<TitleScene> now = TitleScene::GetInstance();
        if (!now || (result == CommonDialog::Result::Success && now == before))
            onRead();
        dialog.Close();
    };
    CommonDialogManager::OpenOk(text, {this, end}, true);
}

bool NetworkManager::ConnectServer() {
    return ConnectServer(GameMainObject::ActionSvHost(), GameMainObject::ActionSvPort());
}

}  // namespace Norwend::Zoz
