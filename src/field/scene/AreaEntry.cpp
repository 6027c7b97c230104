#include "AreaEntry.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/party/BattleManager.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/UserFlagKey.h"
#include "core/constants/WindowTag.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/blocks/MapFog.h"
#include "field/managers/AutoSearchManager.h"
#include "field/managers/RaidManager.h"
#include "field/managers/UINotificationManager.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldServants.h"
#include "field/scene/FieldWarps.h"
#include "field/scene/ObjectsInView.h"
#include "field/ways/AutopilotManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Seasons.h"
#include "models/AreaNews.h"
#include "models/GameDateTimeManager.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/story/StoryMode.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_inventory_type.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/norwend/interior/FacilityBeasts.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/quest/UIQuestProgressNotificationWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using Network::mission_protocol::enum_inventory_type;
using State = FieldScene::InternalStateType;
using RendererDisableFlag = CameraUtil::RendererDisableFlag;

// ---- Where the player has been

void AreaBlockVisitHistory::Visit(std::uint32_t block) {
    if (std::exchange(previous_, block) != block)
        ++visits_[block];
}
bool AreaBlockVisitHistory::IsWanderArounding() const {
    return std::any_of(visits_.begin(), visits_.end(), [](const auto& visit) { return visit.second >= Threshold; });
}

// ---- What the server tells

AreaEntry::AreaEntry(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_area_initialize, &AreaEntry::OnRecvAreaInitialize);
    On(&Server::A2C_war_area_initialize, &AreaEntry::OnRecvWarAreaInitialize);
    On(&Server::A2C_enigma_area_initialize, &AreaEntry::OnRecvEnigmaAreaInitialize);
    On(&Server::A2C_block_change, &AreaEntry::OnRecvBlockChange);
}

static void LeaveNorwendBattle() {
    if (const auto norwends = NorwendBattleManager::GetInstance())
        norwends->OnAreaInitialize();
}
void AreaEntry::OnRecvAreaInitialize(const Menu&, const Area& area, const Self& self, const Others& another,
                                     const Calendar& calendar) {
    queueBlockMove_.clear();  // they are of the area that he leaves
    if (isBuilding_)
        queueAreaMove_.push_back({area, self, another, calendar});
    else
        BeginArea(area, self, another, calendar);
}
void AreaEntry::BeginArea(const Area& area, const Self& self, const Others& another, const Calendar& calendar) {
    LeaveNorwendBattle();
    Models::AreaNews::Tell();
    scene_.StopInitializeRoutine();
    CommunicationWaiting::ForceClose();
    Start(InitializeArea(area, self, another, calendar));
}
void AreaEntry::OnRecvWarAreaInitialize(const Menu&, const Area& area, const Self& self, const Others& another,
                                        const Calendar& calendar,
                                        const Network::mission_protocol::war_area_initialize_struct& war) {
    LeaveNorwendBattle();
    CommunicationWaiting::ForceClose();
    scene_.StopInitializeRoutine();
    ClearQueues();
    Area changed = area;
    Models::WarModel::Get().OnInitializeWarArea(war, changed);
    Models::GuildModel::Get().UpdateGuild(self);
    Start(InitializeArea(changed, self, another, calendar));
}
void AreaEntry::OnRecvEnigmaAreaInitialize(const Menu&, const Area& area, const Self& self, const Others& another,
                                           const Calendar& calendar,
                                           const Network::mission_protocol::enigma_area_initialize_struct& enigma) {
    LeaveNorwendBattle();
    scene_.StopInitializeRoutine();
    ClearQueues();
    Models::EnigmaModel::Get().OnInitializeEnigmaArea(enigma);
    Models::GuildModel::Get().UpdateGuild(self);
    Start(InitializeArea(area, self, another, calendar));
}
void AreaEntry::OnRecvBlockChange(const Block& block, const Self& self, const Others& another) {
    if (StoryMode::IsDramaMemories || scene_.IsBattleScene()) {
        Send([](Models::SenderClient& sender) { sender.C2A_end_block_change(0); });
    } else if (isBuilding_ || scene_.Arrival->IsOnLoginProcess()) {
        queueBlockMove_.push_back({block, self, another});
    } else {
        scene_.StopInitializeRoutine();
        Models::UserFlagModel::Get().Request(Models::UserFlagKey::CategoryMapSwitch);
        CommunicationWaiting::ForceClose();
        Start(AreaBlockChange(block, self, another));
    }
}

