/*
 * Makes two kinds of fighting norwends and drives one of them. MakeOfParty fills a battle record
 * and lets BattleNorwendCharacter build from it; MakeFighter puts the object together component by
 * component and keeps its controller in fighter_. Drive only sets a time, which OnFrame uses up
 * while it steers, so OnFrame has to be called each frame. The other orders go straight to
 * fighter_ without a check and need a MakeFighter that succeeded.
 */
#include "GalleryNorwends.h"

#include "FieldRecords.h"
#include "GalleryMap.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/party/NorwendBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/looks/BattleNorwendCharacter.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "engine/Assets.h"
#include "engine/CharacterController.h"
#include "engine/Time.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/norwendbattle_baseinformation_struct.h"
#include "protocol/norwendbattle_norwend_struct.h"
#include "protocol/norwendbattle_player_struct.h"
#include "world/objects/NorwendPartsController.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Controller = NorwendBattleFieldCharacterController;

static constexpr std::uint64_t kBody = 20'000'000'001, kRole = 3'002'000'201;
static constexpr std::uint32_t kFighterId = 901;

static Vector3 OnGround(Vector3 place) {
    return {place.x, GalleryMap::HeightAt(place.x, place.z), place.z};
}

void GalleryNorwends::Load(SceneObject& world, Vector3 middle) {
    if (const auto meadow = std::dynamic_pointer_cast<Prefab>(Assets::Load("Field/Art/OP_Arena.prefab")))
        meadow->Make(world).SetPosition(middle);
}

BattleObjectData* GalleryNorwends::MakeOfParty(Vector3 place) {
    battle_norwend_struct info{.bodycode = kBody, .level = 1};
    info.baseinformation = {.battleobjectid = 900, .ownerid = 1, .hp = 100, .maxhp = 100, .scale = 1};
    for (const auto& equip : FieldRecords(place).self.norwendinfo.equipparts) {
        info.parts.push_back({.equip = equip});
        // Parts are numbered from 910 up by their serial, so serial 2 becomes 912 and stays apart
        // from the norwend's own 900 and the fighter's 901.
        info.parts.back().baseinformation.battleobjectid = 910 + equip.serial;
    }
    auto* norwend = BattleNorwendCharacter::MakeCharacter(info);
    if (norwend)
        norwend->GetObject().SetPosition(OnGround(place));
    return norwend;
}

void GalleryNorwends::MakeFighter(Vector3 place) {
    const auto body = Tables().NorwendTable.Find(kBody);
    const NorwendModelData look(body);
    // Without a row or a model the method ends below, and fighter_ keeps what it held before.
    auto* model = body ? CharacterModels::Make(look) : nullptr;
    if (!model)
        return;
    if (!NorwendBattleManager::GetInstance())
        NorwendBattleManager::SetInstance(Shared<NorwendBattleManager>::Make());
    model->SetPosition(OnGround(place) + Vector3(0, 0.5f, 0));
    model->SetActive(true);
    auto& data = model->Add<NorwendBattleBattleData>();
    model->Add<CharacterController>();
    model->Add<ActionController>();
    model->Add<CharacterMaterialColorController>();
    // The controllers are on the object before the data looks for them; ActionCtrl is needed a few
    // lines on to load the actions.
    data.FindControllers();
    norwendbattle_norwend_struct info;
    info.baseinformation.objectid = kFighterId;
    data.InitializeAsFieldPlayerNorwend(*body, NorwendBattleTableHelper::GetNorwendBattleRoleData(kRole), info, {});
    data.JumpSpeed = 12;
    ActionFiles(ActionSet::NorwendBattleNorwend, look).LoadAction(*data.ActionCtrl);
    CharacterBase::BindModel(data, *model, MotionLoader(look.base), WornModels());
    fighter_ = model->Add<Controller>();
    fighter_->SetupBattleData(data);
    fighter_->SetupDefualtPosition(model->Position());
    fighter_->SetAsLocalUpdate(true);
    // Equipment without a row in the parts table or without a model is left out, and the rest is
    // still mounted, each on the bone its grid names.
    for (const auto& info : FieldRecords(place).self.norwendinfo.equipparts)
        if (const auto row = NorwendPartsTableHelper::GetItem(info.code))
            if (auto* part = CharacterModels::Make(NorwendModelCode{row->partModel})) {
                part->SetActive(true);
                part->Add<NorwendPartsController>().Mount(*model, info.grid.bone, {}, {}, row);
            }
}

// ---- What it does

static Controller::Shot ShotOf(const Controller& fighter, std::uint64_t skill) {
    const auto& object = fighter.GetObject();
    // The shot starts at the fighter and aims at the point 20 units along its own z axis, so it
    // follows wherever the fighter has turned when the order is given.
    return {.skillData = NorwendBattleTableHelper::GetNorwendBattleSkillData(skill),
            .startPosition = object.Position(),
            .direction = object.Forward(),
            .targetPosition = object.ToWorld({0, 0, 20}),
            .IsLocal = true};
}

void GalleryNorwends::Drive() {
    // Set, not added: a second call after three seconds gives four seconds from then, not five.
    driveTimeLeft_ = 4;
}
void GalleryNorwends::Rush() {
    constexpr std::uint64_t kRam = 4;
    fighter_->RequestChangeState(Controller::State::RUSH, {.skill = ShotOf(*fighter_, kRam)});
}
void GalleryNorwends::Fire() {
    constexpr std::uint64_t kBroadside = 3;
    fighter_->RequestFire(ShotOf(*fighter_, kBroadside));
}
void GalleryNorwends::Hit() {
    fighter_->RequestStateDamage(1, 1);
}
void GalleryNorwends::Fall() {
    fighter_->RequestChangeState(Controller::State::DEAD, {}, true);
}
void GalleryNorwends::Rise() {
    fighter_->RequestChangeState(Controller::State::RESURRECTION, {}, true);
}

void GalleryNorwends::OnFrame() {
    constexpr float kTurn = 60;
    if (!fighter_ || driveTimeLeft_ <= 0)
        return;
    driveTimeLeft_ -= Time::Delta();
    // Pushing waits for a state that allows it, while turning is asked for every frame and the
    // time runs on. At 0.02 seconds a frame the four seconds last about 200 frames.
    if (fighter_->IsGroundActionLevel() && fighter_->CanHorizonalMoveByHumanInput())
        fighter_->OnAddInputForce(1, 0, true);
    fighter_->RequestHorizonalRotate(kTurn);
}
