/*
 * Takes the player from the field, an avatar scene or a story into a battle, and then opens it.
 * The server's announcements and Begin lead to Build, which Start runs as a routine on the scene
 * in place of any initialization under way. Build first switches the shared managers to the new
 * battle, then hides the view, takes down the old scene, loads map, characters and display, and
 * tells the server that it is ready. Fades and countdown run in routines of their own, so a
 * countdown may arrive early and waits until the display is up. Stop ends them all and undoes what
 * a half-finished build has left.
 */
#include "BattleEntry.h"

#include "app/NorwendSceneManager.h"
#include "battle/party/ActionPreloader.h"
#include "battle/party/BattleCourse.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/BattlePlayers.h"
#include "battle/party/Fighters.h"
#include "core/GameTime.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/RaidManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Towers.h"
#include "models/GameDateTimeManager.h"
#include "models/chat/ChatLogModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/quest/UIQuestProgressNotificationWindow.h"
#include "ui/features/war/UIWarBattleStart.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using State = FieldScene::InternalStateType;
using RendererDisableFlag = CameraUtil::RendererDisableFlag;

// Four messages announce a battle and end in the same build, one refuses a visit, and three steer
// the countdown and the fades.
BattleEntry::BattleEntry(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_battle_initialize, &BattleEntry::OnRecvBattleInitialize);
    On(&Server::A2C_battle_enigma_initialize, &BattleEntry::OnRecvBattleEnigmaInitialize);
    On(&Server::A2C_battle_raid_initialize, &BattleEntry::OnRecvBattleRaidInitialize);
    On(&Server::A2C_battle_visit_initialize, &BattleEntry::OnRecvBattleVisitInitialize);
    On(&Server::A2C_battle_visit_fail, &BattleEntry::OnRecvBattleVisitFail);
    On(&Server::A2C_battle_start_countdown, &BattleEntry::OnRecvBattleStartCountDown);
    On(&Server::A2C_battle_screen_fade_in, &BattleEntry::OnBattleScreenFadeIn);
    On(&Server::A2C_battle_screen_fade_out, &BattleEntry::OnBattleScreenFadeOut);
}

// ---- The kinds of battles

void BattleEntry::Start(Routine build) {
    // Stopped before the new routine starts, so that an older initialization does not go on
    // changing the scene beside it.
    scene_.StopInitializeRoutine();
    build_ = scene_.Start(std::move(build));
}
void BattleEntry::OnRecvBattleInitialize(const Battle& battle, const Self& self, const JoinInfo& joinInfo) {
    // Without a raid code the build also clears the raid data of an earlier battle.
    Start(InitializeBattle(battle, self, joinInfo, std::nullopt));
}
void BattleEntry::OnRecvBattleEnigmaInitialize(const Battle& battle, const Self& self, const JoinInfo& joinInfo,
                                               const area_data_struct&, const enigma_area_initialize_struct& enigma) {
    // The model is filled before the build starts, so the battle is built with the new enigma data
    // in place.
    Models::EnigmaModel::Get().OnInitializeEnigmaArea(enigma);
    OnRecvBattleInitialize(battle, self, joinInfo);
}
void BattleEntry::OnRecvBattleRaidInitialize(const Battle& battle, const Self& self, std::uint32_t raidCode) {
    Start(InitializeRaidBattle(battle, self, raidCode));
}
// Who only watches has nobody there.
void BattleEntry::OnRecvBattleVisitInitialize(const Battle& battle, std::uint32_t playerId, const JoinInfo& joinInfo) {
    // Only id and name are filled in. inbattle is left as it is by default, and the build later
    // reads it to tell a watcher from a fighter.
    Self self;
    self.playerinformation.playerid = playerId;
    if (const auto field = FieldManager::GetInstance(); field && field->Self)
        self.playerinformation.playername = field->Self->Name;
    OnRecvBattleInitialize(battle, self, joinInfo);
}
void BattleEntry::OnRecvBattleVisitFail(std::uint32_t result, std::uint32_t lastTouchNpcId) {
    // On autopilot no dialog interrupts the way: the mob that was touched last is excluded
    // instead.
    const auto autopilot = AutopilotManager::GetInstance();
    if (autopilot && autopilot->IsAutopilotActive())
        autopilot->ExcludeMob(lastTouchNpcId);
    else
        CommonDialogManager::Open_Ok(TextOf(result == enum_result_state::error_join_battle
                                                ? "DIC_BATTLE_VISITOR_NOT_BATTLE"
                                                : "DIC_BATTLE_VISIT_FAIL_DIALOG_MESSAGE"));
}

