/*
 * Holds the state of one fighter or thing in a battle and answers what it is, whom it may aim at
 * and which skills it has. Server records come in through Initialize and TakeConditions; later
 * messages change the cooldown of skills found by their code. Skills sit in m_useSkillList by
 * slot, and a transformation puts others in front of them until ReturnToDefaultSkill.
 * OnRecycleState, Reset and Restart let a pooled monster use the same object again. Controllers
 * may be absent, so they are checked before use.
 */
#include "BattleObjectData.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GimmickData.h"
#include "masterdata/MobData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_baseinformation_struct.h"
#include "protocol/battle_character_skill_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_select_target_type.h"
#include "world/TheBattle.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/SkillAttackRemote.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::ActionCategory;
using Norwend::Zoz::SkillTableHelper;
using Norwend::Zoz::LayerUtility::LayerCache;
namespace TheBattle = Norwend::TheBattle;
namespace Layers = Norwend::Zoz::LayerUtility;

COMPONENT(BattleObjectData);

void BattleObjectData::Initialize(const battle_baseinformation_struct& info) {
    Initialize();
    GetObject().tag = "BattleCharacter";
    ObjectID = info.battleobjectid;
    PlayerID = info.ownerid;
    Name = info.name;
    // The maximum must be in place before SetNowHp raises OnChangeHP, or a listener that asks for
    // PercentageHP would divide by the old one.
    MaxHp = static_cast<std::int32_t>(info.maxhp);
    SetNowHp(static_cast<std::int32_t>(info.hp));
    Attribute = static_cast<std::int32_t>(info.attribute);
}

void BattleObjectData::SetPerson(Ptr<const NorwendData::PersonTableData> person, float baseBodyRadius, float scale,
                                 Ptr<const NorwendData::PersonTableData> costume) {
    // Stands before the null check, so that even somebody without a person row gets the ordinary
    // battle actions.
    SwitchSpecialActionId(false);
    if (!person)
        return;
    SetSizes(*person, baseBodyRadius, scale, costume);
    Weight = static_cast<float>(person->weight) * SvModelScale;
    RealTimeVoiceCode = person->series;
}

void BattleObjectData::SetNormalSkill(std::uint64_t id, bool keepsTargetType) {
    const auto skill = SkillTableHelper::GetSkillData(id);
    // A skill with range 3 on an owner of scale 2 reaches 6 if modelScaleOn is set, else 3. An
    // unknown skill leaves a range of 1.
    DefaultSkillTargetRange = skill ? skill->targetRange * (skill->modelScaleOn ? SvModelScale : 1) : 1;
    if (!skill)
        return;
    // True takes the target type over from the skill's row; false leaves DefaultSkillTargetType as
    // it was.
    if (keepsTargetType)
        DefaultSkillTargetType = skill->selectTargetType;
    // Slot 0 is the default skill's place, and a cool time of 0 makes it ready at once.
    SetUseSkill(0, id, 0);
}

void BattleObjectData::TakeConditions(const battle_baseinformation_struct& info) {
    if (ConditionCtrl)
        ConditionCtrl->InvokeCondition(info.conditions);
    if (BarrierCtrl)
        BarrierCtrl->InvokeBarrier(info.barrier);
}

// ---- The pool of monsters

void BattleObjectData::Reset() {
    m_useSkillList.Clear();
    m_useAnotherSkillList.Clear();
    ImmobilizedFlag.Reset();
    DisableSkillFlag.Reset();
    IsEnable = false;
    RemoveAllSkillObject();
    // Numbering may start over because the map has just been emptied; with old entries left, a new
    // object could take the place of one with the same id.
    skillObjectId_ = 1;
}
void BattleObjectData::OnRecycleState() {
    // Skill objects are deleted here as well as in Reset, so none stays in the world while its
    // owner waits in the pool.
    SetIsInPool(true);
    RemoveAllSkillObject();
    if (StateCtrl)
        StateCtrl->OnRecycleState();
    if (ConditionCtrl)
        ConditionCtrl->OnRecycleState();
    if (BarrierCtrl)
        BarrierCtrl->OnRecycleState();
    if (ActionCtrl)
        ActionCtrl->OnRecycleState();
    if (ModelSwitchCtrl)
        ModelSwitchCtrl->OnRecycleState();
}
void BattleObjectData::Restart() {
    SetIsInPool(false);
    if (StateCtrl)
        StateCtrl->Restart();
    if (ActionCtrl)
        ActionCtrl->Restart();
    if (ColorCtrl)
        ColorCtrl->Restart();
    SetVisible(true);
}
void BattleObjectData::OnRemoved() {
    NorwendObjectData::OnRemoved();
    RemoveAllSkillObject();
}

