/*
 * Owns the parts that make up the field and leads them through its life: setup, the update of each
 * frame, changes of area or block, and the end. Most of the work is done in the parts, while the
 * order in which they are called is settled here. A change takes IsEnable from the player and sets
 * IsFieldLoading, and Arrive lets him act again. Self can be null at any of these moments, so it
 * is checked before use. Functions that look the manager up by GetInstance do nothing, or answer
 * null or false, when there is none.
 */
#include "FieldManager.h"

#include "characters/looks/CharacterObjectRootController.h"
#include "core/NetworkManager.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/blocks/MapFog.h"
#include "field/scene/AutoMoveWatch.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldDramas.h"
#include "field/scene/FieldFishing.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldPeople.h"
#include "field/scene/FieldQuests.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldServants.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/ObjectsInView.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_event_type.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/features/hud/UIFieldMaterialInfo.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

// The parts receive the manager while it is still being built. Their constructors may keep the
// reference, but can't rely on the other parts being there yet.
FieldManager::FieldManager()
    : Norwends(std::make_unique<FieldNorwends>(*this)),
      Servants(std::make_unique<FieldServants>(*this)),
      Objects(std::make_unique<ObjectsInView>(*this)),
      SelfPlayer(std::make_unique<FieldSelf>(*this)),
      Movement(std::make_unique<SelfMovement>(*this)),
      Touches(std::make_unique<FieldTouch>(*this)),
      AutoMoves(std::make_unique<AutoMoveWatch>(*this)),
      Notices(std::make_unique<FieldNotices>(*this)),
      Dramas(std::make_unique<FieldDramas>(*this)),
      People(std::make_unique<FieldPeople>(*this)),
      Quests(std::make_unique<FieldQuests>()),
      Fishing(std::make_unique<FieldFishing>(*this)),
      Battles(std::make_unique<FieldBattles>(*this)) {}
// Defined here because the parts can only be deleted where their types are complete, and this is
// where their headers are included.
FieldManager::~FieldManager() = default;

void FieldManager::InitializeManager() {
    // Has to come first: the root of the characters hangs below it and the object pools are given
    // it.
    root_ = currentScene->Root().AddChild("FieldRootObject");
    characterRoot =
        CharacterObjectRootController::AddCharacterObjectRootController(root_->AddChild("CharacterRootObject"));
    ObjectPoolControl.InitializeManager(*root_);
    ManagerInfo.ReadSettings();
    AutoMoves->InitializeManager();
    Touches->InitializeManager();
}
void FieldManager::FinalizeManager() {
    Movement->FinalizeInteractive();
    Touches->SetFocusedCharacter(nullptr);
    // Messages are cut off before the cache and the objects go, so that no part is told of
    // something while its objects are being taken down.
    RemoveReceiver();
    ObjectCache.ClearCache();
    if (root_)
        root_->Destroy();
    // Last, so that whatever runs during the steps above still finds the manager through
    // GetInstance.
    RemoveInstance();
}

// A part that listens to the server must be entered here, or it is never set up. The count has to
// match the entries: a place left over would hold a null, which both loops would call. The
// pointers are only lent, and the parts stay with their members.
std::array<Models::ServerListener*, 11> FieldManager::Listeners() const {
    return {Objects.get(), Norwends.get(), Servants.get(), SelfPlayer.get(), AutoMoves.get(), Notices.get(),
            Dramas.get(),  People.get(),   Quests.get(),   Fishing.get(),    Battles.get()};
}
void FieldManager::SetupReceiver() {
    for (Models::ServerListener* part : Listeners())
        part->OnSetupReceiver();
    if (const auto blocks = BlockManager::GetInstance())
        blocks->SetupReceiver();
}
void FieldManager::RemoveReceiver() {
    for (Models::ServerListener* part : Listeners())
        part->OnRemoveReceiver();
    if (const auto blocks = BlockManager::GetInstance())
        blocks->RemoveReceiver();
}

