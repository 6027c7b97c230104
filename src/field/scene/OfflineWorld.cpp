#include "OfflineWorld.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraAttributeHolder.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Until.h"
#include "engine/WallClock.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineRecords.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_menumode.h"
#include "protocol/item_struct.h"
#include "sound/SoundManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using OfflineRecords::Block;

static constexpr std::uint32_t kPlayer = 1;

void OfflineWorld::Begin() {
    using Mode = GameMainObject::OfflineInitMode;
    NetworkManager::GetInstance()->ServerTime()->OnRecvPongDown(
        0, static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds()));
    const auto mode = GameMainObject::GetInstance()->OfflineInit;
    if (mode == Mode::Battle)
        OnOfflineInitializeBattle();
    else if (mode == Mode::Colosseum)
        OnOffLineInitializeColosseum();
    else
        StartOfflineInitializeArea();
}
void OfflineWorld::Run(Routine routine) {
    running_.Stop();
    running_ = scene_.Start(std::move(routine));
}
void OfflineWorld::StartOfflineInitializeArea() {
    Run(OfflineInitializeArea());
}
void OfflineWorld::OnOfflineInitializeBattle() {
    Run(OfflineInitializeBattle());
}
void OfflineWorld::OnOffLineInitializeColosseum() {
    Run(OfflineInitializeColosseum());
}

// ---- The field

static DispatcherClient& Scene() {
    return NetworkManager::GetInstance()->GetReceiver();
}
static std::uint32_t CurrentArea() {
    return Models::UserInfoModel::Get().MasterAreaCode();
}
static const Block* Find(const std::vector<Block>& blocks, std::uint32_t blockId) {
    const auto found =
        std::find_if(blocks.begin(), blocks.end(), [&](const Block& block) { return block.data.blockid == blockId; });
    return found == blocks.end() ? nullptr : &*found;
}
static gametime_struct Calendar() {
    constexpr std::uint64_t kHours = 8;
    gametime_struct calendar;
    calendar.minuterate = 2500;
    calendar.servertime = GameTime::Now().ConvertToServerTime() - kHours * 60 * calendar.minuterate;
    return calendar;
}

static field_self_playerinformation_struct PlayerAt(const Block& block) {
    constexpr std::uint64_t kNorwendBody = 20000000001;
    constexpr std::uint32_t kBodySerial = 999999;
    auto player = OfflineRecords::MakeDummyPlayer(kPlayer, OfflineWorld::visitor.characterCode, 2, "player");
    const std::uint32_t area = CurrentArea();
    player.displayinfo.blockobject.baseinformatin.position = {area, area, block.data.blockid, block.startPoint};
    player.norwendinfo.main_body_serial = kBodySerial;
    player.norwendinfo.main_body_code = kNorwendBody;
    auto& body = Models::ItemInventoryModel::Get().NorwendBodyInventoryDic[kBodySerial];
    if (!body) {
        item_struct item;
        item.serial = kBodySerial;
        item.itemcode = kNorwendBody;
        body = Shared<Models::NorwendBodyInventoryInfo>::Make(item);
    }
    return player;
}

Routine OfflineWorld::OfflineInitializeArea() {
    const std::uint32_t areaCode = CurrentArea();
    const auto blocks = OfflineRecords::ReadArea(areaCode);
    const Block* here = Find(blocks, Models::UserInfoModel::Get().MasterAreaBlock);
    if (!here) {
        FieldScene::OnLoadError("no text tells of this block of area " + std::to_string(areaCode));
        co_return;
    }
    area_data_struct area;
    area.code = area.areaid = areaCode;
    for (const Block& block : blocks)
        area.blocks.push_back(block.data);
    field_menu_struct menu;
    menu.mode = enum_menumode::type1;
    Block start = *here;
    startPoint_ = here->startPoint;
    start.startPoint = visitor.startPoint.value_or(startPoint_);
    Scene().A2C_area_initialize.Raise(menu, area, PlayerAt(start), {}, Calendar());
    co_await ShowField();
}

void OfflineWorld::SetUpStartPosition() {
    if (const auto field = FieldManager::GetInstance(); field && field->Self)
        FieldScene::SetUpStartPosition(*field->Self, visitor.startPoint.value_or(startPoint_));
}