// ---- One at a time

void AreaEntry::Start(Routine build) {
    isBuilding_ = true;
    BlockManager::GetInstance()->Locations->ExpectBlock();
    marks_.End();
    marks_.Want({ScreenState::Hide3DUI});
    build_ = scene_.Start(std::move(build));
}
void AreaEntry::Stop() {
    build_.Stop();
    marks_.End();
    if (!std::exchange(isBuilding_, false))
        return;
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);
}
void AreaEntry::ClearQueues() {
    queueAreaMove_.clear();
    queueBlockMove_.clear();
}
void AreaEntry::StartQueuedArea() {
    if (queueAreaMove_.empty())
        return;
    const AreaMoveStruct next = std::move(queueAreaMove_.front());
    queueAreaMove_.pop_front();
    BeginArea(next.Areadata, next.Selfplayer, next.Another, next.Gamecalender);
}
bool AreaEntry::StartQueuedBlockMove() {
    if (queueBlockMove_.empty())
        return false;
    const BlockMoveStruct next = std::move(queueBlockMove_.front());
    queueBlockMove_.pop_front();
    OnRecvBlockChange(next.BlockData, next.SelfPlayer, next.Another);
    return true;
}

// ---- A whole area

static void SetProgress(float rate) {
    NorwendSceneManager::GetInstance()->SetLoadingProgress(rate, false);
}
static const auto& PositionOf(const AreaEntry::Self& self) {
    return self.displayinfo.blockobject.baseinformatin.position;
}

// True: he comes from elsewhere.
bool AreaEntry::NotePlace(const Area& area, const Self& self) {
    auto& user = Models::UserInfoModel::Get();
    const auto& position = PositionOf(self);
    const bool isNewPlace = !user.IsSameAreaBlock(area.code, position.areaid, position.blockid) || !wasHere_;
    wasHere_ = true;
    user.SetMasterAreaCode(area.code);
    user.MasterAreaId = position.areaid;
    user.MasterAreaBlock = position.blockid;
    if (isNewPlace) {
        VisitHistory = {};
        WeatherManager::GetInstance()->Refresh();
    }
    VisitHistory.Visit(position.blockid);
    Models::AreaNews::Enter(area.code, isNewPlace);
    return isNewPlace;
}

// What the area needs at once.
static Routine DownloadMissing(std::uint32_t areaCode) {
    std::vector<std::string> names;
    for (const auto& name : PreDownloadTableHelper::Get(areaCode))
        names.push_back(name.Str());
    const auto missing = AssetBundles::AssetBundleManager::GetDownloadAssets(names);
    if (missing.empty())
        co_return;
    const auto progress = AssetBundles::AssetBundleManager::DownloadAllAssets(missing);
    // Nor does it go on while the player is asked about what couldn't be had.
    co_await Until([&] { return progress.IsFinish() && !AssetBundles::AssetBundleManager::IsPausingDownload; });
}