void FieldManager::OnUpdate() {
    Objects->OnUpdate();
    Norwends->OnUpdate();
    Servants->OnUpdate();
    Touches->OnUpdate();
    Movement->OnUpdate();
    AutoMoves->OnUpdate();
    SelfPlayer->OnUpdate();
    // Comes after the parts, so events and fog go by the position that the player has once these
    // are updated.
    if (const auto blocks = BlockManager::GetInstance(); blocks && Self && Self->IsEnable) {
        blocks->Locations->RunEventLocations(*Self);
        // Asked a second time, because an event that has just run may have taken the player away.
        if (Self)
            blocks->Fog->UpdateMapFog(Self->GetObject().Position());
    }
    Touches->UpdateIdleTime();
    ObjectPoolControl.OnUpdate();
}
// The block is kept in two places, on the player's object and in the user's model, which must
// agree. Without a player neither is changed.
void FieldManager::OnBlockMove(std::uint32_t block) {
    if (!Self)
        return;
    Self->SetBlock(block);
    Models::UserInfoModel::Get().MasterAreaBlock = block;
}
void FieldManager::SetFieldLoading(bool isLoading) {
    // Only the beginning of loading clears the view. Its end leaves in place what has come in
    // meanwhile.
    if (isLoading)
        Objects->Clear();
    IsFieldLoading = isLoading;
}
void FieldManager::OnAppFocus(bool hasFocus) {
    Movement->OnAppFocus(hasFocus);
}

// ---- What becomes of a place

void FieldManager::SetSelfEnable(bool isEnabled) {
    // Without a player the wish is lost: it isn't kept for one who comes later.
    if (Self)
        Self->IsEnable = isEnabled;
}
// Leaves the player halted and disabled, with the objects in view cleared by SetFieldLoading.
// Loading ends in OnInitializeAreaLoadEnd, but he can't act before Arrive.
void FieldManager::OnInitializeAreaImmediatelyFollowing() {
    SetupReceiver();
    Battles->Clear();
    SetFieldLoading(true);
    Movement->ClSelfMoveStop(true);
    SetSelfEnable(false);
    Fishing->Characters.DeleteOtherFishCharacter();
}
void FieldManager::OnInitializeArea() {
    Movement->InitializeInteractive();
    Movement->DeleteMoveTargetMarkerEffect();
    Fishing->DeleteFishEffect();
}
// The player is seen from here on, yet stays disabled until the area is finished.
void FieldManager::OnInitializeAreaLoadEnd() {
    SetFieldLoading(false);
    if (Self)
        Self->SetVisible(true);
}
// Both kinds of change end here. A player who had to be rescued from a trap doesn't take up his
// automatic movement again.
void FieldManager::Arrive() {
    SetSelfEnable(true);
    Touches->SetTouchTouchInvincible();
    if (!Movement->RescueFromTrap())
        AutoMoves->CheckAndRebootAutoMove();
}
void FieldManager::OnFinishInitializeArea() {
    Arrive();
    const auto autopilot = AutopilotManager::GetInstance();
    // The autopilot works on the object that it is given, so it is started anew with the present
    // one and keeps its mode.
    if (Self && autopilot && autopilot->IsAutopilotActive())
        autopilot->ActivateAutopilot(Self->GetObject(), autopilot->Mode(), {});
    Models::WarpPointModel::Get().OnFinishInitializeArea();
    Models::WarModel::Get().OnFinishInitializeArea();
    Models::EnigmaModel::Get().OnFinishInitializeArea();
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnFinishInitializeArea();
    // Raised last, so that whoever listens finds the models and the talk already informed.
    OnFinishInAreaChange.Raise();
}
// Halts and disables the player and clears the view as a change of area does, but leaves
// receivers, battles and fishing alone.
void FieldManager::OnAreaBlockChange() {
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnAreaBlockChange();
    Movement->ClSelfMoveStop(true);
    SetSelfEnable(false);
    SetFieldLoading(true);
}
void FieldManager::OnFinishAreaBlockChange() {
    Arrive();
    Models::WarpPointModel::Get().OnFinishAreaBlockChange();
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnFinishAreaBlockChange();
    OnFinishInAreaChange.Raise();
}
// Gives back what holds the player's input, so that neither a focused character nor a drama's hold
// on the keys outlasts the area.
void FieldManager::OnFinalizeArea() {
    Movement->FinalizeInteractive();
    Touches->SetFocusedCharacter(nullptr);
    Dramas->RemoveKeyInputUIPriority();
}

// ---- For scenes and windows

void FieldManager::OnUnableInteractiveFromEventSceneCommand(bool unable) {
    // If a scene ends while the field is loading, unable is false and IsFieldLoading true, which
    // gives false: he stays disabled, though interaction is set up again below.
    SetSelfEnable(!unable && !IsFieldLoading);  // who is on his way waits until he has arrived
    if (unable)
        Movement->FinalizeInteractive();
    else
        Movement->InitializeInteractive();
}
void FieldManager::SetCharacterRootScale(Vector3 scale) {
    // Only the height decides, so (1, 0, 1) counts as hidden. The collider goes off before the
    // shrinking and comes back after the growing, and so is never on at a height of zero.
    const bool isSeen = scale.y > 0;
    if (Self && !isSeen)
        Self->SetColliderEnable(false);
    if (characterRoot)
        characterRoot->GetObject().SetLocalScale(scale);
    if (Self && isSeen)
        Self->SetColliderEnable(true);
}
void FieldManager::SetCharacterRootLocalPosition(Vector3 position) {
    if (characterRoot)
        characterRoot->GetObject().SetLocalPosition(position);
}

