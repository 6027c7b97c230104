/*
 * Leads a party battle from its setting up to the player's answer at the end, and leaves the
 * single subjects to parts that it owns. The scene calls in at each stage, and OnUpdate drives
 * fighters, routines and parts once a frame. The parts get a reference to the manager, through
 * which they reach shared state such as TableData and CharacterList and start routines in
 * running_. Forget clears what belongs to one battle. It runs at the end and again at the start of
 * the next, so it has to bear being called twice.
 */
#include "BattleManager.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleCourse.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/BattlePlayers.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/BattleResults.h"
#include "battle/party/FightNotices.h"
#include "battle/party/Fighters.h"
#include "battle/party/PreparationSkill.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/DailyBossManager.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleType.h"
#include "masterdata/BattlefieldConditionData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MobData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Maps.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enum_battle_lose_response.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/features/dungeon/UIInstanceDungeonNotificationWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

// The parts are built in the order of their declaration and get a manager that isn't finished:
// later parts are still null, and running_ doesn't exist yet. A part's constructor may keep the
// reference but must not use what comes after it.
BattleManager::BattleManager()
    : Objects(std::make_unique<Fighters>(*this)),
      Notices(std::make_unique<FightNotices>(*this)),
      Players(std::make_unique<BattlePlayers>(*this)),
      Course(std::make_unique<BattleCourse>(*this)),
      Results(std::make_unique<BattleResults>(*this)),
      Pointer(std::make_unique<BattlePointer>(*this)),
      Orders(std::make_unique<BattleOrders>(*this)),
      Preparation(std::make_unique<PreparationSkill>(*this)),
      Markers(std::make_unique<BattleMarkers>(*this)) {}
// Stands here since the header only declares the parts' classes, and unique_ptr needs the full
// types to delete them.
BattleManager::~BattleManager() = default;

void BattleManager::InitializeManager() {
    root_ = currentScene->Root().AddChild("BattleRootObject");
    characterRoot =
        CharacterObjectRootController::AddCharacterObjectRootController(root_->AddChild("CharacterRootObject"));
    ObjectPoolControl.InitializeManager(*root_);
}
// The receivers go before Forget, so that no message fills again what has just been cleared.
// RemoveInstance comes last, as the steps before it work on this manager's members.
void BattleManager::FinalizeManager() {
    FinalizeInteractive();
    RemoveReceiver();
    Forget();
    ObjectPoolControl.FinalizeManager();
    ObjectCache.ClearCache();
    if (root_)
        root_->Destroy();
    RemoveInstance();
}
void BattleManager::OnClearGameCaches() {
    ObjectPoolControl.ClearPool();
    ObjectCache.ClearCache();
}

// The parts that hear the server. Their number is part of the return type, so another listener
// means changing it here and in the header.
std::array<Models::ServerListener*, 5> BattleManager::Listeners() const {
    return {Objects.get(), Notices.get(), Players.get(), Course.get(), Results.get()};
}
void BattleManager::SetupReceiver() {
    for (Models::ServerListener* part : Listeners())
        part->OnSetupReceiver();
}
// Also ends the observing of the inventory that OnFinishInitializeBattle begins.
void BattleManager::RemoveReceiver() {
    for (Models::ServerListener* part : Listeners())
        part->OnRemoveReceiver();
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->DisableObservingItemInventory();
}

void BattleManager::OnUpdate() {
    Objects->OnUpdate();
    const auto everybody = CharacterList;  // who acts may remove others
    for (const auto& [id, one] : everybody)
        if (one)
            one->OnUpdate();
    ObjectPoolControl.OnUpdate();
    running_.Step();
    Preparation->OnUpdate();
    Orders->OnUpdate();
    Results->OnUpdate();
    // Last, when fighters, routines, orders and results have had their turn in this frame.
    Objects->PlayDeath();
}

// Monsters of a kind serve the next ones.
void BattleManager::Dispose(BattleObjectData& one) {
    // The focus goes first, or Orders would keep it on a fighter that is about to be deleted or
    // recycled.
    if (Orders->FocusedCharacter() == &one)
        Orders->UnfocusCharacter();
    const auto mob = one.mobData();
    // TryRecycle stands last in the condition, since it hands the object over. Fighters without a
    // monster's row, those with a MobPartObjectCtrl and kinds that aren't pooled don't get that
    // far and are deleted, as are those that the pool doesn't take.
    if (mob && !one.MobPartObjectCtrl && Fighters::IsAllowedToUseObjectPool(*mob) &&
        ObjectPoolControl.TryRecycle(mob->code, one.GetObject()))
        one.OnRecycleState();
    else
        one.DeleteThisObject();
}
void BattleManager::RequestDestoryCharacters() {
    std::vector<std::uint32_t> leaving;
    // The ids are copied first, because a removal may change the list while it is walked.
    for (const auto& [id, one] : CharacterList)
        leaving.push_back(id);
    for (const std::uint32_t id : leaving)
        RequestDestoryCharacter(id);
}