void OfflineWorld::OnOfflineLocationEnter(std::uint32_t locationId) {
    const auto blocks = OfflineRecords::ReadArea(CurrentArea());
    const Block* here = Find(blocks, Models::UserInfoModel::Get().MasterAreaBlock);
    const auto gate = here ? here->gates.find(locationId) : decltype(here->gates.end())();
    if (here && gate != here->gates.end())
        Run(OfflineAreaBlockChange(gate->second));
}
Routine OfflineWorld::OfflineAreaBlockChange(std::uint32_t blockID) {
    const auto blocks = OfflineRecords::ReadArea(CurrentArea());
    const Block* there = Find(blocks, blockID);
    if (!there)
        co_return;
    startPoint_ = there->startPoint;
    chosenPoints_[Models::UserInfoModel::Get().MasterAreaBlock] = visitor.startPoint;
    visitor.startPoint = chosenPoints_[blockID];
    Scene().A2C_block_change.Raise(there->data, PlayerAt(*there), {});
    co_await ShowField();
}
Routine OfflineWorld::ShowField() {
    co_await Until([&] { return !scene_.Areas->IsAreaBlockInitialize(); });
    scene_.Arrival->OnScreenFadeIn();
}

// ---- A battle

Routine OfflineWorld::OfflineInitializeBattle() {
    const auto blocks = OfflineRecords::ReadArea(CurrentArea());
    const Block* place = Find(blocks, GameMainObject::GetInstance()->OfflineBattleBlock);
    battle_ = {};
    battle_.mapCode = place ? place->data.background.mapcode : 0;
    battle_initialize_base_struct battle;
    battle.objects = visitor.monsterCode ? OfflineRecords::MakeDuel(visitor.characterCode, visitor.monsterCode)
                                         : OfflineRecords::ReadOfflineBattleSettings();
    battle.gamecalender = Calendar();
    battle.time_scale.scale = 1;
    battle_self_playerinformation_struct self;
    self.playerinformation.playerid = kPlayer;
    self.playerinformation.inbattle = true;
    scene_.BattleStart->Begin(battle, self, battle_);
    co_await Until([&] { return !scene_.BattleStart->IsBuilding(); });
    LookAtBattle();
    scene_.BattleStart->Open(GameTime::BattleNow().ConvertToServerTime());
}

// Maps of the field say nothing of how a battle is seen.
void OfflineWorld::LookAtBattle() {
    const auto camera = CameraUtil::FindCameraComponent();
    if (!camera || CameraUtil::Control<BattleCameraControl>())
        return;
    CameraAttributeHolder usual;
    usual.IsBattleMode = true;
    camera->AttachCameraControl(usual);
    BattleEntry::InitializePlayerBattleCamera();
}
Routine OfflineWorld::LookAnew() {
    const auto scenes = NorwendSceneManager::GetInstance();
    co_await scenes->FadeAndPlayLoading(scenes->NowGameScene(), true);
    scenes->SetLoadingProgress(1, false);
    BattleEntry::InitializePlayerBattleCamera();
    co_await scenes->FadeAndStopLoading();
}

// ---- A match of cards, as far as the field prepares it

Routine OfflineWorld::OfflineInitializeColosseum() {
    constexpr int kMusic = 341;
    constexpr float kLook = 3;  // over the map
    using State = FieldScene::InternalStateType;
    const auto scenes = NorwendSceneManager::GetInstance();
    co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Colosseum, true);
    if (scene_.IsAreaScene())
        scene_.Areas->FinalizeArea();
    scene_.SetInternalState(State::ColosseumInitialize);
    const auto blocks = OfflineRecords::ReadArea(CurrentArea());
    const Block* place = Find(blocks, GameMainObject::GetInstance()->OfflineColosseumBlock);
    const std::uint32_t map = place ? place->data.background.mapcode : 0;
    co_await BlockManager::GetInstance()->ReloadBlockData(map, 0, 0, BlockManager::CacheTypeBattle, true);
    const auto fighters = OfflineRecords::ReadOfflineBattleSettings();
    co_await BattleManager::GetInstance()->Objects->CreateBattleBlockNorwend(fighters.norwends);
    co_await scenes->FadeAndStopLoading();
    scene_.SetInternalState(State::ColosseumScene);
    SoundManager::PlayBGM(kMusic);
    if (auto* camera = CameraUtil::Control<BattleCameraControl>())
        camera->RunOpeningAnimation("");
    co_await Seconds(kLook);
    WindowManager::CreateAndOpen(WindowIndex::ColosseumBattleMain);
}

}  // namespace Norwend::Zoz