// ---- How one is built

void BattleEntry::Stop() {
    // Opening and fades can run long after the build is done, so they are stopped before asking
    // whether one is running.
    opening_.Stop();
    fadeIn_.Stop();
    fadeOut_.Stop();
    if (!build_.IsRunning())
        return;
    build_.Stop();
    busy_.End();
    // Build turns rendering off early and on again in its last step; stopped in between, it would
    // leave the view dark.
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);
    ActionPreloader::Stop();
}

// Without a scene manager nothing counts as loading.
static bool IsLoading() {
    const auto scenes = NorwendSceneManager::GetInstance();
    return scenes && scenes->IsLoading();
}
// Build and LoadObjects pass rising values, from 0.2 up to 0.99, so the bar does not run
// backwards. A new step needs a value between those of its neighbours.
static void SetProgress(float rate) {
    NorwendSceneManager::GetInstance()->SetLoadingProgress(rate, false);
}

Routine BattleEntry::InitializeBattle(Battle battle, Self self, std::optional<JoinInfo> joinInfo,
                                      std::optional<std::uint32_t> raidCode) {
    // Looked up before anything is touched: an unknown code ends in the load error with the
    // present scene still standing.
    const auto row = BattleTableHelper::GetBattleTableData(battle.battlecode);
    if (row)
        co_await Build(battle, self, joinInfo, raidCode, row);
    else
        FieldScene::OnLoadError("there is no battle " + std::to_string(battle.battlecode));
}
void BattleEntry::Begin(const Battle& battle, const Self& self, const NorwendData::BattleTableData& row) {
    // For a caller that already has the table row. It is handed on by pointer, so it must outlive
    // the build.
    Start(Build(battle, self, std::nullopt, std::nullopt, &row));
}

// Up to the first wait, user data, battle manager and field are switched over in one go, so no
// other routine sees them half changed. Battle and self are copies, as they are still read at the
// very end.
Routine BattleEntry::Build(Battle battle, Self self, std::optional<JoinInfo> joinInfo,
                           std::optional<std::uint32_t> raidCode, Ptr<const NorwendData::BattleTableData> row) {
    const auto manager = BattleManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    auto& user = Models::UserInfoModel::Get();
    // A watcher brings little more than id and name, which must not overwrite the player's own
    // data.
    if (self.playerinformation.inbattle)
        user.UpdateUserInfo(self);
    // Filled from the player's position only while no master area is known; one that is set stays.
    if (!user.MasterAreaCode()) {
        const auto& position = self.playerinformation.blockobject.baseinformatin.position;
        user.SetMasterAreaCode(position.areacode);
        user.MasterAreaId = position.areaid;
        user.MasterAreaBlock = position.blockid;
    }
    static_cast<Models::ServerListener&>(Models::FieldPartyModel::Get()).OnRemoveReceiver();
    manager->OnInitializeBattleImmediatelyFollowing(self, battle, row);
    // Set to null for other battles, or the data of the last raid would remain.
    manager->RaidData = raidCode ? RaidTableHelper::GetRaidData(*raidCode) : nullptr;
    WindowManager::Delete(WindowIndex::BattleMain);  // who joins a battle that he has watched gets a new one
    if (joinInfo)
        manager->Players->UpdateBattlePlayersInfo(*joinInfo);
    field->Battles->OnInitializeBattleImmediatelyFollowing();
    if (const auto wait = WaitUIProcessController::GetInstance()) {
        co_await wait->WaitForNextProcessStart(WindowIndex::Drama);
        UIDrama::Stop();
    }
    WindowManager::Close(WindowIndex::LegendaryBossPartyPreparationWindow);
    if (!IsLoading()) {  // else nobody would see it: a story leads here
        busy_.Begin("");
        CreateInitializeBattleEffect(*row);
        co_await Seconds(0.5f);
    }
    // Rendering goes off before the encounter effect ends, so the change of scenes is not seen. It
    // stays off until the last line of this routine.
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, false);
    encounterEffect_.End();
    busy_.End();
    NorwendSceneManager::GetInstance()->PlayLoading(NorwendSceneManager::GameSceneType::Battle);
    SetProgress(0.2f);
    // Waited for, so that the avatar scene is gone before the area is taken down and loading
    // begins.
    if (AvatarScene::IsAvatarScene())
        co_await scene_.Avatars->FinalizeAvatarScene();
    if (scene_.IsAreaScene())
        scene_.Areas->FinalizeArea();
    // Done even if no area is up, as something may still be queued from before.
    scene_.Areas->ClearQueues();

    CameraUtil::SetPostEffect(row->postEffectCode, PostEffectSceneType::Battle, true);
    SetProgress(0.35f);
    SoundManager::GetInstance()->IsDisabledSeCulling = false;
    // Only made here; it is opened once map and characters are loaded, and filled after it is
    // shown.
    WindowManager::Create(WindowIndex::BattleMain);
    GameDateTimeManager::GetInstance()->SyncServerDateTime(battle.gamecalender, GameTime::Now().ConvertToServerTime());
    // The state changes before the manager sets up the battle, and becomes BattleScene only when
    // the display is filled.
    scene_.SetInternalState(State::BattleInitialize);
    manager->OnInitializeBattle();
    co_await Seconds(0.2f);
    // Frees what the old scene used before the new map is loaded; a second pass follows after the
    // objects.
    ResourcesManager::ReleaseAllResources(raidCode.has_value());
    SetProgress(0.4f);
    // The map comes before the objects, which are placed on it.
    co_await LoadMap(true);
    if (const auto root = Active3DUIRoot::GetInstance())
        UIBattleMarks::Create(root->GetObject());
    co_await LoadObjects(battle);
    PlayMusic(battle, self);
    co_await NextFrame();

    SetProgress(0.92f);
    ResourcesManager::ReleaseAllResources(false);
    AttachOtherPlayersEffect();
    WindowManager::CreateAndOpen(WindowIndex::BattleMain);
    WindowManager::CreateAndOpen(WindowIndex::AchievementNotificationWindow);
    // InitializeBattleUI uses the display's instance directly, so it must not run before the
    // display is shown.
    co_await Until([] { return UIBattleMain::IsShown(); });
    InitializeBattleUI(battle, self);
    SetProgress(0.99f);
    scene_.SetInternalState(State::BattleScene);
    // Sent only when map, objects and display are ready, since it reports the end of the
    // initialization.
    Send([](Models::SenderClient& sender) { sender.C2A_end_battle_initialize(0); });
    manager->OnFinishInitializeBattle();
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);
}

