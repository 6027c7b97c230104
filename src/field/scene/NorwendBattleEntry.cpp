#include "NorwendBattleEntry.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "core/ServerTime.h"
#include "core/assets/ResourcesManager.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/NorwendBattleCameraControl.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BlockData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/Listeners.h"
#include "models/login/UserInfoModel.h"
#include "models/map/NavMeshModel.h"
#include "protocol/DispatcherClient.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/norwendbattle/NorwendBattleCountDownWindow.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using State = FieldScene::InternalStateType;
using RendererDisableFlag = CameraUtil::RendererDisableFlag;

NorwendBattleEntry::NorwendBattleEntry(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_areaserver_connected, &NorwendBattleEntry::OnAreaServer);
    On(&Server::T2C_norwendbattle_initialize, &NorwendBattleEntry::OnInitialize);
    On(&Server::T2C_norwendbattle_initialize_visitor, &NorwendBattleEntry::OnInitializeVisitor);
    On(&Server::T2C_norwendbattle_initialize_participation, &NorwendBattleEntry::OnInitializeParticipation);
}
// The models hear of the area from its first message on.
void NorwendBattleEntry::OnAreaServer() {
    if (const auto battle = NorwendBattleManager::GetInstance(); battle && battle->onLeaveNorwendBattleField)
        Models::Listeners::AttachAfterNorwendBattle();
}
void NorwendBattleEntry::SetNorwendBattleStandbyScene() {
    scene_.SetInternalState(State::NorwendBattleStandBy);
}

void NorwendBattleEntry::OnInitialize(std::uint32_t gameCode, const std::string& battleKey,
                                      const std::vector<eventlocation_struct>& eventLocations,
                                      const std::vector<norwendbattle_team_information_struct>& teams,
                                      const std::vector<norwendbattle_player_struct>& players,
                                      const std::vector<norwendbattle_norwend_struct>& norwends,
                                      const std::vector<norwendbattle_npc_struct>& npcs) {
    Field field;
    field.gamecode = gameCode;
    field.eventlocations = eventLocations;
    field.teams = teams;
    field.players = players;
    field.norwends = norwends;
    field.npcs = npcs;
    Begin(battleKey, field, false);
}
void NorwendBattleEntry::OnInitializeVisitor(std::uint32_t, std::uint32_t teamId, const Field& field) {
    Begin("", field, true, teamId);
}
void NorwendBattleEntry::OnInitializeParticipation(std::uint32_t gameCode, const std::string& battleKey,
                                                   const Field& field) {
    Field known = field;
    known.gamecode = gameCode;
    Begin(battleKey, known, false);
}

void NorwendBattleEntry::Stop() {
    build_.Stop();
    isLoading_ = false;
}
void NorwendBattleEntry::OnBattleEnd() {
    if (!isLoading_)
        return;
    Stop();
    Show();
    scene_.SetInternalState(State::NorwendBattleScene);
}

// ---- How it is built

void NorwendBattleEntry::Begin(const std::string& battleKey, const Field& field, bool isVisitor,
                               std::uint32_t watchedTeam) {
    if (!NorwendBattleTableHelper::GetNorwendBattleGameData(field.gamecode))
        return;
    CommunicationWaiting::ForceClose();
    scene_.StopInitializeRoutine();
    scene_.Areas->ClearQueues();
    isLoading_ = true;
    build_ = scene_.Start(InitializeNorwendBattle(battleKey, field, isVisitor, watchedTeam));
}

static void SetProgress(float rate) {
    NorwendSceneManager::GetInstance()->SetKVBLoadingProgress(rate, false);
}
static void SetProgress(float from, float share, int index, int count) {
    if (count)
        SetProgress(from + share * static_cast<float>(index) / static_cast<float>(count));
}
void NorwendBattleEntry::LoadNorwendSucessful(int index, int count) {
    SetProgress(0.4f, 0.15f, index, count);
}
void NorwendBattleEntry::LoadMobSucessful(int index, int count) {
    SetProgress(0.55f, 0.35f, index, count);
}

