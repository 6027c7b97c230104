/*
 * Owns the parts of a battle and leads it from its beginning to its end, holding what they share:
 * who plays, which side is the own one, the camera mode and the events. InitializeNorwendBattle
 * ends whatever went before, works out the own Norwend and team, connects the parts to the server
 * and hands them the field. While a round runs, OnUpdate lets the parts take their steps;
 * OnRoundEnd stops input, clears the parts and silences the events. The rest are mainly lookups by
 * object, account or team, and the check of which characters can be seen.
 */
#include "NorwendBattleManager.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleDropItems.h"
#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/NorwendBattleTalk.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleAssistantData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/UserInfoModel.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/NorwendBattleTutorialManager.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using enum NorwendBattleCameraMode;
using NorwendData::NorwendBattleGameMode;

// Each part gets a manager that isn't finished yet, so a part's constructor may keep the reference
// but mustn't reach for the other parts through it.
NorwendBattleManager::NorwendBattleManager()
    : Fighters(std::make_unique<NorwendBattleFighters>(*this)),
      Round(std::make_unique<NorwendBattleRound>(*this)),
      Input(std::make_unique<NorwendBattleInput>(*this)),
      Hits(std::make_unique<NorwendBattleHits>(*this)),
      Areas(std::make_unique<NorwendBattleAreas>(*this)),
      DropItems(std::make_unique<NorwendBattleDropItems>(*this)),
      Effects(std::make_unique<NorwendBattleEffects>(*this)),
      Talk(std::make_unique<NorwendBattleTalk>(*this)) {
    // Has to exist before the steps are added, as one of them takes its pointer.
    NorwendBattleBulletManager::SetInstance(Shared<NorwendBattleBulletManager>::Make());
    steps_.Add(Input.get(), &NorwendBattleInput::OnUpdateInteractive);
    steps_.Add(NorwendBattleBulletManager::GetInstance().Get(), &NorwendBattleBulletManager::OnUpdate);
    steps_.Add(this, &NorwendBattleManager::UpdateNorwendVisable);
    steps_.Add(Fighters.get(), &NorwendBattleFighters::OnUpdateCheckNorwend);
    steps_.Add(Fighters.get(), &NorwendBattleFighters::OnUpdateCheckMob);
    steps_.Add(DropItems.get(), &NorwendBattleDropItems::OnUpdate);
    steps_.Add(Fighters.get(), &NorwendBattleFighters::OnUpdateAITargetHate);
    steps_.Add(Areas.get(), &NorwendBattleAreas::OnUpdate);
    steps_.Add(Round.get(), &NorwendBattleRound::OnUpdateTime);
    steps_.Add(Effects.get(), &NorwendBattleEffects::OnUpdateEffect);
}
// Stands here, below the parts' headers, because unique_ptr needs their full types to delete them.
NorwendBattleManager::~NorwendBattleManager() = default;

void NorwendBattleManager::OnUpdate() {
    // The parts rest outside a round, but running_ goes on until OnRoundEnd stops it.
    if (IsRoundStart())
        steps_.Raise();
    running_.Step();
}

void NorwendBattleManager::FinalizeManager() {
    OnRoundEnd(true);
    RemoveInstance();
}

// ---- How a battle begins

std::array<Models::ServerListener*, 7> NorwendBattleManager::Listeners() const {
    // Both connecting and disconnecting go through this one list, so a part added here can't be
    // forgotten in one of them. The size in the type has to grow with it.
    return {Fighters.get(), Round.get(), Input.get(), Hits.get(), Areas.get(), DropItems.get(), Talk.get()};
}
void NorwendBattleManager::SetupProtcol() {
    for (auto* part : Listeners())
        part->OnSetupReceiver();
}
void NorwendBattleManager::RemoveProtocol() {
    for (auto* part : Listeners())
        part->OnRemoveReceiver();
}

