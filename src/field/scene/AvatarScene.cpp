/*
 * Runs the scene in which the player makes an avatar or changes one, from the server's request to
 * the return to the field. SetUp builds it behind the loading screen, and OnAvatarSetupCompleted
 * then sends the result, either through Create or through Remake. A created avatar ends the scene
 * through the lost connection, in OnDisconnected, while a changed one ends it through Leave on the
 * same connection. isCreating_ links the two halves: it tells OnDisconnected whether the
 * disconnection belongs to a creation. The handles setUp_, remake_ and end_ let one routine stop
 * or hold off another.
 */
#include "AvatarScene.h"

#include <bit>

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Log.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/AttributionHandler.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/chat/ChatLogModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "sound/SoundManager.h"
#include "ui/features/avatar/UIAvatarSetup.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using Models::SenderClient;
using Models::UserFlagKey;
using Models::UserFlagModel;
using Result = Network::mission_protocol::enum_result_state;

AvatarScene::AvatarScene(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::L2C_request_setting_avatar, &AvatarScene::OnRecvRequestSettingAvatar);
    On(&Server::A2C_response_create_avatar, &AvatarScene::OnRecvCreateAvatar);
    On(&Server::A2C_response_recreate_avatar, &AvatarScene::OnRecvRecreateAvatar);
}
// A lost connection may have ended the makeover: the next login would take itself for a part of it.
AvatarScene::~AvatarScene() {
    if (const auto manager = AvatarSetupBlockManager::GetInstance())
        manager->OnRemoveReceiver();
    AvatarSetupBlockManager::SetInstance(nullptr);
}

// ---- The way there

void AvatarScene::OnRecvRequestSettingAvatar() {
    // Set before the scene is there, so that a disconnection during the setup already leads to
    // OnDisconnected's cleanup.
    isCreating_ = true;
    SettingAvatarCustomScene(SelectMode::Initial);
}
void AvatarScene::SettingAvatarCustomScene(SelectMode mode) {
    if (IsAvatarScene())
        return;
    NetworkManager::GetInstance()->OnDisconnectedActionServer.Add(this, &AvatarScene::OnDisconnected);
    // The instance has to be there before SetUp starts, which reads it in its first lines. The
    // building of an area is stopped and its queue emptied first, so that no field is built
    // alongside this scene.
    AvatarSetupBlockManager::SetInstance(Shared<AvatarSetupBlockManager>::Make());
    scene_.StopInitializeRoutine();
    scene_.Areas->ClearQueues();
    setUp_ = scene_.Start(SetUp(mode));
}

Routine AvatarScene::SetUp(SelectMode mode) {
    const auto scenes = NorwendSceneManager::GetInstance();
    const auto manager = AvatarSetupBlockManager::GetInstance();
    co_await scenes->FadeAndPlayLoading(std::nullopt, true);
    scenes->SetLoadingProgress(0.4f, false);
    // Waits for the loading screen above, so that the player doesn't see the old area being taken
    // down.
    if (scene_.IsAreaScene())
        scene_.Areas->FinalizeArea();
    WindowManager::Close(WindowIndex::ChatWindow);
    Models::ChatLogModel::Get().ChatWindowOpend = false;
    SoundManager::GetInstance()->IsDisabledSeCulling = false;
    manager->InitializeManager(mode);
    constexpr std::uint32_t kMusic = 1, kNoBlock = 0xffffffff;
    // A map id of 0 means that none is set: the scene goes on without loading one, and leaves a
    // warning in the log.
    if (const std::uint32_t map = GameSettingsHelper::AvatarSelectAreaMapId())
        co_await BlockManager::GetInstance()->ReloadBlockData(map, kMusic, kNoBlock, std::nullopt, true);
    else
        Log::Warning("there is no map to choose an avatar on");
    scenes->SetLoadingProgress(0.8f, false);
    co_await manager->InitializeAvatarSetupBlockCharacter();
    scenes->SetLoadingProgress(0.99f, false);
    co_await manager->WaitAllAvatarLoad();
    manager->InitializeAvatarSetupBlockCamera();
    // Hooked up after all avatars have loaded, so that no result is taken from a half-built scene.
    manager->OnAvatarSetupCompletedAction.Add(this, &AvatarScene::OnAvatarSetupCompleted);
    co_await scenes->FadeAndStopLoading();
}

// ---- What the player has made

static Ref<UIAvatarSetup> Window() {
    return WindowManager::GetWindow<UIAvatarSetup>();
}
static void StopWaiting() {
    if (const auto window = Window())
        window->SetIsWaitingCreateAccount(false);
}