// ---- What it is

void BattleObjectData::SetNowHp(std::int32_t hp) {
    // Stored as it comes, without a clamp to MaxHp, and before the event, so that listeners read
    // the new value.
    nowHp_ = hp;
    OnChangeHP.Raise();
}
std::int32_t BattleObjectData::PercentageHP() const {
    // Full health is answered here, and a maximum of 0 or less never reaches the division. With
    // such a maximum the result is 100 if both numbers are equal, else 0.
    if (MaxHp <= 0 || nowHp_ == MaxHp)
        return nowHp_ == MaxHp ? 100 : 0;
    // Adding MaxHp - 1 rounds up: 1 of 300 gives (100 + 299) / 300 = 1, where plain division would
    // give 0. The 64 bits are needed because hp times 100 leaves the 32-bit range above 21474836.
    return static_cast<std::int32_t>((std::int64_t{nowHp_} * 100 + MaxHp - 1) / MaxHp);
}

float BattleObjectData::ActualMoveSpeed() const {
    // Follows the battle's time scale, as the cooldowns in BattleSkillParam do, so that both slow
    // down or speed up together.
    return NorwendObjectData::ActualMoveSpeed() * Norwend::GameTime::battleTimeScale.scale;
}
bool BattleObjectData::IsSelf() const {
    return PlayerID == TheBattle::SelfPlayerId();
}
bool BattleObjectData::IsEnemy() const {
    // Judged from the local player's team. To compare two objects with each other, use
    // IsEnemyTeam.
    return TeamId != TheBattle::SelfTeamId();
}

std::int32_t BattleObjectData::ElementAttribute() const {
    // Asked first, so that things answer 0 and don't fall through to the character row below.
    if (IsNorwend() || IsNorwendParts() || IsGimmick())
        return 0;
    return IsMob() ? static_cast<std::int32_t>(OrEmpty(mobData()).attribute) : OrEmpty(charaData()).attribute;
}
std::uint32_t BattleObjectData::HeightType() const {
    // The order matters: what is neither gimmick nor mob is looked up as a character.
    return IsGimmick() ? OrEmpty(GimmickData()).heightType
           : IsMob()   ? OrEmpty(mobData()).heightType
                       : OrEmpty(charaData()).heightType;
}
bool BattleObjectData::IsNoStamina() const {
    return Stamina < TheBattle::StaminaCost();
}

// ---- Whom it may aim at

static bool IsUnder(const BattleObjectData& data, std::uint32_t condition) {
    // Without a condition controller it counts as under no condition.
    return data.ConditionCtrl && data.ConditionCtrl->IsCondition(condition);
}

// Who passes for a thing is only seen by those who look for it.
bool BattleObjectData::CanTarget(OrNull<const BattleObjectData> target, TargetType type) const {
    using Condition = enum_battle_condition_type;
    // Bones are refused whatever the type, and a missing type aims at nobody.
    if (!target || target->IsBone || !type)
        return false;
    // The object itself passes too, since it shares its own TeamId.
    if (enum_select_target_type::ally == *type)
        return IsFriendTeam(*this, *target);
    // A target under mimicry is hidden unless this object has mimicry_search. Types other than
    // ally and enemy end here as false.
    return enum_select_target_type::enemy == *type && IsEnemyTeam(*this, *target) &&
           (!IsUnder(*target, Condition::mimicry) || IsUnder(*this, Condition::mimicry_search));
}
int BattleObjectData::GetTargetableLayerMask(TargetType type) {
    // Mirrors the types that CanTarget accepts; for others the mask is 0, which matches no layer.
    // A new target type has to be added in both places.
    return !type                                     ? 0
           : enum_select_target_type::ally == *type  ? Layers::Friend.Mask()
           : enum_select_target_type::enemy == *type ? Layers::Enemy.Mask()
                                                     : 0;
}