// Takes map and music from the manager's table row, so the manager must already know the battle.
Routine BattleEntry::LoadMap(bool isDeleteAllEffects) {
    constexpr std::uint32_t kNoBlock = 0xffffffff, kBattleArt = 2;
    const auto row = BattleManager::GetInstance()->TableData;
    co_await BlockManager::GetInstance()->ReloadBlockData(row->mapCode, row->bgm, kNoBlock, kBattleArt,
                                                          isDeleteAllEffects);
}
Routine BattleEntry::RestoreMap(bool isForced) {
    // Loads again only if forced or if another map is shown, and then keeps the effects. The
    // camera is set up in either case, as its bounds come from the current map.
    if (isForced || BlockManager::GetInstance()->NowBlockMapID != BattleManager::GetInstance()->TableData->mapCode)
        co_await LoadMap(false);
    InitializePlayerBattleCamera();
}

// The kinds are created one after another, each waited for before the next. Items need no waiting.
// Targets are sought only when everybody is there, and the actions are preloaded last.
Routine BattleEntry::LoadObjects(Battle battle) {
    const auto manager = BattleManager::GetInstance();
    const auto& objects = battle.objects;
    SetProgress(0.5f);
    co_await manager->Objects->CreateBattleBlockCharacter(objects.characters);
    SetProgress(0.6f);
    co_await manager->Objects->CreateBattleBlockMob(objects.monsters);
    SetProgress(0.7f);
    co_await manager->Objects->CreateBattleBlockNorwend(objects.norwends);
    SetProgress(0.8f);
    co_await manager->Objects->CreateBattleBlockGimmick(objects.gimmicks);
    SetProgress(0.85f);
    manager->Objects->CreateBattleBlockItem(objects.items);
    manager->Objects->SearchBattleTargetFromPlayers();
    co_await ActionPreloader::PreloadActionData();
    SetProgress(0.9f);
}