Routine AreaEntry::InitializeArea(Area area, Self self, Others another, Calendar calendar) {
    auto& user = Models::UserInfoModel::Get();
    const auto field = FieldManager::GetInstance();
    const auto& position = PositionOf(self);
    scene_.HasCompletedPerformanceOfAfterAreaInitialization = false;
    if (const auto search = AutoSearchManager::GetInstance())
        search->RequestSearchResult();
    UIDrama::Stop();
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, false);
    field->OnInitializeAreaImmediatelyFollowing();
    BattleManager::GetInstance()->OnInitializeAreaImmediatelyFollowing();
    if (scene_.Warps->IsOverLimitTime()) {
        FieldManager::AbortAutopilot();
        FieldManager::ForceSelfMoveStop(false);
    }
    scene_.Warps->ClearLimitTime();

    const std::uint32_t codeBefore = user.MasterAreaCode();
    const bool isNewPlace = NotePlace(area, self);

    co_await NorwendSceneManager::GetInstance()->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, false);
    SetProgress(0.1f);
    const CameraInitializeMode mode = scene_.IsBattleScene() ? CameraInitializeMode::Restore
                                      : scene_.IsAreaScene() || scene_.IsNorwendBattleScene()
                                          ? CameraInitializeMode::AreaMove
                                          : CameraInitializeMode::Normal;
    co_await FinishWhatWasShown();
    SoundManager::GetInstance()->IsDisabledSeCulling = false;
    SetProgress(0.3f);
    GameDateTimeManager::GetInstance()->SyncServerDateTime(calendar, GameTime::Now().ConvertToServerTime());

    scene_.SetInternalState(State::AreaInitalize);
    SetCameraPosition(position.position);
    user.UpdateUserInfo(self);
    field->OnInitializeArea();
    co_await ShowFieldMenu();
    SetProgress(0.35f);
    if (area.code != codeBefore)
        GameMainObject::ClearGameCaches();
    Models::AreaNews::AskServer();
    co_await Seconds(0.2f);

    SetProgress(0.4f);
    ResourcesManager::ReleaseAllResources(isNewPlace);
    const auto blocks = BlockManager::GetInstance();
    blocks->SetBlockInformation(area.blocks);
    const auto* known = blocks->FindAreaBlockData(position.blockid);
    if (!known) {
        FieldScene::OnLoadError("the server has told nothing of the player's block");
        co_return;
    }
    const Block block = *known->svData;
    co_await LoadBlock(block, area.code);

    co_await DownloadMissing(area.code);
    SetProgress(0.6f);
    co_await field->SelfPlayer->CreateAreaBlockSelf(self);
    field->SelfPlayer->SelfBoosts = self.boosts;
    field->Objects->CreateAreaBlockAnotherPlayer(another);
    const Vector3 here = NetworkManager::s3cVector(position.position);
    co_await LoadInhabitants(block, here);
    ShowBlock(block, self, mode);
    ResourcesManager::ReleaseAllResources(false);
    SetProgress(0.99f);
    co_await NextFrame();
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);  // a scene may play before the loading ends
    co_await scene_.PlayPromotionsBefore();

    if (queueAreaMove_.empty()) {
        Send([](Models::SenderClient& sender) { sender.C2A_end_area_initialize(0); });
        if (isNewPlace)
            OnAreaChanged(area);
        Models::AreaNews::Arrive(area.code, isNewPlace);
    }
    End();
}

void AreaEntry::End() {
    isBuilding_ = false;
    marks_.End();
    StartQueuedArea();
}

void AreaEntry::OnAreaChanged(const Area& area) {
    constexpr std::uint32_t kFirstStory = 900101;  // whose end changes the title's music
    auto& music = Config::GetGameConfig().TitleBGMVariation;
    if (area.code == kFirstStory && music.value() == 0)
        music.SetValue(1);
    TellPlace();
}
void AreaEntry::TellPlace() const {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(); menu && FieldScene::GetCurrentBlockData())
        menu->ShowSightNotification(FormatText(TextOf("DIC_FIELD_NOTIFY_AREA_NAME"), scene_.GetCurrentBlockName()));
}

