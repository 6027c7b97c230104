/*
 * Turns server records and master rows into the state of one fighter: a player's Norwend, one
 * driven by the computer, or a mob. The initialisers set the row pointers first, because IsMob,
 * PersonData and the mob's name are read from them, then take ids and team through Begin and the
 * speeds from role or AI row. Sizes end in SetCapsule, which fits the character controller.
 * CreateNorwendParts comes afterwards, since LoadSkills adds the parts' corrections to a maxSpeed
 * that the initialisers overwrite.
 */
#include "NorwendBattleBattleData.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "characters/actions/ActionIds.h"
#include "core/LayerUtility.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleAIMobSetData.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "protocol/norwendbattle_norwend_struct.h"
#include "protocol/norwendbattle_player_struct.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

COMPONENT(NorwendBattleBattleData);

NorwendBattleBattleData::NorwendBattleBattleData() : IdleMotionId(MOTION_ID::B_IDLE) {}
// Defined here because the header only declares NorwendBattleFieldPartsController, and unique_ptr
// needs the whole type to delete it.
NorwendBattleBattleData::~NorwendBattleBattleData() = default;

// ---- What becomes of the records

void NorwendBattleBattleData::Begin(const BaseRecord& info, ::ObjectType type) {
    ObjectID = info.objectid;
    PlayerID = info.owner_accountid;
    TeamId = info.teamid;
    AttributeType = info.attributetype;
    ObjectType = type;
}

void NorwendBattleBattleData::TakeNorwendBody(const NorwendData::NorwendTableData& body,
                                              Ptr<const NorwendData::NorwendBattleRoleData> role) {
    Initialize();
    GetObject().tag = "BattleCharacter";
    norwendTableData = &body;
    // IsMob asks only whether this is set, so a body that becomes a Norwend must clear it.
    MobRow = nullptr;
    RoleData = role;
    // PersonData reads norwendTableData, so this has to follow its assignment.
    SetPerson(PersonData(), 0, 1);
    // All Norwends are hit alike.
    ColliderHeight = 3;
    BodyRadius = BaseBodyRadius = colliderRadius_ = 1.5f;
    ColliderPositionOffset = {0, 1.6f, 0};
    // Nothing is raised here: the centre stays at 1.6, the greatest of 1.6, half the height of 3
    // and the radius of 1.5.
    SetCapsule(0);
}
// Fits the controller to the current sizes, none smaller than least. The limit touches only the
// controller; colliderRadius_ and ColliderHeight keep their values. Radius, height and offset must
// be set before the call. Without a controller nothing changes, the offset included.
void NorwendBattleBattleData::SetCapsule(float least) {
    if (!CharacterCtrl)
        return;
    CharacterCtrl->radius = std::max(colliderRadius_, least);
    CharacterCtrl->height = std::max(ColliderHeight, least);
    // Whatever its row says, it stands on its feet.
    ColliderPositionOffset.y = std::max({ColliderPositionOffset.y, CharacterCtrl->height / 2, +CharacterCtrl->radius});
    CharacterCtrl->center = ColliderPositionOffset;
}

void NorwendBattleBattleData::InitializeAsFieldPlayerNorwend(const NorwendData::NorwendTableData& body,
                                                             Ptr<const NorwendData::NorwendBattleRoleData> role,
                                                             const norwendbattle_norwend_struct& info,
                                                             const norwendbattle_player_struct& player) {
    TakeNorwendBody(body, role);
    Begin(info.baseinformation, ::ObjectType::Norwend);
    // Has to come after Begin, which has just written the team of the base record.
    TeamId = player.teamid;
    Name = player.name + TextOf("DIC_KVB_NORWEND_BATTLE_OBJ_NAME_NORWEND");
    acceleration = OrEmpty(role).acceleration;
    maxSpeed = OrEmpty(role).maxSpeed;
}
void NorwendBattleBattleData::InitializeAsFieldAINorwend(const NorwendData::NorwendTableData& body,
                                                         Ptr<const NorwendData::NorwendBattleRoleData> role,
                                                         const BaseRecord& info,
                                                         const NorwendData::NorwendBattleAICharacterData& ai) {
    TakeNorwendBody(body, role);
    InitializeAINorwendCoreInfo(info);
    acceleration = ai.acceleration;
    maxSpeed = ai.maxSpeed;
}
// Changes only identity and name. Role, speeds and parts stay, which lets another fighter take
// over the same body.
void NorwendBattleBattleData::InitializeAINorwendCoreInfo(const BaseRecord& info) {
    Begin(info, ::ObjectType::Norwend);
    Name = std::to_string(info.owner_accountid) + TextOf("DIC_KVB_NORWEND_BATTLE_OBJ_NAME_NORWEND");
}