// ---- What is fought

static Ptr<const NorwendData::BattleTableData> CurrentBattle() {
    const auto manager = BattleManager::GetInstance();
    return manager ? manager->TableData : nullptr;
}
bool BattleManager::IsNoNeedStaminaBattle() {
    return OrEmpty(CurrentBattle()).isNoNeedStamina;
}
// Without a battle the default of the game settings holds; a row with costStamina 0 does cost 0.
std::uint32_t BattleManager::CostBattleStamina() {
    const auto battle = CurrentBattle();
    return battle ? battle->costStamina : GameSettingsHelper::DefaultBattleStaminaConsumption();
}
bool BattleManager::IsClRaidBattle() const {
    constexpr std::uint32_t RAID_TEAM_ORDER = 1;
    return OrEmpty(TableData).teamOrder == RAID_TEAM_ORDER;
}
bool BattleManager::IsArenaBattle() const {
    return TableData && TableData->battleType == NorwendData::BattleType::Arena;
}
void BattleManager::SetBattleLimitTime(std::uint64_t time) {
    // 0 takes the limit away without raising the event.
    battleLimitTime_ = time;
    if (time)
        OnUpdateLimitTime.Raise(time);
}

// ---- How it begins

// What the last battle has left behind.
void BattleManager::Forget() {
    GameTime::battleTimeScale = {};
    IsBattleResult = false;
    // Routines stop before the parts are cleared, so that none of them goes on with state that is
    // gone. BattleCourse::Clear relies on this order.
    running_.Stop();
    Objects->Clear();
    Results->Clear();
    Course->Clear();
    battleFieldEffect_.End();
    conditionEffect_.End();
}

void BattleManager::OnInitializeBattleImmediatelyFollowing(const battle_self_playerinformation_struct& self,
                                                           const battle_initialize_base_struct& battle,
                                                           Ptr<const NorwendData::BattleTableData> row) {
    TableData = row;
    SetupReceiver();
    IsBattleInitializeFinished = false;
    IsDailyBossBattle = IsAreaBossBattle = IsTowerBattle = false;
    battleLimitTime_ = 0;
    // IsRaidBattle is false from here until RaidData is set again.
    RaidData = nullptr;
    Players->SetCurrentPlayersInfo(battle.objects.players);
    SelfPlayerInfo = self.playerinformation;
    SelfTeamID = battle.self_team_id;
    SelfTeamPassiveCode = battle.self_team_passive_code;
    RequestDestoryCharacters();
    Forget();
    // Comes after Forget, which resets the clock and would wipe out the new scale.
    GameTime::battleTimeScale = {battle.time_scale.timestamp, battle.time_scale.scale};
}

void BattleManager::OnFinishInitializeBattle() {
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnFinishInitializeBattle();
    if (const auto library = CharacterLibraryManager::GetInstance())  // who joins the player is known from then on
        library->EnableObservingItemInventory();
    // Has to come before the flag is set: OnCheckBattleFieldCondition tells the player about the
    // condition only while it is false. When the fallen are brought back it is true already, and
    // no second notice comes.
    OnCheckBattleFieldCondition();
    IsBattleInitializeFinished = true;
    IsBattleResult = false;
    const auto blocks = BlockManager::GetInstance();
    const auto map = blocks ? MapTableHelper::Get(blocks->NowBlockMapID) : nullptr;
    // The held effect is asked first, as this method may run more than once in a battle and one
    // frame is enough.
    if (map && map->isBattleFieldEffect && !battleFieldEffect_)
        DrawBattleFieldEffect();
    OnFinishInitializeBattleAction.Raise();
}

void BattleManager::OnCheckBattleFieldCondition() {
    const auto condition =
        BattleFieldConditionTableHelper::GetBattlefieldConditionData(OrEmpty(TableData).battlefieldConditionCode);
    if (!condition)
        return;
    if (!conditionEffect_)
        conditionEffect_.Play({.id = static_cast<int>(condition->effectId), .loop = true, .position = Vector3()});
    if (!IsBattleInitializeFinished)  // else somebody's heroes have been brought back
        UIInstanceDungeonNotificationWindow::AddBattleFieldInfo(
            FormatText(TextOf("DIC_WAR_NOTIFICATION_BATTLE_CONDITION"), condition->conditionName));
}

// A frame around the whole map.
void BattleManager::DrawBattleFieldEffect() {
    const auto* camera = CameraUtil::Control<BattleCameraControl>();
    if (!camera)
        return;
    constexpr float BATTLE_FIELD_CAMERA_OFFSET = 0.8f;
    // Half of the camera's range with the margin added: 20 by 12 becomes 10.4 by 6.4. The second
    // number goes into z, as the frame lies flat on the ground.
    const Vector2 scale =
        (camera->MovableRange() + Vector2{BATTLE_FIELD_CAMERA_OFFSET, BATTLE_FIELD_CAMERA_OFFSET}) * 0.5f;
    battleFieldEffect_.Play({.id = EffectID::BattleFieldEffect, .loop = true, .position = Vector3()},
                            {this, [scale](EffectController& effect) {
                                 // Set in the callback because the effect may arrive after the
                                 // method has returned; scale is captured by value for the same
                                 // reason.
                                 effect.GetObject().SetLocalScale({scale.x, 0.2f, scale.y});
                             }});
}

