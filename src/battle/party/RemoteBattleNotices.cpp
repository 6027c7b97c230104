#include "battle/party/BattleManager.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "engine/Log.h"
#include "masterdata/ATTRIBUTE.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/GimmickData.h"
#include "masterdata/MobData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/enum_damage_type.h"
#include "protocol/enum_reaction.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateBase.h"

// What the server tells an object of a battle.

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using namespace Norwend::ObjectState;
using NorwendData::ATTRIBUTE;

static ObjectStateBase* ActiveState(const Ref<NorwendObjectData>& data) {
    return data && data->StateCtrl ? data->StateCtrl->ActiveState() : nullptr;
}

// ---- Skills

void RemoteObjectController::OnRecvUseSkillNotify(const battle_skill_struct& skill, Ref<NorwendObjectData> target) {
    if (!objectData_)
        objectData_ = GetObject().Find<NorwendObjectData>();
    if (!IsReady())
        return;
    const auto row = SkillTableHelper::GetSkillData(skill.skillcode);
    if (!row) {
        Log::Error("OnRecvUseSkillNotify : server skill id not found : " + std::to_string(skill.skillcode));
        return;
    }
    OnRecvMoveCancelNotify(skill.position);
    const SkillExtend extend{row, target, Vector3(skill.targetpos.x, skill.targetpos.y, skill.targetpos.z)};
    objectData_->StateCtrl->ForceChangeStateAndUpdate(
        skill.actiontime ? OBJECT_STATE::SP_ATK_REMOTE : OBJECT_STATE::SP_ATK_FAIL, extend);
}
void RemoteObjectController::OnRecvSkillAction(const battle_skillaction_struct& skillAction,
                                               Ref<NorwendObjectData> target) {
    if (auto* state = ActiveState(objectData_))
        state->OnSkillActionUpdate(skillAction, target);
}
void RemoteObjectController::OnRecvSkillRetarget(const battle_skillaction_struct& skillAction,
                                                 Ref<NorwendObjectData> target, std::uint64_t nextHitTime) {
    if (auto* state = ActiveState(objectData_))
        state->OnUpdateSkillTarget(skillAction, target, nextHitTime);
}
void RemoteObjectController::RequestCancelSkill() {
    using enum OBJECT_STATE;
    const auto* state = ActiveState(objectData_);
    if (state && (state->StateType() == SP_ATK_REMOTE || state->StateType() == SP_ATK_FAIL))
        objectData_->StateCtrl->ForceChangeState(IDLE);
}

// ---- What a hit looks like

static Vector3 PlaceOf(const BattleObjectData& data, float heights = 0) {
    return data.CollisionRootTransform().Position() + Vector3(0, data.Height * heights, 0);
}

// The element that is seen. Who has all of them uses what the other one fears.
static std::int32_t ElementOfHit(const BattleObjectData& attacker, const BattleObjectData& target) {
    const auto element = [](const BattleObjectData& data) { return static_cast<ATTRIBUTE>(data.ElementAttribute()); };
    ATTRIBUTE seen = element(attacker);
    if (element(target) == ATTRIBUTE::ATTRIBUTE_MAX)
        seen = ATTRIBUTE::NORMAL;
    else if (seen == ATTRIBUTE::ATTRIBUTE_MAX)
        seen = element(target) == ATTRIBUTE::EARTH   ? ATTRIBUTE::WIND
               : element(target) == ATTRIBUTE::WATER ? ATTRIBUTE::EARTH
               : element(target) == ATTRIBUTE::FIRE  ? ATTRIBUTE::WATER
               : element(target) == ATTRIBUTE::WIND  ? ATTRIBUTE::FIRE
                                                     : ATTRIBUTE::NORMAL;
    return static_cast<std::int32_t>(seen);
}

static bool ShowsOthersEffects() {
    return Config::GetGameConfig().BattleAnotherPlayerEffect.value();
}

