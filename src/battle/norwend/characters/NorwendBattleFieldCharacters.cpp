/*
 * Builds the scene objects of those who fight and ties each to the server's record of it and to
 * the table rows it is made from. Norwends of players and of the computer share one MakeCharacter,
 * into which virtual methods put what differs; monsters have their own. Both wait for the look,
 * add the components, fill the battle data, add the controller, and only then apply the parameters
 * and bind the motions. The data has to be set, by an Initialize method or the constructor, before
 * MakeCharacter runs. One from the pool takes a new record instead and isn't made again.
 */
#include "NorwendBattleFieldCharacters.h"

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleTransmissionController.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/looks/PreloadLook.h"
#include "characters/parts/CharacterFootController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/NetworkManager.h"
#include "engine/CharacterController.h"
#include "engine/Scene.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleAINorwendSetData.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "models/norwendbattle/NorwendBattleFieldPartInfo.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::NorwendBattleFieldPartInfo;
using Norwend::Models::NorwendBattleNorwendPartsSlot;

// FindControllers runs last, when the components beside the battle data are there to be found;
// later steps use ActionCtrl without setting it themselves.
static void AddComponents(NorwendBattleFieldCharacterBase& one, SceneObject& object) {
    one.BattleData = object.Add<NorwendBattleBattleData>();
    object.Add<CharacterController>();
    object.Add<ActionController>();
    object.Add<CharacterMaterialColorController>();
    one.BattleData->FindControllers();
}
// Both callers fill the battle data first, since the controller is handed that data as soon as it
// exists.
static void AddController(NorwendBattleFieldCharacterBase& one) {
    one.BattleCharacterController = one.BattleData->GetObject().Add<NorwendBattleFieldCharacterController>();
    one.BattleCharacterController->SetupBattleData(*one.BattleData);
}

// ---- Players' Norwends

void NorwendBattleFieldCharacterNorwend::SetBaseData(const NorwendRecord& norwend, Role role, Body body) {
    norwend_struct = norwend;
    ObjectId = norwend.baseinformation.objectid;
    RoleData = role;
    TableData = body;
}
void NorwendBattleFieldCharacterNorwend::InitializeAsPlayer(const PlayerRecord& player, const NorwendRecord& norwend,
                                                            Role role, Body body) {
    player_Struct = player;
    SetBaseData(norwend, role, body);
}
void NorwendBattleFieldCharacterNorwend::InitializeBattleData() {
    BattleData->InitializeAsFieldPlayerNorwend(*TableData, RoleData, norwend_struct, player_Struct);
}
// The id makes the name unique among players: object 12 is called Player_12.
std::string NorwendBattleFieldCharacterNorwend::ObjectName() const {
    return "Player_" + std::to_string(ObjectId);
}
NorwendBattleFieldCharacterNorwend::Parts NorwendBattleFieldCharacterNorwend::PartInfos() const {
    Parts parts;
    // A part code of 0 marks an empty entry, so the result can be shorter than the record's list.
    for (const auto& part : norwend_struct.parts)
        if (part.code) {
            parts.push_back(Shared<NorwendBattleFieldPartInfo>::Make());
            parts.back()->Setup(part);
        }
    return parts;
}

// Runs across several waits, so the caller has to hold this object until the routine ends. Success
// shows only in BattleData, which the callers test afterwards.
Routine NorwendBattleFieldCharacterNorwend::MakeCharacter() {
    const NorwendModelData look(TableData, static_cast<std::uint32_t>(RoleData->baseModelId));
    co_await PreloadLook(look, ActionSet::NorwendBattleNorwend);
    auto* model = CharacterModels::Make(look);
    // BattleData is still null here, which is how NorwendBattleFighters notices that nothing was
    // made.
    if (!model)
        co_return;
    model->name = ObjectName();
    model->SetActive(true);
    AddComponents(*this, *model);
    // A position that isn't a number leaves the model where it was made.
    // NorwendBattleFighters::Place sets position and yaw again once this routine is done.
    if (const Vector3 place = NetworkManager::s4cVector3(norwend_struct.baseinformation.position);
        Places::IsNumber(place))
        model->SetPosition(place);  // it is seen while its parts are loaded
    // Virtual: one of the computer fills the data from its AI row, where a player's uses the
    // player's record.
    InitializeBattleData();
    AddController(*this);
    BattleData->FootCtrl = model->Add<CharacterFootController>();
    model->Add<NorwendBattleTransmissionController>();
    ActionFiles(ActionSet::NorwendBattleNorwend, look).LoadAction(*BattleData->ActionCtrl);
    CharacterBase::BindModel(*BattleData, *model, MotionLoader(look.base), WornModels());
    // The feet are set up with the controller, so this can't move above AddController.
    BattleData->FootCtrl->SetupInNorwendBattle(*BattleCharacterController);
    NorwendCharacter::CreateCoverMaterial(*model, 0, norwend_struct.covercode);
    DeployParameter(norwend_struct.baseinformation);
    // For a Norwend only InitializeAsAI sets AICharacterData, so null means a player's.
    if (!AICharacterData)  // a blast reaches the computer's like monsters, through walls too
        FindHitCheckTran();
    // Last, because parts hang on bones that are looked up by name below this object. The routine
    // ends only when they are done.
    co_await BattleData->CreateNorwendParts(PartInfos());
}