void FieldManager::ForceSelfMoveStop(bool clearSwipeInfo) {
    if (const auto manager = GetInstance())
        manager->Movement->SelfMoveStop(clearSwipeInfo);
}
void FieldManager::SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& points, float speed) {
    Movement->SendObjectMoveRequest(object, points, speed);
}
void FieldManager::AbortAutopilot() {
    const auto manager = GetInstance();
    if (!manager)
        return;
    // Saved before the autopilot is switched off, and also when none is running. The focus below
    // is dropped in both cases.
    AutopilotManager::SaveAutopilotModeConfig();
    if (const auto autopilot = AutopilotManager::GetInstance(); autopilot && autopilot->IsAutopilotActive())
        autopilot->DeactivateAutopilot();
    manager->Touches->SetFocusedCharacter(nullptr);
}

Ref<FieldObjectData> FieldManager::GetFieldData(std::uint32_t objectId) {
    const auto manager = GetInstance();
    // An id of 0 finds nobody, not even a player whose own information still holds 0.
    if (!manager || !objectId)
        return nullptr;
    if (manager->Self && manager->Self->BaseInfo().objectid == objectId)
        return manager->Self.Get();
    return manager->FindCharacter(objectId);
}
bool FieldManager::IsSelfObjectID(std::uint32_t objectId) {
    // Compares with the id that the manager keeps and not with the player's object, so it can
    // answer while Self is null.
    return GetInstance() && GetInstance()->SelfObjectID == objectId;
}

void FieldManager::SwitchBattleMotion(FieldObjectData& object, bool start) {
    using ObjectState::OBJECT_STATE;
    // An object that lies in the pool isn't shown, and one without a state controller has no
    // motion to switch.
    if (object.IsInPool() || !object.StateCtrl)
        return;
    if (start)
        object.StateCtrl->RequestState(OBJECT_STATE::REPEAT_SWING);
    else
        object.StateCtrl->ForceChangeState(OBJECT_STATE::IDLE);
}

// ---- Models

SceneObject* FieldManager::GetPoolObject(std::uint64_t id) {
    // The first call for an id only creates its pool and returns null; a later one spawns from it
    // once it is there. Callers must take null as "not yet" and manage without the model.
    if (ObjectPoolControl.IsPoolCreated(id))
        return ObjectPoolControl.Spawn(id);
    ObjectPoolControl.CreatePool(id);
    return nullptr;
}
bool FieldManager::StackPoolObject(std::uint64_t id, SceneObject& model) {
    // If this is false, the pool hasn't taken the model, and it is still the caller's to deal
    // with.
    return ObjectPoolControl.TryRecycle(id, model);
}
void FieldManager::OnClearGameCaches() {
    ObjectPoolControl.ClearPool();
    ObjectCache.ClearCache();
}

// ---- Names and marks

void FieldManager::MakeFieldCharacterUI(FieldObjectData& one) {
    // Without the window of marks nothing happens, and the character isn't remembered for when it
    // opens. The two functions below do the same.
    if (const auto marks = UIFieldMarks::Find())
        marks->Follow(one);
}
void FieldManager::MakeCharacterIndicator(FieldObjectData& one) {
    if (const auto marks = UIFieldMarks::Find())
        marks->Point(one);
}
void FieldManager::MakeFieldNhorwendUI(NorwendFieldData& norwend) {
    if (const auto marks = UIFieldMarks::Find())
        marks->Follow(norwend);
}
void FieldManager::MakeFieldMaterialUI(ActiveBlockEventLocation& location) {
    // A location whose object isn't there gets no information.
    if (location.rectInfo.gameObj)
        location.rectInfo.gameObj->Require<UIFieldMaterialInfo>().SetRectInfo(location);
}
void FieldManager::UpdateFieldMaterialUI(ActiveBlockEventLocation& location) {
    // An update takes the same way as the making, but passes over locations of other types.
    if (location.IsOfType(Network::mission_protocol::enum_event_type::material))
        MakeFieldMaterialUI(location);
}

}  // namespace Norwend::Zoz