// Shows it, and tells from which side it has come.
static DAMAGE_SIDE PlayHit(const battle_damage_struct& damage, const NorwendData::SkillActionData& action,
                           BattleObjectData& receiver, OrNull<const BattleObjectData> attacker,
                           OrNull<const BattleObjectData> target, WeakType weakType) {
    const auto* bone = receiver.TargetBoneTransform();
    Vector3 point = bone ? bone->Position() : PlaceOf(receiver, 0.5f);
    std::int32_t attribute = receiver.ElementAttribute();
    int actionEffect = action.friendHitEffectID;
    std::optional<Vector3> lookAt;
    bool isBack = false;
    if (attacker && target) {
        attribute = ElementOfHit(*attacker, *target);
        if (!attacker->IsSelf() && action.enemyHitEffectID)
            actionEffect = action.enemyHitEffectID;
        const Vector3 from = PlaceOf(receiver), to = PlaceOf(*attacker), way = Places::Direction(from, to);
        constexpr float kInside = 0.5f;
        point += way * ((to - from).Length() < receiver.BodyRadius ? kInside : receiver.BodyRadius);
        lookAt = PlaceOf(*attacker, 0.5f);
        if (action.hitEffectAngleY != 0)
            lookAt = point + Quaternion::AngleAxis(action.hitEffectAngleY, Vector3::Up()) * (*lookAt - point);
        isBack = Dot(way, receiver.GetObject().Forward()) < 0;
    }
    const bool isMiss = damage.damage.condition_coe <= 0 || damage.damage.height_coe <= 0;
    const int hitEffect =
        isMiss ? Norwend::EffectID::MissHit
               : BattleManager::GetHitEffectID(damage.damage.resist_hit_type, damage.damagetype, attribute);
    if (!receiver.IsFriendPlayer() || ShowsOthersEffects()) {
        BattleManager::CreateHitEffect(hitEffect, point, lookAt);
        BattleManager::CreateHitEffect(actionEffect, point, lookAt);
        if (weakType > WeakType::Normal && Config::GetGameConfig().BattleWeakEffect.value())
            BattleManager::CreateHitEffect(weakType == WeakType::WeakResist
                                               ? Norwend::EffectID::HitWeak
                                               : BattleManager::GetElementWeakEffectID(attribute),
                                           point, lookAt);
    }
    return isBack ? DAMAGE_SIDE::BACK : DAMAGE_SIDE::FRONT;
}

// True for who is driven away. He ends where the server says, although he may not quite have stood where that began.
static bool React(ObjectStateController& states, const battle_reaction_struct& reaction, std::uint32_t damageType,
                  DAMAGE_SIDE side) {
    using enum OBJECT_STATE;
    using Kind = enum_reaction;
    const auto &from = reaction.position_move_from, &to = reaction.position_move_to;
    const Vector3 here = states.GetObject().Position(), way(to.x - here.x, to.y - from.y, to.z - here.z);
    if (!Places::IsNumber(way))
        return false;
    const KnockbackExtend push{way, reaction.time, side};
    if (Kind::knockback == reaction.id || Kind::knockback_half == reaction.id)
        states.ForceChangeState(KNOCKBACK, push);
    else if (Kind::nomotion_knockback == reaction.id)
        states.ForceChangeState(NO_MOTION_KNOCKBACK, push);
    else if (Kind::blowoff == reaction.id || Kind::blowoff_half == reaction.id)
        states.ForceChangeState(
            BLOWOFF, BlowOffExtend{way, reaction.time, reaction.reaction_time, reaction.reaction_down_time, side});
    else {
        if (Kind::done == reaction.id &&
            (BattleManager::IsPhysicsDamage(damageType) || BattleManager::isMagicDamage(damageType)))
            states.RequestState(DAMAGE, DamageExtend{side});
        return false;
    }
    return true;
}

// ---- Damage

