#include "NorwendBattleBulletBase.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "core/LayerUtility.h"
#include "engine/Time.h"
#include "masterdata/Records.h"
#include "protocol/Enums.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

namespace Layers = Norwend::Zoz::LayerUtility;
using Norwend::Network::mission_protocol::enum_norwendbattle_skill_type;

NorwendBattleBulletBase::~NorwendBattleBulletBase() = default;

float NorwendBattleBulletBase::GetBulletGravity(const NorwendData::NorwendBattleSkillData& skill) {
    constexpr float gravity_e = 9.8f;
    return skill.gravity * gravity_e;
}

void NorwendBattleBulletBase::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    OwnerData = owner;
    TargetData = shot.targetData;
    OwnerObjectId = owner.ObjectID;
    TeamId = owner.TeamId;
    IsLocalBullet = shot.IsLocal;
    SkillData = shot.skillData;
    PartsData = shot.partsData;
    startPosition = requestPosition = prevHitCheckPos = shot.startPosition;
    targetPosition = shot.targetPosition;
    direction = shot.direction;
    bulletFireRange = PartsData ? PartsData->GetSkillFireRange() : SkillData->baseFireRangeFar;
    BulletSpeed = PartsData ? PartsData->GetBulletSpeed() : SkillData->bulletSpeed;
    bulletGravity = GetBulletGravity(*SkillData);
    bulletLifeTimeLeft = SkillData->lifeTime > 0 ? SkillData->lifeTime : bullet_max_life_time;
    AnalyseHitLayer(true);
    Active = true;
}

void NorwendBattleBulletBase::RequestUpdate() {
    if (!isReady || !Active)
        return;
    OnUpdate(Time::Delta());
    bulletLifeTimeLeft -= Time::Delta();
    if (bulletLifeTimeLeft <= 0 && std::exchange(LifeTimeOut, true))
        Active = false;
}
void NorwendBattleBulletBase::Dispose(bool) {
    BulletEffect.End();
    WarnEffect.End();
    onFinished.Raise();
}

// ---- What it touches

void NorwendBattleBulletBase::AnalyseHitLayer(bool includeMapCollision) {
    const bool isOurs = NorwendBattleManager::IsSelfTeam(TeamId);
    const bool heals = SkillData->skillType == enum_norwendbattle_skill_type::recover;
    hitLayerMask = isOurs != heals ? Layers::Enemy.Mask() : Layers::Friend.Mask() | Layers::MyCharacter.Mask();
    if (includeMapCollision)
        hitLayerMask |= Layers::MapCollision;
}

bool NorwendBattleBulletBase::CheckHit(const OnHit& onHit) {
    const auto hit = Physics::SphereCast({prevHitCheckPos, Places::Direction(prevHitCheckPos, requestPosition)},
                                         SkillData->bulletSize, Distance(prevHitCheckPos, requestPosition),
                                         hitLayerMask);
    if (!hit || !alreadyHitColliderList.insert(hit->collider.Get()).second)
        return false;
    onHit(*hit);
    ++totalHitCount;
    return true;
}
bool NorwendBattleBulletBase::CheckHitLine(const OnHit& onHit) {
    const auto hits = Physics::SphereCastAll({prevHitCheckPos, Places::Direction(prevHitCheckPos, requestPosition)},
                                             SkillData->bulletSize, Distance(prevHitCheckPos, requestPosition),
                                             hitLayerMask);
    for (const RaycastHit& hit : hits)
        if (alreadyHitColliderList.insert(hit.collider.Get()).second) {
            onHit(hit);
            ++totalHitCount;
        }
    return !hits.empty();
}
float NorwendBattleBulletBase::PenetrateDecayRate() const {
    return std::pow(SkillData->penetrateRate, static_cast<float>(totalHitCount));
}
NorwendBattleHits::Hit NorwendBattleBulletBase::HitOf(const NorwendBattleBattleData& target, Vector3 place,
                                                      float range) const {
    return {*OwnerData, target, *SkillData, PartsData, range, place};
}
Ref<NorwendBattleBattleData> NorwendBattleBulletBase::CharacterOf(const RaycastHit& hit) {
    for (SceneObject* object = &hit.GetObject(); object; object = object->GetParent())
        if (auto* data = object->Find<NorwendBattleBattleData>())
            return data;
    return nullptr;
}

// ---- What is seen and heard of it

void NorwendBattleBulletBase::CreateBulletEffect(bool isLoop) {
    BulletEffect.Play({.id = static_cast<int>(SkillData->effect1), .loop = isLoop, .position = startPosition},
                      {this, [this](EffectController& effect) {
                           effect.GetObject().SetLocalScale(EffectSize * SkillData->effect1Scale);
                           if (SkillData->runingSe)
                               Norwend::Zoz::SoundManager::LoopSE(SkillData->runingSe, effect.GetObject(), 1, 1, false,
                                                                     Norwend::Zoz::SoundManager::SoundKind::None);
                       }});
    isReady = true;
}
void NorwendBattleBulletBase::CreateWarnEffect(bool isLoop) {
    WarnEffect.Play({.id = static_cast<int>(SkillData->warnEffect), .loop = isLoop, .position = targetPosition},
                    {this, [this](EffectController& effect) {
                         effect.GetObject().SetLocalScale(EffectSize * SkillData->warnEffectScale);
                     }});
    isReady = true;
}
void NorwendBattleBulletBase::MoveBullet() {
    if (auto* effect = BulletEffect.Get()) {
        effect->GetObject().SetPosition(requestPosition);
        if (requestRotation)
            effect->GetObject().SetRotation(*requestRotation);
    }
    if (auto* effect = WarnEffect.Get())
        effect->GetObject().SetPosition(targetPosition);
}

void NorwendBattleBulletBase::CreateHitEffect(const RaycastHit& hit) const {
    constexpr std::uint32_t mob_hit_effect = 33501067;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto target = CharacterOf(hit);
    if (!battle)
        return;
    if (!target)
        battle->Effects->CreateGroundHitEffect(SkillData->groundHitEffect, SkillData->groundHitEffectScale, hit.point,
                                               hit.normal);
    else if (target->IsMob())
        battle->Effects->CreateGroundHitEffect(mob_hit_effect, SkillData->groundHitEffectScale, hit.point, hit.normal);
    else
        battle->Effects->CreateBulletHitEffect(SkillData->hitEffect, SkillData->hitEffectScale, hit.point);
}
void NorwendBattleBulletBase::PlayFireSe(Vector3 position) const {
    if (SkillData->fireSe)
        Norwend::Zoz::SoundManager::OneShotSE(SkillData->fireSe, position);
}