void AvatarScene::OnAvatarSetupCompleted(bool isFirstCreate, const Avatar& avatar) {
    // With nobody to send to, no answer would come to end the window's waiting.
    if (!NetworkManager::ExistSender())
        return StopWaiting();
    if (!avatar.IsCustomizableAvatar())
        return Create(isFirstCreate, avatar);
    // An unchanged name becomes an empty string, which tells Remake to leave out the renaming.
    const std::string name = avatar.InventoryInfo->Name != avatar.Params.name ? avatar.Params.name : "";
    remake_ = scene_.Start(Remake(avatar.InventoryInfo->Serial, name, avatar.Params.GetAvatarIndexArray()));
}
// The server gives it what it carries, and leads on: the scene ends with this connection.
void AvatarScene::Create(bool isFirstCreate, const Avatar& avatar) {
    // The server's answer to a creation is a disconnection, and this makes OnDisconnected take it
    // for one.
    isCreating_ = true;
    AvatarSetupBlockManager::Parameters params = avatar.Params;
    // The avatar is const, so its parameters are copied. The slots have to be 0 before the index
    // array is read, or the look would carry them.
    params.Slot1 = params.Slot2 = 0;
    const Codes look = params.GetAvatarIndexArray();
    if (isFirstCreate)
        return Models::AccountModel::Get().CreateAvatar(params.name, params.species, look);
    Models::AccountModel::Get().ResetInitializeDataSyncTime();
    Send([&](SenderClient& sender) { sender.C2A_request_recreate_avatar(params.name, params.species, look); });
}
static bool HasWorked(const Models::Answer& answer) {
    return answer.Worked({{Result::error_ngword, "DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"}},
                         "DIC_AVATAR_SETUP_AVATAR_UPDATE_FAILED");
}
// The name first, where it is another one.
Routine AvatarScene::Remake(std::uint32_t serial, std::string name, Codes look) {
    // The name and the look come by value, as the routine lives on after the call that started it
    // has returned.
    if (!name.empty()) {
        const Models::Answer named = Models::InventoryRequests::RequestUpdateCharacterName(serial, name);
        co_await named;
        // A refused name ends it here: the look isn't sent, and the window is free for another
        // try.
        if (!HasWorked(named))
            co_return StopWaiting();
    }
    const Models::Answer worn = Models::InventoryRequests::RequestUpdateAvatar(serial, look);
    co_await worn;
    StopWaiting();
    if (HasWorked(worn))
        FinishAvatarScene();
}

void AvatarScene::Refuse(std::uint32_t result, const char* otherKey, const Callback<>& onOk) {
    // A refused name gets no action on OK, so the player stays in the scene and can choose
    // another. With other errors onOk runs.
    const bool isName = result == static_cast<std::uint32_t>(Result::error_ngword);
    StopWaiting();
    CommonDialogManager::Open_Ok(TextOf(isName ? "DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG" : otherKey),
                                 isName ? Callback<>() : onOk);
}
void AvatarScene::OnRecvCreateAvatar(std::uint32_t result) {
    // Success needs nothing here, as the disconnection that follows it carries on in
    // OnDisconnected.
    if (NetworkManager::IsError(result))
        Refuse(result, "DIC_AVATAR_SETUP_ERROR_INJUSTICE_PARAM", {this, [] {
                                                                      NetworkManager::GetInstance()->DisconnectServer();
                                                                      GameMainObject::GoToTitle();
                                                                  }});
}
void AvatarScene::OnRecvRecreateAvatar(std::uint32_t result) {
    if (!NetworkManager::IsError(result))
        return;
    // The creation has failed, so a later disconnection mustn't count as its end.
    isCreating_ = false;
    Refuse(result, "DIC_AVATAR_SETUP_ERROR_INJUSTICE_PARAM");
}

// ---- The way back

static int GetCreatedAvatorCount() {
    // The flag holds a bit for each created avatar, so the set bits are counted: a value of 11,
    // binary 1011, gives 3. std::popcount takes unsigned types only, hence the cast.
    const auto created =
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexAvatarCreated);
    return std::popcount(static_cast<std::uint64_t>(created));
}
void AvatarScene::OnDisconnected(const std::string& reason) {
    // Reads and clears the mark in one step, so that one creation is handled once and other
    // disconnections are passed over.
    if (!std::exchange(isCreating_, false))
        return;
    const bool isCreated = reason == NetworkManager::DisconnectResultAtChange;
    if (isCreated)
        AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::CreateCharacter,
                                       std::to_string(GetCreatedAvatorCount()));
    StopWaiting();
    // The setup may still be under way. It stops before the teardown starts, or both would work on
    // the same manager.
    setUp_.Stop();
    end_ = scene_.Start(FinalizeAvatarScene());
    if (!isCreated)
        GameMainObject::GoToTitle();
}

Routine AvatarScene::FinalizeAvatarScene() {
    // A running request would otherwise come back to a scene that is being taken down.
    remake_.Stop();
    if (const auto manager = AvatarSetupBlockManager::GetInstance())
        co_await manager->FinalizeManager();
}
void AvatarScene::FinishAvatarScene() {
    // Keeps to one ending at a time. Leave runs under end_ and not inside Remake, because
    // FinalizeAvatarScene stops remake_ and would cut off its own caller.
    if (!end_.IsRunning())
        end_ = scene_.Start(Leave());
}
Routine AvatarScene::Leave() {
    co_await FadeManager::FadeOutAndWait();
    co_await FinalizeAvatarScene();
    // Comes last: the data for the field is asked for when the screen is dark and the avatar scene
    // is gone.
    Send([](SenderClient& sender) { sender.C2A_request_initialize_data(0); });
}

}  // namespace Norwend::Zoz