Routine NorwendBattleEntry::InitializeNorwendBattle(std::string battleKey, Field field, bool isVisitor,
                                                    std::uint32_t watchedTeam) {
    constexpr double kPatience = 30;  // who joins a battle that goes on may be told of his Norwend later
    const auto battle = NorwendBattleManager::GetInstance();
    const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(field.gamecode);
    if (const auto wait = WaitUIProcessController::GetInstance()) {
        co_await wait->WaitForNextProcessStart(WindowIndex::Drama);
        UIDrama::Stop();
    }
    // Who has asked for something in such a window waits no more.
    Models::Listeners::DetachForNorwendBattle();
    battle->onLeaveNorwendBattleField = {battle.Get(), [] { Models::Listeners::AttachAfterNorwendBattle(); }};
    NorwendSceneManager::GetInstance()->PlayLoadingKVB(game);
    SetProgress(0.05f);
    battle->InitializeNorwendBattle(*game, battleKey, field, isVisitor, watchedTeam);
    FieldManager::GetInstance()->Battles->OnInitializeBattleImmediatelyFollowing();
    WindowManager::CreateAndOpen(WindowIndex::UINorwendBattleFieldUIControllPanel);
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, false);
    SetProgress(0.12f);
    scene_.SetInternalState(State::NorwendBattleinitialize);
    scene_.Areas->FinalizeArea();
    co_await LoadBlock(game);
    co_await battle->Areas->InitializeEventLocation(field.eventlocations);
    battle->Areas->SetOwners(field.areainfo);
    ResourcesManager::ReleaseAllResources(false);
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleFieldMenu);
    co_await Until([] {
        const auto display = WindowManager::GetWindow(WindowIndex::NorwendBattleFieldMenu);
        return display && display->IsOpen();
    });
    OpenDisplay(isVisitor);

    SetProgress(0.4f);
    const Callback<int, int> onNorwend(this, &NorwendBattleEntry::LoadNorwendSucessful);
    const Callback<int, int> onMob(this, &NorwendBattleEntry::LoadMobSucessful);
    co_await battle->Fighters->CreateAllNorwend(onNorwend);
    co_await battle->Fighters->CreateAllMobs(onMob);
    SetProgress(0.9f);
    UIDrama::Stop();
    if (!isVisitor && !co_await Until([&] { return static_cast<bool>(battle->SelfBattleCharacter); }, kPatience)) {
        CommonDialogManager::OpenOk(TextOf("DIC_TOWERMENU_ERROR_UNKNOWN"),
                                    CommonDialogManager::InAnyCase(&GameMainObject::GoToTitle), true);
        co_return;
    }
    if (auto* camera = CameraUtil::GetCameraControl()) {
        camera->SetTargetObject(battle->GetCameraLookTargetObject().Get());
        camera->InitializeCameraPosition();
    }
    SetProgress(0.99f);
    bool isAnswered = false;
    const Waiter waiter;
    NetworkManager::GetInstance()->ServerTime()->RequestSendPing({&waiter, [&] { isAnswered = true; }});
    co_await Until([&] { return isAnswered; });
    if (!isVisitor) {
        RequestSendJoinReady();
        co_return;
    }
    battle->OnVisitStart();
    co_await Open(std::nullopt);
}

// Before anybody is there.
void NorwendBattleEntry::OpenDisplay(bool isVisitor) {
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    if (!menu)
        return;
    menu->InitializeHpBossBar(nullptr);
    if (!isVisitor)
        return;
    menu->Setup(nullptr);
    menu->InitialazeMiniMap(BlockManager::GetInstance()->NowBlockMapID);
}

