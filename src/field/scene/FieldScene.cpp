#include "FieldScene.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Until.h"
#include "masterdata/lookups/Maps.h"
#include "models/Listeners.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/windows/PlainWindow.h"
#include "ui/windows/UIAreaTimeoutMessageWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

// Until there is a field, a plain window tells that the player has come to it, and opens his menu.
class PlainField : public PlainWindow {
    void OnFrame() override { TemporirityDisplay(!WindowManager::IsActivedMenu()); }
    void OnClickGameMenu() {
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
    }
    Handler onClickGameMenu_{"OnClickGameMenu", this, &PlainField::OnClickGameMenu};
};

bool FieldScene::IsInEliteDungeon() const {
    using enum InternalStateType;
    const bool isInField =
        internalState == AreaInitalize || internalState == AreaBlockMove || internalState == AreaScene;
    return isInField && WorldAreaTableHelper::IsEliteArea(Models::UserInfoModel::Get().MasterAreaCode());
}
bool FieldScene::IsPlayingEventScene() const {
    return NOT_BUILT("FieldScene::IsPlayingEventScene");
}
void FieldScene::OnRemoved() {
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->FinalizeManager();
    Models::Listeners::DetachField();
    RemoveInstance();
}
void FieldScene::ClearSpecialSceneFlag() {
    UIDrama::IsDramaMode = false;
}
void FieldScene::PlayEventScene(std::uint64_t, const Callback<>& onResult, bool, bool, bool) {
    NOT_BUILT("FieldScene::PlayEventScene");
    onResult();  // whoever waits for its end goes on
}

std::string FieldScene::GetCurrentBlockName() const {
    const auto& user = Models::UserInfoModel::Get();
    const auto block =
        BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
    return OrEmpty(block).blockName.Str();
}
void FieldScene::OnRecvBattleInitialize(const Network::mission_protocol::battle_initialize_base_struct&,
                                        const Network::mission_protocol::battle_self_playerinformation_struct&,
                                        const Network::mission_protocol::battle_join_info_struct&) {
    NOT_BUILT("FieldScene::OnRecvBattleInitialize");
}
bool FieldScene::HasLimitTime() const {
    const auto area = WorldAreaTableHelper::Get(Models::UserInfoModel::Get().MasterAreaCode());
    return area && area->limitTime != 0;
}
void FieldScene::StartOfflineInitializeArea() {
    NOT_BUILT("FieldScene::StartOfflineInitializeArea");
}
void FieldScene::OnLeaveAreaLimitedTime(std::uint32_t /*dummy*/) {
    UIAreaTimeoutMessageWindow::OpenAreaTimeoutMessageWindow();
}
void FieldScene::ResponseLeaveAreaLimitedTime() {
    const auto network = NetworkManager::GetInstance();
    if (const auto sender = network ? network->GetSender() : nullptr)
        sender->C2A_response_leave_area_limited_time(0);
}

Routine FieldScene::Enter() {
    NOT_BUILT("FieldScene::Enter");
    if (GameMainObject::IsOfflineMode()) {
        isInitialized_ = true;
        NorwendSceneManager::RequestLoadFinish();
        co_return;
    }
    Models::Listeners::AttachField();
    Models::AccountModel::Get().RequestFieldSceneReady();
    const auto network = NetworkManager::GetInstance();
    network->GetReceiver().A2C_notify_leave_area_limited_time.Add(this, &FieldScene::OnLeaveAreaLimitedTime);
    co_await Until([&] { return network->IsInitialized(); });
    isInitialized_ = true;
    CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
    CharacterLibraryManager::GetInstance()->InitializeManager();
    CharacterLibraryManager::GetInstance()->InitializeCharacterLibrary();
    auto& window = Build<PlainField>(GetObject(), "The field");
    window.ActionOnClosed =
        WindowChangeAction(this, [](WindowBase&) { NetworkManager::GetInstance()->DisconnectServer(); });
    NorwendSceneManager::RequestLoadFinish();
}

}  // namespace Norwend::Zoz

COMPONENT(Norwend::Zoz::PlainField);
COMPONENT(Norwend::Zoz::FieldScene);