void NorwendBattleManager::InitializeNorwendBattle(const Game& game, const std::string& battleKey, const Field& field,
                                                   bool isVisitor, std::uint32_t watchedTeam) {
    // Comes before anything is set: it clears CurrentBattleKey and destroys the old root, so later
    // on it would undo the new battle.
    OnRoundEnd(true);  // of one that hasn't come to its end
    // Only the address is kept, so the game data has to outlive the battle.
    CurrentGameData = &game;
    CurrentBattleKey = battleKey;
    Players = field.players;
    IsVisitor = isVisitor;
    SelfAccountID = Models::UserInfoModel::Get().AccountId;
    // 0 stands for none. A visitor keeps object 0 and takes the watched team, else that of the
    // first Norwend, else 0; a player gets both from the Norwend whose owner is this account.
    SelfObjectID = SelfTeamID = 0;
    if (isVisitor && watchedTeam)
        SelfTeamID = watchedTeam;  // that of whoever has lost and goes on watching
    else if (isVisitor && !field.norwends.empty())
        SelfTeamID = field.norwends.front().baseinformation.teamid;
    if (!isVisitor)
        for (const auto& norwend : field.norwends)
            if (const auto& info = norwend.baseinformation; info.owner_accountid == SelfAccountID) {
                SelfObjectID = info.objectid;
                SelfTeamID = info.teamid;
            }
    NorwendBattleObjectRoot = currentScene->Root().AddChild("NorwendBattleRootObject");
    CharacterRoot = CharacterObjectRootController::AddCharacterObjectRootController(
        NorwendBattleObjectRoot->AddChild("NorwendBattleCharacterRootObject"));
    VisitTargetPlayerIndex = 0;
    StraightShotTarget.reset();
    SetCurrentCameraMode(isVisitor ? FollowWatch : NormalPlay);
    SetupProtcol();
    Fighters->Begin(field.norwends, field.npcs);
    Round->Begin(field.teams);
    Round->OnRecvScores(field.teamdatas);
    if (isVisitor)
        Round->SetRoundTime(field.begintime, field.endtime);
    WindowManager::Close(WindowIndex::NorwendBattleMatchingWindow);
    SoundManager::ChangeMixerSnapshot("Default", 0.1f);
}

void NorwendBattleManager::OnVisitStart() {
    CurrentPhase = NorwendBattleGamePhase::Play;
    Input->InitializeInteractive();
}

// ---- How it ends

void NorwendBattleManager::CloseWindowsForBattleEnd() {
    WindowManager::Close({WindowIndex::NorwendBattleFieldMenu, WindowIndex::NorwendBattleOptionMenu,
                          WindowIndex::UINorwendBattleDamageNotifyWindow, WindowIndex::NorwendBattleCountDownWindow,
                          WindowIndex::NorwendBattleTeamResultWindow});
}

// Runs before each new battle too, even when none was on, so each step has to bear being repeated.
// Input lets go while SelfBattleCharacter is still there, and the field goes last. With
// destroyField false the characters and their root stay until a later call with true.
void NorwendBattleManager::OnRoundEnd(bool destroyField) {
    CloseWindowsForBattleEnd();
    CurrentPhase = NorwendBattleGamePhase::End;
    running_.Stop();
    Input->UnInitializeInteractive();
    Fighters->End();
    Areas->Clear();
    DropItems->Clear();
    Effects->Clear();
    NorwendBattleBulletManager::GetInstance()->DestroyAll();
    WindowManager::Delete(WindowIndex::UINorwendBattleFieldUIControllPanel);
    NorwendBattleTutorialManager::UnInitializeManager();
    HighLightFriendObjId = 0;
    CurrentBattleKey.clear();
    SilenceEvents();
    RemoveProtocol();
    SoundManager::ChangeMixerSnapshot("Default", 0.1f);
    if (destroyField)
        Clear();
}

void NorwendBattleManager::Clear() {
    WindowManager::Close({WindowIndex::NorwendBattlePVEWinCutscene, WindowIndex::NorwendBattleResultWindow});
    // Let go before the collections that hold the characters are emptied, so it isn't left
    // pointing to one that is gone.
    SelfBattleCharacter = nullptr;
    FieldNorwendCharacters.Clear();
    FieldAICharacters.Clear();
    FieldAINorwendCharactersPool.clear();
    if (NorwendBattleObjectRoot)
        NorwendBattleObjectRoot->Destroy();
}

// Whoever listens has to subscribe again for the next battle. onLeaveNorwendBattleField isn't in
// the list, because OnAreaInitialize still calls it after OnRoundEnd.
void NorwendBattleManager::SilenceEvents() {
    const auto silence = [](auto&... events) { (events.Clear(), ...); };
    silence(onRoundStart, onAddCharacter, onAddConquestArea, onAddDropItem, onHighLightObject, onChangeCameraMode,
            onRecvObjectDead, onRecvConquestAreaUpdate, onRecvAreaDominated, onConquestAreaDominated,
            onUpdateConquestSituation, onSendSelfMovingToConquestArea, onRuningInToDeadZone, onRuningInToSkillZone,
            onRecvIntervalTeamResult, onRecvTeamScoreUpdate, onRecvSystemNotify, onRecvStamp, onRecvChat, onRecvMarker);
}