// A monster in one piece is aimed at as a whole, its parts at their sockets.
SceneObject* BattleObjectData::TargetBoneTransform() {
    // A found bone is kept for later calls. A null result isn't, so the search runs again next
    // time, for instance once baseModelSettings exists.
    if (targetBone_)
        return targetBone_.Get();
    // A mob with a partsIndex other than 0 gets its collision root. With 0 it gets null, and
    // callers must cope with that.
    if (IsMob())
        targetBone_ = OrEmpty(mobData()).partsIndex ? &CollisionRootTransform() : nullptr;
    else
        targetBone_ = baseModelSettings ? baseModelSettings->EffectTargetBone() : nullptr;
    return targetBone_.Get();
}

// ---- What it is doing

static const Norwend::ObjectState::SkillAttackRemote* AttackOf(const BattleObjectData& data) {
    // The cast gives null when another state is active, so the two getters below return null
    // outside a remote attack.
    return data.StateCtrl ? dynamic_cast<const Norwend::ObjectState::SkillAttackRemote*>(data.StateCtrl->ActiveState())
                          : nullptr;
}
bool BattleObjectData::IsAttackRemote() const {
    return StateCtrl && StateCtrl->GetActiveState() == ObjectStateController::OBJECT_STATE::SP_ATK_REMOTE;
}
Ptr<const NorwendData::SkillData> BattleObjectData::GetSkillData() const {
    const auto* attack = AttackOf(*this);
    return attack ? attack->ActiveSkill().skillData : nullptr;
}
Ptr<const NorwendData::SkillActionData> BattleObjectData::GetPlayingSkillActionData() const {
    const auto* attack = AttackOf(*this);
    return attack ? attack->PlayingAction() : nullptr;
}

// ---- Skills

void BattleObjectData::SetUseSkill(std::uint32_t slot, std::uint64_t id, std::uint64_t svCoolTime) {
    // An id of 0 leaves the slot as it is; it doesn't clear it.
    if (id == 0)
        return;
    // Starting from an empty place also drops a DefaultSkill left from a transformation, so a
    // later ReturnToDefaultSkill can't bring the old skill back.
    auto& skill = m_useSkillList[slot] = {};
    skill.UpdateSkillData(*this, id);
    // Must follow UpdateSkillData: without a NormalSkill there is nothing to write the cool time
    // to.
    skill.SetCoolTime(svCoolTime);
}
void BattleObjectData::UpdateUseSkills(const SkillList& skills) {
    // Without the copy, clearing the list would also empty the argument when both are the same
    // list.
    const SkillList those = skills;  // they may be its own
    m_useSkillList.Clear();
    // Places without a skill are dropped, as SetUseSkill ignores id 0. The others start ready,
    // since the owner's cooldowns aren't taken over.
    for (const auto& [slot, skill] : those)
        SetUseSkill(slot, skill.NormalId(), 0);
    OnUpdateSkillList.Raise();
}
void BattleObjectData::UpdateUseSkillsMetamorphose(const SkillList& skills) {
    for (const auto& [slot, skill] : skills) {
        if (!skill.NormalId())
            continue;
        auto& own = m_useSkillList[slot];
        // UpdateSkillDataByMetamorphose saves NormalSkill as the one to return to. Without this
        // placeholder of id 0 a new slot would save nothing, and the transformed skill would stay
        // there after ReturnToDefaultSkill.
        if (!own.NormalSkill)
            own.NormalSkill = BattleSkillParam::BattleSkillData{};  // an empty place, which it is again afterwards
        own.UpdateSkillDataByMetamorphose(*this, skill.NormalId());
        own.SetCoolTime(0);
    }
    OnUpdateSkillList.Raise();
}
void BattleObjectData::ReturnToDefaultSkill() {
    // Slots that are back at id 0 were made for the transformation. They are noted first and
    // erased after the loop, so the map doesn't change while it is being walked.
    std::vector<std::uint32_t> empty;
    for (auto& [slot, skill] : m_useSkillList) {
        skill.ReturnToDefaultSkill();
        if (!skill.NormalId())
            empty.push_back(slot);
    }
    for (const std::uint32_t slot : empty)
        m_useSkillList.Erase(slot);
    OnUpdateSkillList.Raise();
}