void BattleManager::OnBattleStartEffect() {
    OnBattleStartEffectAction.Raise();
    const auto effects = EffectRootController::FindEffectRoot();
    // An id of 0 means that the battle has no such effect; the listeners have been told either
    // way.
    if (const std::uint32_t id = OrEmpty(TableData).battleStartEffect; id && effects)
        effects->CreateTransformEffectToController(
            {.id = static_cast<int>(id), .target = CameraUtil::FindMainCameraObject()}, {});
}
void BattleManager::OnBattleStartEffectFinished() {
    // The camera is released before the event, so that listeners find it free already.
    if (const auto camera = CameraUtil::FindCameraComponent())
        camera->Stop = false;
    OnBattleStartEffectFinishedAction.Raise();
    RealTimeTalkManager::Request(IsRaidBattle() ? RealTimeTalkManager::RaidStart : RealTimeTalkManager::BattleStart);
}

void BattleManager::StopAiming() {
    Preparation->CancelPreparationSkill(0);
    Orders->ResetTarget(false);
}

// ---- How it ends

void BattleManager::OnRecvResult() {
    StopAiming();
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnBattleResult();
}

// A player who lost and retires sends both messages and leaves. One who recovers sends the first
// and stays, with IsBattleResult taken back and the battle's music on again. A winner sends
// nothing here and just leaves. A missing window counts as not lost, so the default answer isn't
// sent.
void BattleManager::SendBattleResultEnd() {
    if (GameMainObject::IsOfflineMode())
        return;
    const auto scene = FieldScene::GetInstance();
    const auto window = WindowManager::GetWindow<UIBattleFinish>();
    const bool isLost = window && !window->IsWin();
    const auto answer = window ? window->Response() : std::uint32_t{enum_battle_lose_response::retire};
    if (isLost)
        NetworkManager::SenderCL([&](SenderClient& sender) {
            sender.C2A_battle_result_lose_response(answer);
            if (answer == enum_battle_lose_response::retire)
                sender.C2A_battle_end_result(0);
        });
    if (isLost && answer == enum_battle_lose_response::recover) {
        IsBattleResult = false;
        PlayBattleBGM(false, false);
    } else if (scene) {
        scene->BattleEnd->RequestLeaveBattle();
    }
    if (const auto bosses = DailyBossManager::GetInstance())
        bosses->IsBossChallenge = false;
}

// TableData isn't touched, so that questions about the battle, such as its music for the result,
// still find the row.
void BattleManager::OnFinalizeBattle() {
    Forget();
    Orders->ResetTarget(false);
    FinalizeInteractive();
}

// ---- The player's fingers

void BattleManager::InitializeInteractive() {
    Orders->InitializeInteractive();
}
void BattleManager::FinalizeInteractive() {
    Preparation->CancelPreparationSkill(0);
    Orders->FinalizeInteractive();
}
void BattleManager::OnUnableInteractiveFromEventSceneCommand(bool unable) {
    unable ? FinalizeInteractive() : InitializeInteractive();
}
void BattleManager::SetCharacterRootScale(Vector3 scale) {
    if (characterRoot)
        characterRoot->GetObject().SetLocalScale(scale);
}
void BattleManager::SetCharacterRootLocalPosition(Vector3 position) {
    if (characterRoot)
        characterRoot->GetObject().SetLocalPosition(position);
}

// ---- Music

void BattleManager::PlayBattleBGM(bool isPenetration, bool isPenetrationBGMCrossFade) const {
    if (!TableData)
        return;
    const std::uint32_t shared = isPenetration ? TableData->bgmPenetration : 0;  // not every battle has one
    // Without others the battle's own music plays. With others it is the shared piece, or the own
    // one if the row has none. With a cross-fade wanted but no shared piece nothing is called, and
    // the music goes on as it is.
    if (!isPenetration || !isPenetrationBGMCrossFade)
        SoundManager::PlayStateBGM(shared ? shared : TableData->bgm);
    else if (shared)
        SoundManager::PlayCrossFadeBGM(static_cast<int>(shared), 1, 0.2f, -0.2f, 0.2f);
}
int BattleManager::GetResultBGMID(bool isWin) const {
    // With no row to ask, 120 serves for a win and 130 for a loss.
    if (!TableData)
        return isWin ? 120 : 130;
    return static_cast<int>(isWin ? TableData->bgmWin : TableData->bgmLoss);
}
void BattleManager::PlayResultBGM(bool isWin) const {
    SoundManager::PlayBGM(GetResultBGMID(isWin));
}