void NorwendBattleFieldCharacterNorwend::SyncPlayerInfo(const BaseRecord& info) {
    // Only the base information is renewed; parts, cover and codes stay those of the first record.
    norwend_struct.baseinformation = info;
    NorwendBattleFieldCharacterBase::SyncPlayerInfo(info);
}

void NorwendBattleFieldCharacterNorwend::OnUpdateHorizonalInputMove(int forward, int horizonal) {
    // Ground level 1, nearly down, is already enough to steer. At 0 the push is dropped, not kept
    // for the landing. The controller is null until MakeCharacter has added it.
    if (BattleCharacterController && BattleCharacterController->IsGroundActionLevel() &&
        BattleCharacterController->CanHorizonalMoveByHumanInput())
        BattleCharacterController->OnAddInputForce(forward, horizonal, false);
}
void NorwendBattleFieldCharacterNorwend::OnRotate(float yawSpeed) {
    // Turning works in the air too. The controller has to be there, so this is for after
    // MakeCharacter.
    if (!IsDead())
        BattleCharacterController->RequestHorizonalRotate(yawSpeed);
}
bool NorwendBattleFieldCharacterNorwend::RequestChangeToAdsMode(bool active) {
    // The request comes last, so it is made only for one that lives and stands on the ground. That
    // holds for leaving the mode as well as for entering it.
    return !IsDead() && BattleCharacterController->IsGroundActionLevel() &&
           BattleCharacterController->RequestChangeToAdsMode(active);
}

// ---- Those of the computer

void NorwendBattleFieldCharacterAINorwend::InitializeAsAI(const NorwendRecord& norwend, Role role, Body body,
                                                          Ptr<const NorwendData::NorwendBattleAICharacterData> ai,
                                                          Set set) {
    // Both rows and the record are in place before the personality and the first order, so that
    // nothing called there meets a null AICharacterData.
    AICharacterData = ai;
    SetData = set;
    SetBaseData(norwend, role, body);
    SetupAIPersonality();
    OnRecvOrder(norwend.baseinformation.ai_information);
}
std::string NorwendBattleFieldCharacterAINorwend::CharacterName() const {
    // player_Struct, with which the base class answers, is never filled for one of the computer.
    return AICharacterData->characterName.Str();
}
void NorwendBattleFieldCharacterAINorwend::InitializeBattleData() {
    BattleData->InitializeAsFieldAINorwend(*TableData, RoleData, norwend_struct.baseinformation, *AICharacterData);
}
std::string NorwendBattleFieldCharacterAINorwend::ObjectName() const {
    return "NorwendBattle_AI_Norwend" + std::to_string(ObjectId);
}
NorwendBattleFieldCharacterNorwend::Parts NorwendBattleFieldCharacterAINorwend::PartInfos() const {
    using enum NorwendBattleNorwendPartsSlot;
    // The record's own parts aren't read here. The set row names up to three weapons, and a code
    // of 0 leaves its slot out: codes 7, 0 and 9 give two entries, for Main_Weapon and Top_Weapon.
    Parts parts;
    for (const auto& [slot, code] :
         {std::pair(Main_Weapon, SetData->primaryPartCode), std::pair(Sub_Weapon, SetData->secondaryPartCode),
          std::pair(Top_Weapon, SetData->tertiaryPartCode)})
        if (code) {
            parts.push_back(Shared<NorwendBattleFieldPartInfo>::Make());
            parts.back()->Setup(slot, code);
        }
    return parts;
}
// Stands in for MakeCharacter when one with the same AI code is used again; rows, body and parts
// stay as they were made.
void NorwendBattleFieldCharacterAINorwend::OnCharacterPickedOutFromPool(const BaseRecord& info) {
    norwend_struct.baseinformation = info;
    BattleData->InitializeAINorwendCoreInfo(info);
    NorwendBattleFieldCharacterNorwend::OnCharacterPickedOutFromPool(info);
    // The name contains ObjectId, which nothing above renews in this method, so it is set after
    // the base class has had the new record.
    BattleData->GetObject().name = ObjectName();
}