Routine AreaEntry::FinishWhatWasShown() {
    if (scene_.IsBattleScene()) {
        SetProgress(0.2f);
        scene_.BattleEnd->FinalizeBattle();
    } else if (scene_.IsColosseumScene()) {
        SetProgress(0.23f);
        ColosseumManager::GetInstance()->Remove();
    } else if (scene_.IsAreaScene() || scene_.IsNorwendBattleScene()) {
        SetProgress(0.25f);
        FinalizeArea();
        if (const auto autopilot = AutopilotManager::GetInstance())
            autopilot->DeactivateAutopilot();
        if (scene_.IsNorwendBattleScene()) {
            auto& inventory = Models::ItemInventoryModel::Get();
            inventory.RequestItemInventory(1u << enum_inventory_type::stack);
            co_await Until([&] { return !inventory.IsProcessingResponseInventory; });
        }
    }
    if (AvatarScene::IsAvatarScene())
        co_await scene_.Avatars->FinalizeAvatarScene();
    co_await NextFrame();  // what was destroyed is gone
}

void AreaEntry::FinalizeArea() {
    const auto field = FieldManager::GetInstance();
    UINotificationManager::GetInstance()->Clear();
    field->OnFinalizeArea();
    field->Objects->RequestDestoryCharacters(true, true, true, true);
    WindowManager::Close(WindowIndex::EquipmentBoard);
    WindowManager::Delete({WindowIndex::SnsPhotoModeWindow, WindowIndex::NorwendAlertDuvar, WindowIndex::ColosseumMenu,
                           WindowIndex::ConsumableItemInventory});
    CameraUtil::EndPostEffectSceneType();
    WindowManager::Close(WindowTag::FrequentlyUsedFieldUI);  // which then send what was edited there
    if (Config::GetGameConfig().CanUICache())
        WindowManager::Delete(WindowTag::Field, WindowTag::FrequentlyUsedFieldUI);
    else
        WindowManager::Delete(WindowTag::Field);
    if (const auto aboard = WindowManager::GetWindow<UINorwendFacilityEdit>()) {
        aboard->crew->RemakeNpcAll();
        aboard->beasts->RemakeBeastAll();
    }
    CommonDialogManager::ForceClose();
}

Routine AreaEntry::ShowFieldMenu() {
    bool isThere = false;
    const Waiter waiter;
    WindowManager::ShowFieldMenu({&waiter, [&isThere](UIFieldMenu& menu) {
                                      menu.SetQuestObjective("");
                                      UIQuestProgressNotificationWindow::Activate();
                                      isThere = true;
                                  }});
    co_await Until([&] { return isThere; });
}

// ---- Another block of it

Routine AreaEntry::AreaBlockChange(Block block, Self self, Others another) {
    auto& user = Models::UserInfoModel::Get();
    const auto field = FieldManager::GetInstance();
    const auto& position = PositionOf(self);
    scene_.SetInternalState(State::AreaBlockMove);
    field->OnAreaBlockChange();
    Models::AutoMoveModel::Get().OnAreaBlockChange();
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->DeactivateAutopilot();
    user.MasterAreaBlock = position.blockid;
    VisitHistory.Visit(position.blockid);
    co_await NorwendSceneManager::GetInstance()->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true);
    SetProgress(0.2f);

    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, false);
    SetCameraPosition(position.position);
    user.UpdateUserInfo(self);
    co_await Seconds(0.2f);
    field->OnBlockMove(position.blockid);
    SetProgress(0.3f);
    WindowManager::Close(WindowTag::Field);
    CommonDialogManager::ForceClose();
    co_await ShowFieldMenu();
    field->Objects->RequestDestoryCharacters(false, true, true, true);
    ResourcesManager::ReleaseAllResources(false);
    co_await NextFrame();

    SetProgress(0.4f);
    if (auto* known = BlockManager::GetInstance()->FindAreaBlockData(block.blockid)) {
        known->svData = block;
    } else {
        FieldScene::OnLoadError("the server has led the player to a block that isn't in his area");
        co_return;
    }
    co_await LoadBlock(block, user.MasterAreaCode());
    SetProgress(0.6f);
    if (field->Self)
        field->Self->UpdateInformation(self);
    field->SelfPlayer->SelfBoosts = self.boosts;
    field->Objects->CreateAreaBlockAnotherPlayer(another);
    const Vector3 here = NetworkManager::s3cVector(position.position);
    co_await LoadInhabitants(block, here);
    if (const auto player = field->Self) {
        FieldScene::SetUpStartPosition(*player, position.position);
        co_await field->Norwends->CreateSelfNorwend(player->ObjectID, self.norwendinfo);
        if (player && player->RemoteCtrl)
            player->RemoteCtrl->RequestNormalAction(true);
        if (const auto norwend = field->Norwends->SelfNorwendFieldData())
            FieldScene::SetUpNorwendPosition(*norwend);
        if (const auto servant = field->Servants->ServantList.Get(field->SelfObjectID))
            FieldScene::SetUpServantPosition(*servant);
    }
    ShowBlock(block, self, CameraInitializeMode::AreaMove);
    Models::AreaNews::ChangeBlock();
    SetProgress(0.99f);
    CameraUtil::RenderingEnabled(RendererDisableFlag::SceneLoad, true);
    co_await scene_.PlayPromotionsBefore();
    if (queueAreaMove_.empty()) {
        Send([](Models::SenderClient& sender) { sender.C2A_end_block_change(0); });
        TellPlace();
    }
    End();
}