void NorwendBattleManager::OnAreaInitialize() {
    if (onLeaveNorwendBattleField)
        OnRoundEnd(true);
    CallOnce(onLeaveNorwendBattleField);
}

// ---- What is fought

bool NorwendBattleManager::IsTutorial() const {
    return OrEmpty(CurrentGameData).gameMode == NorwendBattleGameMode::Tutorial;
}
bool NorwendBattleManager::IsPvP() const {
    return CurrentGameData && CurrentGameData->gameType == NorwendData::NorwendBattleGameType::PvP;
}
bool NorwendBattleManager::IsMultiplePlayerTeam() const {
    const auto mode = OrEmpty(CurrentGameData).gameMode;
    return mode == NorwendBattleGameMode::FreeForAll || mode == NorwendBattleGameMode::TournamentQualifying ||
           mode == NorwendBattleGameMode::TournamentFinal;
}
bool NorwendBattleManager::CreateSituationBar() const {
    const auto mode = OrEmpty(CurrentGameData).gameMode;
    return IsMultiplePlayerTeam() || mode == NorwendBattleGameMode::Conquest ||
           mode == NorwendBattleGameMode::RoomConquestMatch;
}

// ---- Who fights

Ref<NorwendBattleBattleData> NorwendBattleManager::SelfBattleData() const {
    return SelfBattleCharacter ? SelfBattleCharacter->BattleData : nullptr;
}
// False without a character, so someone who only watches isn't taken for dead.
bool NorwendBattleManager::IsSelfDead() const {
    return SelfBattleCharacter && SelfBattleCharacter->BattleCharacterController &&
           SelfBattleCharacter->BattleCharacterController->IsDead();
}
// Players' Norwends are searched before the others. Null for an unknown id, by which
// NorwendBattleInput tells that a position belongs to someone who isn't on the field.
Ref<NorwendBattleManager::Character> NorwendBattleManager::GetFieldCharacter(std::uint32_t objectId) const {
    if (const auto* player = FieldNorwendCharacters.Find(objectId))
        return player->get();
    const auto* other = FieldAICharacters.Find(objectId);
    return other ? other->get() : nullptr;
}
std::vector<Shared<NorwendBattleManager::Character>> NorwendBattleManager::Everybody() const {
    // Copies of the shared pointers: they keep each character alive while a caller goes through
    // them, even if one leaves the field meanwhile.
    std::vector<Shared<Character>> all;
    for (const auto& [id, one] : FieldNorwendCharacters)
        all.push_back(one);
    for (const auto& [id, one] : FieldAICharacters)
        all.push_back(one);
    return all;
}

// Gives a copy, and an empty Player when none fits, so callers have no null to check but must tell
// the empty one by its fields.
template <class F>
static NorwendBattleManager::Player FirstOf(const std::vector<NorwendBattleManager::Player>& players, F isWanted) {
    const auto found = std::find_if(players.begin(), players.end(), isWanted);
    return found == players.end() ? NorwendBattleManager::Player() : *found;
}
NorwendBattleManager::Player NorwendBattleManager::GetFieldPlayer(std::uint32_t accountId) const {
    return FirstOf(Players, [=](const Player& player) { return player.accountid == accountId; });
}
NorwendBattleManager::Player NorwendBattleManager::GetFieldPlayerByTeam(std::uint32_t teamId) const {
    return FirstOf(Players, [=](const Player& player) { return player.teamid == teamId; });
}
Ref<NorwendBattleFieldCharacterNorwend> NorwendBattleManager::GetFieldPlayerNorwendByAccountId(
    std::uint32_t accountId) const {
    return FieldNorwendCharacters
        .First([=](const auto& norwend) { return norwend->player_Struct.accountid == accountId; })
        .get();
}

void NorwendBattleManager::SetHighLightTargetObjectID(std::uint32_t objectId) {
    // Choosing the same one again takes the mark away: 7 marks 7, a second 7 gives 0, and
    // listeners are told 0.
    HighLightFriendObjId = objectId == HighLightFriendObjId ? 0 : objectId;
    for (const auto& [id, norwend] : FieldNorwendCharacters)
        if (norwend->UIFieldInfo)
            norwend->UIFieldInfo->ActiveHighLightTarget(id == HighLightFriendObjId);
    onHighLightObject.Raise(HighLightFriendObjId);
}