Routine BattleEntry::InitializeRaidBattle(Battle battle, Self self, std::uint32_t raidCode) {
    // The whole battle is built first; the raid's own state and time limit follow.
    co_await InitializeBattle(battle, self, std::nullopt, raidCode);
    const auto raid = RaidManager::GetInstance();
    raid->ResetBattle();
    // Only the time left is taken from the local clock and then added to server time. With a limit
    // at 100000 ms and the clock at 70000, 30000 are left, and the notice names server time plus
    // 30000.
    const std::int64_t left =
        raid->LimitNextPhaseTime.ToUnixMilliseconds() - GameTime::DateTimeNow().ToUnixMilliseconds();
    // A limit already passed gives no notice, which also keeps a negative number out of the
    // unsigned cast.
    if (left > 0)
        scene_.Warps->OnNotifyAreaLimitTime(GameTime::Now().ConvertToServerTime() + static_cast<std::uint64_t>(left));
}

void BattleEntry::CreateInitializeBattleEffect(const NorwendData::BattleTableData& row) {
    const bool isBoss = row.encounterEffect == 1;
    const auto effects = EffectRootController::FindEffectRoot();
    const auto eye = CameraUtil::FindMainCameraObject();
    if (!effects)
        return;
    // With the game menu open the effect is drawn as part of the UI; otherwise it appears in the
    // world, three units in front of the camera.
    if (WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        effects->CreateOneShotUIEffect(
            isBoss ? EffectID::InitializeBossBattleUIEffect : EffectID::InitializeBattleUIEffect, false, 0, 0, 1,
            {this, [this](Ref<EffectController> effect) {
                 // Kept so that Build can end it once the view is off; the effect may also come
                 // back empty.
                 if (effect)
                     encounterEffect_.Hold(*effect);
             }});
    else if (eye)
        effects->CreateEffectToController(
            {.id = isBoss ? EffectID::InitializeBossBattleEffect : EffectID::InitializeBattleEffect,
             .position = eye->Position() + eye->Forward() * 3},
            {});
}

void BattleEntry::PlayMusic(const Battle& battle, const Self& self) const {
    constexpr std::uint32_t kStrongEnemy = 375;
    const auto& war = Models::WarModel::Get();
    // Outside a war the first argument is true only if the player fights and the battle lists
    // players; a watcher always passes false.
    if (!war.IsNowWarMode())
        BattleManager::GetInstance()->PlayBattleBGM(self.playerinformation.inbattle && !battle.objects.players.empty(),
                                                    false);
    else if (war.BattleEnemyPlayer && war.BattleEnemyPlayer->IsStrong())
        SoundManager::PlayBGM(kStrongEnemy);
}

void BattleEntry::AttachOtherPlayersEffect() {
    const auto manager = BattleManager::GetInstance();
    // Marks players and Norwends of other teams. The player, teammates, Norwend parts and monsters
    // get no effect.
    for (const auto& [id, one] : manager->CharacterList)
        if (one && !one->IsSelf() && (one->IsPlayer() || one->IsNorwend()) && !one->IsNorwendParts() &&
            !BattleManager::IsMyTeammate(one->TeamId))
            manager->Markers->CreateAnotherCharacterEffect(*one);
    manager->Markers->ShowSides();
}

// ---- Its display

void BattleEntry::InitializeBattleUI(const Battle& battle, const Self& self) {
    using Disable = UIBattleMain::BattleUiDisableType;
    const auto manager = BattleManager::GetInstance();
    const auto display = UIBattleMain::GetInstance();
    const auto& row = *manager->TableData;
    display->BattleInitialize(battle.objects.players);
    // Set before IsVisitor is asked below, which decides what the player may press.
    display->SetIsVisitor(!self.playerinformation.inbattle);
    manager->Course->CreateBossHpBar();
    if (display->IsVisitor()) {
        // A watcher gets a fixed restriction, whatever the table row says.
        display->DisableActionPallet(Disable::EscapeAndAutoSkill, 0);
    } else {
        display->DisableActionPallet(static_cast<Disable>(row.uiDisableType), row.code);
        // Escape is only dealt with when the row disables nothing. The row's flag is raised first,
        // then 1 if any listed player is in battle: a flag of 0 with one such player raises 0 and
        // then 1.
        if (!row.uiDisableType) {
            manager->OnDontEscapeAction.Raise(row.escapeFlag);
            if (std::any_of(battle.objects.players.begin(), battle.objects.players.end(),
                            [](const auto& player) { return player.inbattle; }))
                manager->OnDontEscapeAction.Raise(1);
        }
    }
    UIQuestProgressNotificationWindow::Activate();
    // Needs the map to be loaded, as the size is read from the current block map.
    InitializePlayerBattleCamera();
}

// Null while the camera has another control, so callers check it or wait for it.
static BattleCameraControl* BattleCamera() {
    return CameraUtil::Control<BattleCameraControl>();
}
void BattleEntry::InitializePlayerBattleCamera() {
    const auto& self = BattleManager::GetInstance()->SelfPlayerInfo;
    auto* control = BattleCamera();
    if (!control)
        return;
    // A map missing from the table leaves the size as it was.
    if (const auto map = MapTableHelper::Get(BlockManager::GetInstance()->NowBlockMapID))
        control->SetMapSize({map->battlemapSizeX, map->battlemapSizeY});
    // A watcher has no character of his own to follow and passes 0.
    control->InitializeCameraFocusTargetCharacters(self.inbattle ? self.playerid : 0);
    // Takes back what StopCamera has set, so this has to come after the focus is chosen.
    CameraUtil::FindCameraComponent()->Stop = false;
}
void BattleEntry::StopCamera() {
    // The endings call this too, when there may be no camera, hence the check.
    if (const auto camera = CameraUtil::FindCameraComponent())
        camera->Stop = true;
}
void BattleEntry::ResetCameraRootTransform() {
    // Position and rotation both go back to their default values, undoing what the battle has
    // moved.
    if (const auto root = CameraUtil::FindCameraRoot()) {
        root->GetObject().SetPosition({});
        root->GetObject().SetRotation({});
    }
}

// ---- How it opens

void BattleEntry::OnBattleScreenFadeIn() {
    // Both fades are stopped whichever is asked for, so that they never run against each other and
    // the last order wins.
    fadeIn_.Stop();
    fadeOut_.Stop();
    fadeIn_ = scene_.Start(NorwendSceneManager::GetInstance()->FadeAndStopLoading());
}
void BattleEntry::OnBattleScreenFadeOut() {
    fadeIn_.Stop();
    fadeOut_.Stop();
    fadeOut_ = scene_.Start(
        NorwendSceneManager::GetInstance()->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Battle, true));
}
void BattleEntry::Open(std::uint64_t startAt) {
    // Does without server messages what fade-in and countdown would do, in that order.
    OnBattleScreenFadeIn();
    OnRecvBattleStartCountDown(startAt);
}
void BattleEntry::OnRecvBattleStartCountDown(std::uint64_t time) {
    // A second countdown replaces the first, so the start is not announced twice.
    opening_.Stop();
    opening_ = scene_.Start(BattleStartEffectRoutine(time));
}