void NorwendBattleBattleData::InitializeAsFieldAIMob(const NorwendData::MobData& row, const BaseRecord& info,
                                                     const NorwendData::NorwendBattleAICharacterData& ai,
                                                     const NorwendData::NorwendBattleAIMobSetData& set) {
    Initialize();
    GetObject().tag = "BattleCharacter";
    norwendTableData = nullptr;
    // Must be set before InitializeAIMobCoreInfo, which takes the name from it.
    MobRow = &row;
    InitializeAIMobCoreInfo(info);
    acceleration = ai.acceleration;
    maxSpeed = ai.maxSpeed;
    MaxEnergy = ai.energyTotal;
    EneryRecoverSpeed = ai.energyRecover;
    if (ai.isFloatingCharacter)
        FloatingInfo = {ai.maxFloatingSpeed, ai.maxFloatingHeight, ai.maxHeightDifference};
    SetPerson(row.personData, row.colliderRadius, 1);
    UpdateModelColliderInfo(row);
    const std::array codes{set.primarySkillCode, set.secondarySkillCode, set.tertiarySkillCode};
    // The order gives the index: 0 primary, 1 secondary, 2 tertiary, the same array that parts
    // fill by slot for Norwends.
    for (std::size_t i = 0; i < codes.size(); ++i)
        SkillDataDict[i] = NorwendBattleTableHelper::GetNorwendBattleSkillData(codes[i]);
    SvSkillCodes.assign(set.svSkills.begin(), set.svSkills.end());
}
// A boss comes back as it was at first, whatever it had become.
void NorwendBattleBattleData::InitializeAIMobCoreInfo(const BaseRecord& info) {
    Begin(info, ::ObjectType::Mob);
    Name = MobRow->name;
    IdleMotionId = MOTION_ID::B_IDLE;
    // Set once a size has been applied, so this restores the mob's own row on reuse. The first
    // time it is null, and InitializeAsFieldAIMob applies the size itself.
    if (CurrentStateMobData)
        UpdateModelColliderInfo(*MobRow);
}

// ---- Its parts

Routine NorwendBattleBattleData::CreateNorwendParts(PartInfos parts) {
    FieldPartsController = std::make_unique<NorwendBattleFieldPartsController>(*this, parts);
    co_await FieldPartsController->MakeNorwendParts();
    LoadSkills(parts);
}

void NorwendBattleBattleData::LoadSkills(const PartInfos& parts) {
    constexpr auto kFirstDecoration = Norwend::Models::NorwendBattleNorwendPartsSlot::Decoration_0;
    // Emptied first, so that a slot without a part does not keep the skill of an earlier one.
    SkillDataDict = {};
    float speed = 0, jump = 0;
    for (const auto& part : parts) {
        // Decorations and parts without battle data give neither skill nor correction.
        if (!part->CBPartsData || part->CurrentSlot >= kFirstDecoration)
            continue;
        // A part whose slot lies beyond the array brings no skill, but its speed and jump
        // corrections still count.
        if (const auto slot = static_cast<std::size_t>(part->CurrentSlot); slot < SkillDataDict.size())
            SkillDataDict[slot] = NorwendBattleTableHelper::GetNorwendBattleSkillData(part->CBPartsData->skillCode);
        speed += part->CBPartsData->charaSpeedCorretcion;
        jump += part->CBPartsData->actionSkillCorretion;
    }
    // Replaces the earlier parts' share instead of adding to it. With a base of 10 and old parts
    // worth 2, maxSpeed is 12; new parts worth 3 make it 12 + 3 - 2 = 13.
    maxSpeed += speed - std::exchange(speedOfParts_, speed);
    const auto code = OrEmpty(RoleData).actionSkillCode;
    ActionSkill = code ? NorwendBattleTableHelper::GetNorwendBattleSkillData(code) : nullptr;
    // The jump speed is worked out afresh from the skill each time, so corrections do not pile up.
    // Without a jump skill it keeps its value.
    if (ActionSkill && ActionSkill->skillType == enum_norwendbattle_skill_type::action_jump)
        JumpSpeed = ActionSkill->bulletSpeed + jump;
}

