/*
 * Fills in and answers for the data of one participant: who it is, which motions it needs and how
 * large it is. A player's Norwend is set up by InitializeAsFieldPlayerNorwend with one fixed size,
 * while a monster takes its size from a table row, again whenever it changes into another. MobRow
 * decides between the two kinds, and the queries for person data and motions depend on it or on
 * norwendTableData being set first.
 */
#include "NorwendBattleBattleData.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "characters/actions/ActionIds.h"
#include "core/Constants.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/Enums.h"
#include "protocol/norwendbattle_norwend_struct.h"
#include "protocol/norwendbattle_player_struct.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

COMPONENT(NorwendBattleBattleData);

NorwendBattleBattleData::NorwendBattleBattleData() : IdleMotionId(MOTION_ID::B_IDLE) {}

void NorwendBattleBattleData::InitializeAsFieldPlayerNorwend(const NorwendData::NorwendTableData& body,
                                                             Ptr<const NorwendData::NorwendBattleRoleData> role,
                                                             const norwendbattle_norwend_struct& info,
                                                             const norwendbattle_player_struct& player) {
    Initialize();
    GetObject().tag = "BattleCharacter";
    // Both rows are set before SetPerson below, since PersonData reads them. The null MobRow is
    // what makes IsMob answer false.
    norwendTableData = &body;
    MobRow = nullptr;
    ObjectType = ::ObjectType::Norwend;
    ObjectID = info.baseinformation.objectid;
    PlayerID = info.baseinformation.owner_accountid;
    TeamId = player.teamid;
    Name = player.name + TextOf("DIC_KVB_NORWEND_BATTLE_OBJ_NAME_NORWEND");
    RoleData = role;
    // The role may be null; the speeds then come from an empty record.
    acceleration = OrEmpty(role).acceleration;
    maxSpeed = OrEmpty(role).maxSpeed;
    SetPerson(PersonData(), 0, 1);
    // All Norwends are hit alike.
    ColliderHeight = 3;
    BodyRadius = BaseBodyRadius = colliderRadius_ = 1.5f;
    // With a height of 3 around a centre at 1.6, the body reaches from 0.1 to 3.1 above the
    // object's origin.
    ColliderPositionOffset = {0, 1.6f, 0};
    if (CharacterCtrl) {
        CharacterCtrl->center = ColliderPositionOffset;
        CharacterCtrl->radius = colliderRadius_;
        CharacterCtrl->height = ColliderHeight;
    }
}

// ---- Who it is

bool NorwendBattleBattleData::IsBoss() const {
    return AttributeType == static_cast<std::uint32_t>(enum_norwendbattle_attribute_type::boss);
}
bool NorwendBattleBattleData::IsObj() const {
    return AttributeType == static_cast<std::uint32_t>(enum_norwendbattle_attribute_type::obj);
}
bool NorwendBattleBattleData::IsEnemy() const {
    return !NorwendBattleManager::IsSelfTeam(TeamId);
}
bool NorwendBattleBattleData::IsSelf() const {
    // Between battles there is no manager, and then nobody counts as the player himself.
    const auto battle = NorwendBattleManager::GetInstance();
    return battle && battle->SelfObjectID == ObjectID;
}
Ptr<const NorwendData::PersonTableData> NorwendBattleBattleData::PersonData() const {
    // The Norwend's row comes first. Without either row the answer is that of an empty record, so
    // callers need no check for MobRow.
    return norwendTableData ? norwendTableData->personData : OrEmpty(MobRow).personData;
}

std::vector<MOTION_ID> NorwendBattleBattleData::GetAllMotionIds() const {
    using enum MOTION_ID;
    // Six motions are common to all. A Norwend and a boss each add nine of their own, which makes
    // 15, and any other monster stays with the six. AttributeType must be set before this is asked
    // of a monster.
    std::vector<MOTION_ID> all{B_IDLE, B_RUN, B_DMG_F, B_ADVENT, B_DEATH_ST, B_DEATH_LP};
    if (!IsMob())
        all.insert(all.end(), {NWB_WALK_LEFT, NWB_WALK_RIGHT, NWB_WALK_BACK, B_ATK1, NWB_MAIN_FIRE,
                               NWB_BATTERY_MODE_START, NWB_BATTERY_MODE_IDLE, NWB_BATTERY_MODE_FIRE, NWB_JUMP_START});
    else if (IsBoss())
        all.insert(all.end(), {B_ATK1, NWB_BOSS_IDLE_1_TO_2, NWB_BOSS_IDLE_2, NWB_BOSS_IDLE_2_TO_3, NWB_BOSS_IDLE_3,
                               NWB_BOSS_ATK_2, NWB_BOSS_ATK_3, NWB_BOSS_ATK_4, NWB_BOSS_ATK_5});
    return all;
}

// ---- Its size

void NorwendBattleBattleData::ChangeModelColliderInfo(const NorwendData::NorwendBattleAICharacterData& becomes) {
    const auto set = NorwendBattleTableHelper::GetAIMobSetData(becomes.presetCode);
    const auto row = set ? MobTableHelper::GetMobData(static_cast<std::uint32_t>(set->mobCode)) : nullptr;
    // If the preset or its monster isn't in the tables, the present size stays.
    if (row)
        UpdateModelColliderInfo(*row);
}
void NorwendBattleBattleData::UpdateModelColliderInfo(const NorwendData::MobData& row) {
    const auto& person = OrEmpty(row.personData);
    // Only the current state changes. MobRow still names the monster it began as, and the row must
    // outlive this object because just its address is kept.
    CurrentStateMobData = &row;
    ModelScale = person.modelScale;
    ColliderHeight = person.colliderHeight;
    colliderRadius_ = row.colliderRadius;
    ColliderPositionOffset = person.ColliderPositionOffset();
    if (CharacterCtrl) {
        CharacterCtrl->center = ColliderPositionOffset;
        // The controller never gets smaller than 1, but ColliderRadius still answers with the
        // row's value: a radius of 0.4 gives 0.4 there and 1 here.
        CharacterCtrl->radius = std::max(colliderRadius_, 1.0f);
        CharacterCtrl->height = std::max(ColliderHeight, 1.0f);
    }
    GetObject().SetLocalScale(Vector3::One() * ModelScale);
}