void RemoteObjectController::OnRecvDamageNotify(const battle_damage_struct& damage) {
    auto* receiver = dynamic_cast<BattleObjectData*>(objectData_.Get());
    if (!receiver || !IsEnabled())  // he cheers already
        return;
    const auto& detail = damage.damage;
    const WeakType weakType = BattleManager::GetWeakType(detail.resist_coe, detail.attr_coe, detail.height_coe);
    const auto find = [](std::uint32_t id) { return id ? BattleManager::FindFighter(id) : nullptr; };
    const Ref<BattleObjectData> attacker = find(damage.fromobjectid), target = find(damage.targetobjectid);
    const auto action = SkillActionTableHelper::GetSkillActionData(damage.skillactioncode);
    DAMAGE_SIDE side = DAMAGE_SIDE::FRONT;
    if (action && (!attacker || !attacker->IsFriendPlayer() || ShowsOthersEffects()))
        side = PlayHit(damage, *action, *receiver, attacker, target, weakType);
    if (receiver->StateCtrl && React(*receiver->StateCtrl, damage.reaction, damage.damagetype, side))
        ResetMoveAndRotate();
    OnDamage(*receiver, damage.targetobjecthp, NetworkManager::s3cVector(damage.targetobjectpostion), detail.value,
             damage.damagetype, weakType, enum_reaction::dead == damage.reaction.id, attacker);
}

void RemoteObjectController::OnRecvConditionDamage(const battle_condition_damage_struct& damage) {
    auto* receiver = dynamic_cast<BattleObjectData*>(objectData_.Get());
    if (!receiver || !IsEnabled())  // he cheers already
        return;
    const auto effect = ConditionTableHelper::GetConditionEffectData(damage.condition_type);
    if (effect && effect->damamgeEffectId && receiver->EffectRoot &&
        (!receiver->IsFriendPlayer() || ShowsOthersEffects()))
        receiver->EffectRoot->CreateTransformEffectToController(
            {.id = static_cast<int>(effect->damamgeEffectId), .targetObjectData = *receiver}, {});
    OnDamage(*receiver, damage.targetobjecthp, PlaceOf(*receiver), damage.damage, damage.damagetype,
             WeakType::FlyingHit, false, nullptr);
}

void RemoteObjectController::OnDamage(BattleObjectData& battleData, std::uint32_t hp, Vector3 targetPosition,
                                      std::int32_t damage, std::uint32_t damageType, WeakType weakType, bool isDead,
                                      Ref<BattleObjectData> attacker) {
    using Kind = enum_damage_type;
    IsForceMoveRequest = false;
    const bool isRecovery = Kind::recover == damageType || Kind::condition_recover == damageType;
    if (isRecovery)
        BattleManager::MakeRecovery(damage, targetPosition, battleData);
    else if (BattleManager::IsPhysicsDamage(damageType) || BattleManager::isMagicDamage(damageType) ||
             Kind::condition == damageType)
        BattleManager::MakeDamage(damage, weakType, targetPosition, battleData, attacker);
    battleData.SetNowHp(static_cast<std::int32_t>(hp));
    if (damage > 0 && !isRecovery && battleData.ColorCtrl)
        battleData.ColorCtrl->Add(Norwend::CharacterMaterialColorID::Damage);
    if (isDead || battleData.NowHp() < 1)
        Dead(battleData, targetPosition);
}

void RemoteObjectController::Dead(BattleObjectData& battleData, Vector3 targetPosition) {
    battleData.SetNowHp(0);
    if (battleData.ConditionCtrl)
        battleData.ConditionCtrl->ClearCondition();
    if (battleData.BarrierCtrl)
        battleData.BarrierCtrl->ClearBarrier();
    if (!IsReady())
        return;
    objectData_->StateCtrl->RequestStateEnd(OBJECT_STATE::RESURRECTION);  // he may fall while he gets up
    const auto mob = battleData.mobData();
    const auto gimmick = battleData.GimmickData();
    if (mob || gimmick)
        objectData_->StateCtrl->RequestState(
            OBJECT_STATE::DEAD, DeadExtend{targetPosition, mob ? mob->deathEffectId : gimmick->deathEffectId});
    else
        objectData_->StateCtrl->RequestState(OBJECT_STATE::DEAD);
}