// ---- Who it is

bool NorwendBattleBattleData::IsBoss() const {
    return AttributeType == static_cast<std::uint32_t>(enum_norwendbattle_attribute_type::boss);
}
bool NorwendBattleBattleData::IsObj() const {
    return AttributeType == static_cast<std::uint32_t>(enum_norwendbattle_attribute_type::obj);
}
bool NorwendBattleBattleData::IsEnemy() const {
    // Seen from this client: whoever is not in the player's own team is an enemy.
    return !NorwendBattleManager::IsSelfTeam(TeamId);
}
bool NorwendBattleBattleData::IsSelf() const {
    const auto battle = NorwendBattleManager::GetInstance();
    return battle && battle->SelfObjectID == ObjectID;
}
Ptr<const NorwendData::PersonTableData> NorwendBattleBattleData::PersonData() const {
    // The Norwend's row wins; the mob's is read only without one.
    return norwendTableData ? norwendTableData->personData : OrEmpty(MobRow).personData;
}

std::vector<MOTION_ID> NorwendBattleBattleData::GetAllMotionIds() const {
    using enum MOTION_ID;
    std::vector<MOTION_ID> all{B_IDLE, B_RUN, B_DMG_F, B_ADVENT, B_DEATH_ST, B_DEATH_LP};
    // Ordinary mobs keep to the common motions above; only Norwends and bosses get more.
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
    // Leads from preset code to mob set to mob row. If either is missing the present size stays.
    // MobRow is left alone, so the first form can be restored.
    const auto set = NorwendBattleTableHelper::GetAIMobSetData(becomes.presetCode);
    const auto row = set ? MobTableHelper::GetMobData(static_cast<std::uint32_t>(set->mobCode)) : nullptr;
    if (row)
        UpdateModelColliderInfo(*row);
}
void NorwendBattleBattleData::UpdateModelColliderInfo(const NorwendData::MobData& row) {
    const auto& person = OrEmpty(row.personData);
    // Remembers whose size is in use, which may differ from MobRow after a change of form.
    CurrentStateMobData = &row;
    ModelScale = person.modelScale;
    ColliderHeight = person.colliderHeight;
    colliderRadius_ = row.colliderRadius;
    ColliderPositionOffset = person.ColliderPositionOffset();
    // Reads the three sizes set above, so it must follow them. At least 1 is asked for here, so a
    // tiny or empty row still yields a usable capsule.
    SetCapsule(1);
    GetObject().SetLocalScale(Vector3::One() * ModelScale);
}

Vector3 NorwendBattleBattleData::NorwendBattleRealColliderWorldCenter() const {
    // The offset is kept unscaled: an offset of 1.5 at scale 2 puts the centre 3 above the
    // position.
    return GetObject().Position() + ColliderPositionOffset * ModelScale;
}
Vector3 NorwendBattleBattleData::GetMobFrontFirePos() const {
    // A point on the front of the body at the height of its centre: radius 1 at scale 2 lies 2
    // ahead.
    return NorwendBattleRealColliderWorldCenter() + GetObject().Forward() * NorwendBattleRealColliderRadius();
}
void NorwendBattleBattleData::SetSideLayer() {
    // The player himself is tested first, or he would land among his friends. Ids and team must be
    // known before this is called.
    SetLayer((IsSelf() ? LayerUtility::MyCharacter : IsEnemy() ? LayerUtility::Enemy : LayerUtility::Friend).Layer());
}