static bool HasCode(const std::optional<BattleSkillParam::BattleSkillData>& skill, std::uint64_t code) {
    // Compares the code in the table row, not the Id the place was filled with; a skill without a
    // row never matches.
    return skill && skill->skillData && skill->skillData->code == code;
}

void BattleObjectData::OnRecvUpdateSkill(const battle_character_skill_struct& info) {
    // Walks on after a match, so several slots with the same skill are all updated. If the skill
    // is hidden behind a transformation, its cool time goes to DefaultSkill and the visible one
    // keeps its own.
    for (auto& [slot, skill] : m_useSkillList)
        if (HasCode(skill.NormalSkill, info.skillcode))
            skill.SetCoolTime(info.availabletime, info.skillcooltime);
        else if (HasCode(skill.DefaultSkill, info.skillcode))
            skill.SetDefaultSkillCoolTime(info.availabletime, info.skillcooltime);
}
std::uint64_t BattleObjectData::GetSkillID(std::uint32_t slot) const {
    const auto* skill = m_useSkillList.Find(slot);
    return skill ? skill->NormalId() : 0;
}
BattleSkillParam& BattleObjectData::GetAnotherSkill(std::uint64_t id) {
    // Made on first use and then kept until Reset, so its cooldown lasts between calls.
    if (auto* known = m_useAnotherSkillList.Find(id))
        return *known;
    auto& skill = m_useAnotherSkillList[id];
    skill.UpdateSkillData(*this, id);
    // A new entry starts with its full cool time, because it is asked for when the skill is being
    // used.
    skill.OnUseSkill();
    return skill;
}
std::uint8_t BattleObjectData::GetSkillSlotFromServerId(std::uint64_t skillCode) const {
    // Looks at the visible skills only: one that waits behind a transformation gives kNoSlot.
    for (const auto& [slot, skill] : m_useSkillList)
        if (HasCode(skill.NormalSkill, skillCode))
            return static_cast<std::uint8_t>(slot);
    return kNoSlot;
}
Ptr<const NorwendData::SkillData> BattleObjectData::GetSkillDataFromServerId(std::uint64_t skillCode) const {
    for (const auto& [slot, skill] : m_useSkillList)
        if (HasCode(skill.NormalSkill, skillCode))
            return skill.GetSkillData();
    return nullptr;
}

void BattleObjectData::VanishSkillObject(std::uint32_t id) {
    // The entry leaves the map before OnVanish runs, so an object that then calls
    // RemoveSkillObject finds nothing left to erase. An object that is already gone is skipped.
    if (const auto found = skillObjects_.extract(id); found && found.mapped())
        found.mapped()->OnVanish();
}
void BattleObjectData::RemoveAllSkillObject() {
    // The exchange empties the member before the first OnDelete. Objects may thus unregister
    // themselves meanwhile without disturbing this loop.
    for (const auto& [id, object] : std::exchange(skillObjects_, {}))
        if (object)
            object->OnDelete();
}

// ---- How it moves and looks

void BattleObjectData::SwitchSpecialActionId(bool isSpecial) {
    IdleActionID = isSpecial ? ACTION_ID::B_SP_IDLE : ACTION_ID::B_IDLE;
    // Turning on the spot uses the same action as moving.
    MoveActionID = RotationActionID = isSpecial ? ACTION_ID::B_SP_RUN : ACTION_ID::B_RUN;
}
std::vector<MOTION_ID> BattleObjectData::GetAllMotionIds() const {
    return ActionCtrl ? ActionCtrl->GetMotionFromActionList(ActionCategory::LOAD_TYPE::BATTLE)
                      : std::vector<MOTION_ID>();
}

void BattleObjectData::OnResetModel(Ref<MotionController> motionCtrl) {
    NorwendObjectData::OnResetModel(motionCtrl);
    if (baseModelSettings)
        baseModelSettings->SetPoseControlActive(false);
}

void BattleObjectData::SetPlayerLayer() {
    // The team is asked first, so a Norwend of the other side lands on the Enemy layer, and
    // JammerObject is left for those of the own side.
    const LayerCache& layer = IsEnemy() ? Layers::Enemy : IsNorwend() ? Layers::JammerObject : Layers::Friend;
    SetLayer(layer.Layer());
}