// ---- Monsters and things

NorwendBattleFieldCharacterAIMob::NorwendBattleFieldCharacterAIMob(
    const NpcRecord& npc, Ptr<const NorwendData::NorwendBattleAICharacterData> ai, Ptr<const NorwendData::MobData> row,
    Set set)
    : mob_struct(npc), tableMobData(row), SetData(set) {
    AICharacterData = ai;
    ObjectId = npc.baseinformation.objectid;
    // 0 means that it stands alone. Any other id makes it a part, which CreateOneMob hangs on the
    // fighter with that id.
    ParentId = npc.baseinformation.parentobjectid;
    SetupAIPersonality();
    OnRecvOrder(npc.baseinformation.ai_information);
}
std::string NorwendBattleFieldCharacterAIMob::CharacterName() const {
    return tableMobData->name.Str();
}

Routine NorwendBattleFieldCharacterAIMob::MakeCharacter() {
    const BuildModelData look(*tableMobData);
    co_await PreloadLook(look, ActionSet::BattleMob);
    // Here the components sit on an object of their own and the model is bound to it later. So
    // BattleData exists, and the monster takes part, even if no model can be made.
    auto& object = currentScene->Root().AddChild("Fighter");
    AddComponents(*this, object);
    BattleData->InitializeAsFieldAIMob(*tableMobData, mob_struct.baseinformation, *AICharacterData, *SetData);
    AddController(*this);
    DeployParameter(mob_struct.baseinformation);
    SetupObjectName();
    // The part controller has to exist when this routine ends, since CreateOneMob then calls
    // SetParent on it.
    if (isParts()) {
        BattleData->MobPartObjectCtrl = object.Add<MobPartObjectController>();
        BattleData->MobPartObjectCtrl->SetPart(*BattleData, tableMobData->partsIndex, 0);
    }
    BattleData->ActionCtrl->SetVariationCode(look.personCode);
    ActionFiles(ActionSet::BattleMob, look).LoadAction(*BattleData->ActionCtrl);
    if (auto* model = CharacterModels::Make(look))
        CharacterBase::BindModel(*BattleData, *model, look);
    // Comes after the binding, so that the idle motion has a model to show on.
    BattleData->ActionCtrl->StartAction(ACTION_ID::B_IDLE);
}

void NorwendBattleFieldCharacterAIMob::SetupObjectName() const {
    // A boss is asked for first. With id 31 the names end in Mob_Boss31, Mob_Drop31 for a thing,
    // or plain Mob31.
    BattleData->GetObject().name = std::string("NorwendBattle_AI_Mob") +
                                   (BattleData->IsBoss()  ? "_Boss"
                                    : BattleData->IsObj() ? "_Drop"
                                                          : "") +
                                   std::to_string(ObjectId);
}
void NorwendBattleFieldCharacterAIMob::SyncPlayerInfo(const BaseRecord& info) {
    mob_struct.baseinformation = info;
    NorwendBattleFieldCharacterBase::SyncPlayerInfo(info);
}
void NorwendBattleFieldCharacterAIMob::OnCharacterPickedOutFromPool(const BaseRecord& info) {
    mob_struct.baseinformation = info;
    // The next use may belong to another parent or to none, so the old id mustn't stay.
    ParentId = info.parentobjectid;
    BattleData->InitializeAIMobCoreInfo(info);
    NorwendBattleFieldCharacterBase::OnCharacterPickedOutFromPool(info);
    // As with Norwends, the name follows the base class because it contains ObjectId.
    SetupObjectName();
}