// ---- What both share

Routine AreaEntry::LoadBlock(Block block, std::uint32_t areaCode) {
    const auto blocks = BlockManager::GetInstance();
    co_await blocks->ReloadBlockData(block.background.mapcode, block.background.musicid, block.blockid,
                                     BlockManager::CacheTypeField, true);
    SetProgress(0.5f);
    blocks->Fog->SetupMapFog(block.background.mapcode, areaCode, block.blockid, block.fog, block.fog_received_reward);
    if (block.raid_id)
        RaidManager::GetInstance()->SendRequestRaidInformation(block.raid_id);
    blocks->Locations->InitEventLocation(block);
}

Routine AreaEntry::LoadInhabitants(Block block, Vector3 player) {
    const auto field = FieldManager::GetInstance();
    SetProgress(0.7f);
    co_await field->Objects->CreateAreaBlockNpc(block.blockobjects, player, false);
    SetProgress(0.8f);
    co_await field->Objects->CreateAreaAvatarNpc(block.block_avatar_objects);
    SetProgress(0.9f);
}

void AreaEntry::ShowBlock(const Block& block, const Self& self, CameraInitializeMode mode) {
    if (block.background.musicid)
        SoundManager::PlayStateBGM(block.background.musicid);
    StackItemManager::GetInstance()->InitializeBoostItemEffectStatus(self.boosts);
    InitalizeAreaBlockCamera(mode);
    DisplayAreaBlockMembers();
}

// Whoever is in another block isn't seen.
void AreaEntry::DisplayAreaBlockMembers() {
    const std::uint32_t block = Models::UserInfoModel::Get().MasterAreaBlock;
    for (const auto& [id, one] : FieldManager::GetInstance()->CharacterList)
        if (one && !one->IsSelf())
            one->SetVisible(one->BaseInfo().position.blockid == block);
}

void AreaEntry::InitalizeAreaBlockCamera(CameraInitializeMode mode) {
    const auto field = FieldManager::GetInstance();
    auto* control = CameraUtil::GetCameraControl();
    if (!field->Self || !control)
        return;
    CameraUtil::SetTargetObject(field->Self->GetObject());
    auto* fieldControl = dynamic_cast<FieldCameraControl*>(control);
    if (fieldControl && mode == CameraInitializeMode::Restore)
        fieldControl->RestoreCameraPosition();
    else
        control->InitializeCameraPosition();
}
void AreaEntry::SetCameraPosition(const Network::mission_protocol::vector3_direction_struct& position) {
    if (const auto camera = CameraUtil::FindCameraComponent())
        camera->GetObject().SetLocalPosition(NetworkManager::s3cVector(position));
}

}  // namespace Norwend::Zoz