void NorwendBattleManager::UpdateKVBConfig() {
    auto& config = Config::GetGameConfig();
    const auto help =
        NorwendBattleAssistantTableHelper::GetNorwendBattleAssistantData(config.NorwendBattleAssistant.value());
    // An unknown assistant leaves the player's settings as they are.
    if (!help)
        return;
    config.NorwendBattleNoneFireButtonMode.SetValue(!help->noneFireButton);
    config.NorwendBattleAllowChangeTargetReticle.SetValue(!help->allowChangeTargetInReticle);
    config.NorwendBattleFullAutoFireMode.SetValue(!help->fullAutoFireMode);
    config.NorwendBattleAutoAimAtBattleStart.SetValue(!help->autoAimAtBattleStart);
}

// ---- How it is seen

void NorwendBattleManager::SetCurrentCameraMode(NorwendBattleCameraMode mode) {
    // Stored before the event, so a listener that asks for the current mode gets the new one. The
    // event is raised even when the mode is the same as before.
    cameraMode_ = mode;
    onChangeCameraMode.Raise(mode, GetCameraLookTargetObject());
}
bool NorwendBattleManager::IsPlayingCameraMode() const {
    return cameraMode_ == NormalPlay || cameraMode_ == SniperPlay;
}

void NorwendBattleManager::UpdateNorwendVisable() {
    constexpr float next_check_visable_time = 0.5f;
    const auto* camera = Camera::Main();
    if (!camera || (!IsVisitor && !SelfBattleData()))
        return;
    nextCheckVisibleTimeLeft_ -= Time::Delta();
    const bool isFarCheckDue = nextCheckVisibleTimeLeft_ <= 0;
    for (const auto& one : Everybody())
        if (one->BattleData)
            CheckCharacterUIInfo(*one->BattleData, camera->GetObject().Position(), isFarCheckDue);
    // Added rather than set, so a late check doesn't shift the rhythm: at -0.02 the next one is
    // due in 0.48 s.
    if (isFarCheckDue)
        nextCheckVisibleTimeLeft_ += next_check_visable_time;
}

void NorwendBattleManager::CheckCharacterUIInfo(NorwendBattleBattleData& data, Vector3 camera,
                                                bool isFarCheckDue) const {
    // Squared distance on the viewport, which is 1 wide and 1 high. With the reticle at (0.5, 0.5)
    // a label at (0.9, 0.9) has 0.32 and is out, one at (0.9, 0.5) has 0.16 and stays.
    constexpr float ui_view_field_sqr = 0.3f;
    if (data.IsDead()) {
        data.IsInViewSide = data.IsBehindTheCover = false;
        return;
    }
    data.IsHideBySystem = !IsRoundStart();
    const Vector3 label = data.GetObject().Position() + Vector3(0, data.UIHeight, 0);
    data.FieldViewPos = Camera::Main()->WorldToViewportPoint(label);
    const Vector3 onScreen{data.FieldViewPos.x, data.FieldViewPos.y, 0};
    data.CenterViewPortDistanceSqr = (onScreen - ReticleViewPortPosCache).SquaredLength();
    data.UIViewPos = onScreen - Vector3(0.5f, 0.5f, 0);
    if (data.IsBehindCamera() || data.CenterViewPortDistanceSqr > ui_view_field_sqr) {
        data.IsInViewSide = false;
        return;
    }
    // Leaving the view shows at once, but coming back waits for the far check, about half a second
    // at most, which spares the distance and the ray in the frames between.
    if (!isFarCheckDue)
        return;
    data.DistanceToSelfCamera = (label - camera).Flat().Length();
    data.IsInViewSide = data.DistanceToSelfCamera < SelfTargetSearchRange;
    if (!data.IsInViewSide)
        return;
    // The ray runs from the chest towards the camera, and a hit on the map's collision counts as
    // cover. Out of range it isn't cast and the last answer stays.
    const Vector3 from = data.Chest();
    data.IsBehindTheCover =
        Physics::Raycast({from, Places::Direction(from, camera)}, data.DistanceToSelfCamera, LayerUtility::MapCollision)
            .has_value();
}