bool BattleEntry::IsOpening() const {
    // A countdown still waiting for loading to end does not count as opening yet; a fade-in counts
    // at once.
    return fadeIn_.IsRunning() || (opening_.IsRunning() && !IsLoading());
}

Routine BattleEntry::BattleStartEffectRoutine(std::uint64_t startAt) {
    const auto manager = BattleManager::GetInstance();
    // The countdown can come before loading is done or during a story. Once this wait is over,
    // camera and display exist, and the lines up to the next wait use them without checking.
    co_await Until(
        [this] { return BattleCamera() && UIBattleMain::IsShown() && !IsLoading() && !scene_.IsPlayingEventScene(); });
    StopCamera();
    BattleCamera()->ResetControllParameters();
    BattleCamera()->InitializeCameraPosition();
    manager->OnBattleStartEffect();
    BattleCamera()->RunOpeningAnimation(manager->TableData->startCameraName.Str());
    UIBattleMain::GetInstance()->ShowStartEffects();
    // Ends as well if the battle camera goes away during the flight, which would otherwise never
    // report its end.
    co_await Until([] { return !BattleCamera() || !BattleCamera()->IsAnimationRunning; });
    const std::uint64_t now = GameTime::BattleNow().ConvertToServerTime();
    // startAt is a fixed moment, so time lost in loading shortens the wait. With startAt 105000
    // and now 102500 it is 2500 ms, or 2.5 seconds. Whoever comes late starts at once, and the
    // unsigned subtraction cannot wrap.
    if (now < startAt) {
        const float wait = static_cast<float>(startAt - now) * 0.001f;
        if (Models::WarModel::Get().IsNowWarMode())
            WindowManager::CreateAndOpen<UIWarBattleStart>([=](UIWarBattleStart& window) { window.Setup(wait); });
        co_await Seconds(wait);
    }
    // Reached with or without a wait, so a late player's battle is released too.
    manager->OnBattleStartEffectFinished();
    Models::ChatLogModel::Get().InitializeBattle();
}

}  // namespace Norwend::Zoz