Routine NorwendBattleEntry::LoadBlock(Ptr<const Game> game) {
    auto& user = Models::UserInfoModel::Get();
    SoundManager::GetInstance()->IsDisabledSeCulling = true;
    SoundManager::PlayStateBGM(static_cast<std::uint32_t>(game->bgmNormal));
    FieldManager::GetInstance()->OnInitializeArea();
    co_await Seconds(0.2f);
    ResourcesManager::ReleaseAllResources(true);
    SetProgress(0.2f);
    user.SetMasterAreaCode(game->areaCode);
    user.MasterAreaBlock = game->blockCode;
    const auto block = BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(game->areaCode, game->blockCode);
    if (!block) {
        FieldScene::OnLoadError("nobody knows the block of this battle");
        co_return;
    }
    co_await BlockManager::GetInstance()->ReloadBlockData(block->mapId, static_cast<std::uint32_t>(game->bgmNormal),
                                                          block->blockId, BlockManager::CacheTypeBattle, true);
    SetProgress(0.33f);
    bool isWalkable = false;
    const Waiter waiter;
    Models::NavMeshModel::Get().ApplyNavMeshData(block->mapId, {&waiter, [&] { isWalkable = true; }});
    co_await Until([&] { return isWalkable; });
}

// ---- How it opens

void NorwendBattleEntry::RequestSendJoinReady() {
    NorwendBattleManager::GetInstance()->Round->OnSelfRoundReady({this, &NorwendBattleEntry::OnStartCountDown});
}
void NorwendBattleEntry::OnStartCountDown(std::uint64_t startTime, std::uint64_t) {
    const auto now = NetworkManager::GetInstance()->ServerTime()->Now();
    build_ = scene_.Start(Open((static_cast<std::int64_t>(startTime) - static_cast<std::int64_t>(now)) / 1000));
}
void NorwendBattleEntry::Show() {
    isLoading_ = false;
    SetProgress(1);
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);
    scene_.Arrival->OnScreenFadeIn();
}
Routine NorwendBattleEntry::Open(std::optional<std::int64_t> secondsLeft) {
    const auto battle = NorwendBattleManager::GetInstance();
    Show();
    if (secondsLeft) {
        if (auto* camera = CameraUtil::Control<NorwendBattleCameraControl>())
            camera->InitializeShakeController();
        if (const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>())
            menu->InitialazeMiniMap(BlockManager::GetInstance()->NowBlockMapID);
        NorwendBattleCountDownWindow::OpenStartCountDown(*secondsLeft, TextOf("DIC_ENIGMA_UNTIL_START_TIME"),
                                                         {battle->Round.get(), &NorwendBattleRound::OnRoundStart});
        WindowManager::CreateAndOpen(WindowIndex::UINorwendBattleDamageNotifyWindow);
    }
    co_await NextFrame();
    scene_.SetInternalState(State::NorwendBattleScene);
    battle->SetCurrentCameraMode(secondsLeft ? NorwendBattleCameraMode::NormalPlay
                                             : NorwendBattleCameraMode::FollowWatch);
    if (secondsLeft)
        TryRunBattleStartShowCameraWork(*secondsLeft);
}

// A boss shows itself, and whom it threatens.
void NorwendBattleEntry::TryRunBattleStartShowCameraWork(std::int64_t secondsLeft) {
    constexpr std::uint64_t raid_ai_code = 20005;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    if (!menu || static_cast<float>(secondsLeft) <= GameSettingsHelper::NorwendBattleStartShowMaxTime() ||
        OrEmpty(battle->CurrentGameData).gameMode != NorwendData::NorwendBattleGameMode::Boss)
        return;
    const auto raid = battle->FieldAICharacters.First(
        [](const auto& one) { return one->AICharacterData && one->AICharacterData->code == raid_ai_code; });
    const auto boss = battle->FieldAICharacters.First([](const auto& one) { return one->IsBoss(); });
    if (raid)
        menu->RequestBattleStartShow(*raid->BattleData, boss ? boss->BattleData : nullptr);
}

}  // namespace Norwend::Zoz
