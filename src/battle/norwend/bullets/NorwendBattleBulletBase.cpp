/*
 * The common ground of all bullets: it takes over a shot, keeps time, and offers the kinds of
 * bullet their means of flying, hitting and being seen. SetupBullet comes first; RequestUpdate
 * then does nothing until Show has set isReady, and after that calls the kind's OnUpdate each
 * time. A hit check sweeps from prevHitCheckPos to requestPosition, Touch passes on what is new,
 * and the damage is worked out from there. Every client can fly and show a bullet, but only a
 * local one reports damage.
 */
#include "NorwendBattleBulletBase.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/LayerUtility.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldMenuObjArrow.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

namespace Layers = Norwend::Zoz::LayerUtility;
using Norwend::Network::mission_protocol::enum_norwendbattle_skill_type;
using Norwend::Zoz::SoundManager;

NorwendBattleBulletBase::~NorwendBattleBulletBase() = default;

bool NorwendBattleBulletBase::IsPattern(const NorwendData::NorwendBattleSkillData& skill) {
    // Both an empty code and the word "none" stand for no pattern.
    return !skill.multiAttackCode.IsEmpty() && skill.multiAttackCode != "none";
}
float NorwendBattleBulletBase::GetBulletGravity(const NorwendData::NorwendBattleSkillData& skill) {
    constexpr float gravity_e = 9.8f;
    // The skill gives a multiple of 9.8: 0.5 makes 4.9. The AI aims its lobs with this same value.
    return skill.gravity * gravity_e;
}

void NorwendBattleBulletBase::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    OwnerData = owner;
    TargetData = shot.targetData;
    // Id and team are copied, so they are still known when the owner is gone before his bullet.
    OwnerObjectId = owner.ObjectID;
    TeamId = owner.TeamId;
    IsLocalBullet = shot.IsLocal;
    SkillData = shot.skillData;
    PartsData = shot.partsData;
    // All three begin at the muzzle, so the first sweep leaves out nothing between there and the
    // bullet.
    startPosition = requestPosition = prevHitCheckPos = shot.startPosition;
    targetPosition = shot.targetPosition;
    direction = shot.direction;
    bulletFireRange = NorwendBattleHits::FireRange(*SkillData, PartsData);
    BulletSpeed = PartsData ? PartsData->GetBulletSpeed() : SkillData->bulletSpeed;
    bulletGravity = GetBulletGravity(*SkillData);
    bulletLifeTimeLeft = SkillData->lifeTime > 0 ? SkillData->lifeTime : bullet_max_life_time;
    // Needs TeamId and SkillData, so it has to come after both are set.
    AnalyseHitLayer(true);
    Active = true;
}

void NorwendBattleBulletBase::RequestUpdate() {
    if (!isReady || !Active)
        return;
    OnUpdate(Time::Delta());
    bulletLifeTimeLeft -= Time::Delta();
    // The exchange gives back the old flag, so the update in which the time runs out only sets
    // LifeTimeOut. OnUpdate gets one more turn with the flag set before Active is cleared.
    if (bulletLifeTimeLeft <= 0 && std::exchange(LifeTimeOut, true))
        Active = false;
    // Also catches a bullet that OnUpdate itself has ended. As an inactive one is turned away at
    // the top, this is reached once.
    if (!Active)
        OnBulletInActive();
}
void NorwendBattleBulletBase::Dispose() {
    BulletEffect.End();
    WarnEffect.End();
    ClearWarningArrow();
    onFinished.Raise();
}
void NorwendBattleBulletBase::LiveFor(float distance) {
    // Sets the time that the distance takes: 60 at a speed of 20 is 3 seconds. A bullet that
    // stands still would divide by zero and gets the longest life instead.
    bulletLifeTimeLeft = BulletSpeed > 0 ? distance / BulletSpeed : bullet_max_life_time;
}
bool NorwendBattleBulletBase::IsOwnerDead() const {
    // An owner who no longer exists counts as dead; the same goes for the target below.
    return !OwnerData || OwnerData->IsDead();
}
bool NorwendBattleBulletBase::IsTargetDead() const {
    return !TargetData || TargetData->IsDead();
}
Vector3 NorwendBattleBulletBase::TopOf(const NorwendBattleBattleData& mob) {
    // Twice the collider's offset from the feet, scaled: an offset of 1.5 at a scale of 2 is 6 up.
    return mob.GetObject().Position() + mob.ColliderPositionOffset * 2 * mob.FxScale;
}

// ---- How it flies

void NorwendBattleBulletBase::Fly(float seconds, float gravity) {
    // The speed changes before the place does. Rising at 5 under 9.8, a step of 0.1 slows it to
    // 4.02 and lifts it by 0.402. Without gravity it flies straight.
    moveSpeed.y -= gravity * seconds;
    requestPosition += moveSpeed * seconds;
    MoveBullet();
}
void NorwendBattleBulletBase::FlyToTarget() {
    direction = targetPosition - startPosition;
    // A target beyond the range is drawn in along the same line: at 80 with a range of 50 it ends
    // up at 50. The direction keeps its old length, but below only its way matters.
    if (direction.Length() > bulletFireRange)
        targetPosition = startPosition + direction.Normalized() * bulletFireRange;
    moveSpeed = direction.Normalized() * BulletSpeed;
    requestRotation = Quaternion::Look(direction);
}
Vector3 NorwendBattleBulletBase::CalculateLerpPosition(Vector3 start, Vector3 end, Vector3 ctrl, float t) {
    // A curve from start to end, pulled towards ctrl without touching it: halfway it is a quarter
    // start, half ctrl and a quarter end.
    return Lerp(Lerp(start, ctrl, t), Lerp(ctrl, end, t), t);
}
Vector3 NorwendBattleBulletBase::CalculateDoubleCtrlBezier(Vector3 start, Vector3 end, Vector3 ctrl1, Vector3 ctrl2,
                                                           float t) {
    // Blends two of the simpler curves, which take their control point last. Halfway the two ends
    // weigh an eighth each and the control points three eighths each.
    return Lerp(CalculateLerpPosition(start, ctrl2, ctrl1, t), CalculateLerpPosition(ctrl1, end, ctrl2, t), t);
}

// ---- The player's warning

void NorwendBattleBulletBase::ShowWarningArrow(bool isDanger) {
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    // Only the player at whom the bullet is aimed gets an arrow. For everybody else
    // selfWarningArrow stays as it is, and the two methods below allow for null.
    if (!menu || !TargetData || !TargetData->IsSelf())
        return;
    selfWarningArrow = menu->GetWarningArrow();
    if (isDanger)
        selfWarningArrow->SetupAsDanger();
    else
        selfWarningArrow->SetupAsWarning();
    // Places the arrow at once, so that it doesn't point to an old place until the bullet first
    // moves.
    MoveWarningArrow(startPosition);
}
void NorwendBattleBulletBase::MoveWarningArrow(Vector3 position) {
    if (selfWarningArrow)
        selfWarningArrow->TargetObjWorldPos = position;
}
void NorwendBattleBulletBase::ClearWarningArrow() {
    // Forgets the arrow while switching it off, so a second call, such as the one from Dispose,
    // does nothing.
    if (const auto arrow = std::exchange(selfWarningArrow, nullptr))
        arrow->IsActive = false;
}

// ---- What it touches

void NorwendBattleBulletBase::AnalyseHitLayer(bool includeMapCollision) {
    const bool isOurs = NorwendBattleManager::IsSelfTeam(TeamId);
    const bool heals = SkillData->skillType == enum_norwendbattle_skill_type::recover;
    // Harm from our side and healing from theirs look for the enemy layer; our healing and their
    // harm look for friends and the player's own character.
    hitLayerMask = isOurs != heals ? Layers::Enemy.Mask() : Layers::Friend.Mask() | Layers::MyCharacter.Mask();
    if (includeMapCollision)
        hitLayerMask |= Layers::MapCollision;
}

std::optional<RaycastHit> NorwendBattleBulletBase::Sweep(float radius, int layers) const {
    // Covers the whole way since the last check. At 100 a second and 0.05 seconds between checks a
    // bullet moves by 5 and would otherwise jump over whoever stands in between.
    return Physics::SphereCast({prevHitCheckPos, Places::Direction(prevHitCheckPos, requestPosition)}, radius,
                               Distance(prevHitCheckPos, requestPosition), layers);
}
bool NorwendBattleBulletBase::CheckHitLine() {
    const auto hits =
        Physics::SphereCastAll({prevHitCheckPos, Places::Direction(prevHitCheckPos, requestPosition)},
                               SkillData->bulletSize, Distance(prevHitCheckPos, requestPosition), hitLayerMask);
    for (const RaycastHit& hit : hits)
        Touch(hit);
    // Says whether anything lay on the way, even if Touch had counted it before.
    return !hits.empty();
}
std::optional<RaycastHit> NorwendBattleBulletBase::CheckMapHit() const {
    constexpr float kThinner = 0.1f;
    // For the map the bullet is a tenth as thick, so it slips past edges that its full width would
    // catch on: a size of 0.5 is swept as 0.05.
    return Sweep(SkillData->bulletSize * kThinner, Layers::MapCollision);
}
bool NorwendBattleBulletBase::Touch(const std::optional<RaycastHit>& hit) {
    // The set lets each collider be hit once, however many sweeps find it. No hit is fine too, so
    // the result of Sweep can be passed in directly.
    if (!hit || !alreadyHitColliderList.insert(hit->collider.Get()).second)
        return false;
    OnBulletHit(*hit);
    // Counted after OnBulletHit, so the first hit still sees zero and has its full force.
    ++totalHitCount;
    return true;
}
float NorwendBattleBulletBase::PenetrateDecayRate() const {
    // Each earlier hit multiplies the force by the rate once more: at 0.5 it goes 1, 0.5, 0.25.
    return std::pow(SkillData->penetrateRate, static_cast<float>(totalHitCount));
}
bool NorwendBattleBulletBase::IsSpentByHit() const {
    // Looks one hit ahead. With a rate of 0.5 and a minimum of 0.2, a totalHitCount of 1 gives
    // 0.25 and it flies on; 2 gives 0.125 and it is spent.
    return PenetrateDecayRate() * SkillData->penetrateRate <= SkillData->decreaseMinRate;
}
Ref<NorwendBattleBattleData> NorwendBattleBulletBase::CharacterOf(const RaycastHit& hit) {
    // The collider may belong to a part of the body, so the search climbs until an object has the
    // data. The map has none and gives null.
    for (SceneObject* object = &hit.GetObject(); object; object = object->GetParent())
        if (auto* data = object->Find<NorwendBattleBattleData>())
            return data;
    return nullptr;
}

bool NorwendBattleBulletBase::IsHitCheckDue(float seconds) {
    // Stays due until HaveCheckedUntilHere restarts the wait. That call also moves the start of
    // the next sweep to the end of this one, so it belongs after the check and not before.
    if (hitCheckTimeLeft <= 0)
        return true;
    hitCheckTimeLeft -= seconds;
    return false;
}
void NorwendBattleBulletBase::HaveCheckedUntilHere() {
    prevHitCheckPos = requestPosition;
    hitCheckTimeLeft = hit_check_interval_time;
}

// ---- What its hits do

NorwendBattleHits::Hit NorwendBattleBulletBase::HitOf(const NorwendBattleBattleData& target, Vector3 place,
                                                      float range) const {
    // Takes the owner for granted, so callers have to check OwnerData first.
    return {*OwnerData, target, *SkillData, PartsData, range, place};
}
void NorwendBattleBulletBase::SendDamages(const std::vector<Damage>& damages) const {
    const auto battle = NorwendBattleManager::GetInstance();
    // The same bullet may fly on several clients; were all of them to report, its damage would
    // count more than once.
    if (IsLocalBullet && battle && !damages.empty())
        battle->Hits->RequestSendDamageMulti(damages);
}
void NorwendBattleBulletBase::SendStraightDamage(const RaycastHit& hit) const {
    const auto target = CharacterOf(hit);
    if (!target || !OwnerData)
        return;
    // Measured from the muzzle to the hit, not along the way flown.
    const float range = Distance(startPosition, hit.point);
    if (const auto damage =
            NorwendBattleHits::CaculateStraightDamage(HitOf(*target, hit.point, range), PenetrateDecayRate()))
        SendDamages({*damage});
}
void NorwendBattleBulletBase::SendStraightlyDamage(const RaycastHit& hit) const {
    // Unlike the one above, this takes neither the distance nor earlier hits into account.
    if (const auto target = CharacterOf(hit); target && OwnerData)
        SendDamages({NorwendBattleHits::CaculateStraightlyDamage(HitOf(*target, hit.point))});
}
bool NorwendBattleBulletBase::HitOpponents(
    const std::function<std::optional<Damage>(NorwendBattleFieldCharacterBase&)>& damageOf) const {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle || !OwnerData)
        return false;
    // Gathered first and sent together in one request. The caller's function picks who is hit, by
    // returning nothing for the others. The answer is the same for a bullet that isn't local,
    // though nothing is sent for it.
    std::vector<Damage> damages;
    for (const auto& one : battle->Everybody())
        if (one->BattleData && one->BattleData->TeamId != TeamId && !one->IsDead())
            if (const auto damage = damageOf(*one))
                damages.push_back(*damage);
    SendDamages(damages);
    return !damages.empty();
}

// ---- What is seen and heard of it

void NorwendBattleBulletBase::Show(HeldEffect& effect, std::uint32_t id, float scale, Vector3 position, bool isLoop,
                                   const Callback<EffectController&>& onArrived) {
    // The effect's object is there only when the callback runs, so its size is set in it. The
    // callback holds its own copy of onArrived, as the caller's may be gone by then.
    effect.Play({.id = static_cast<int>(id), .loop = isLoop, .position = position},
                {this, [this, scale, onArrived](EffectController& arrived) {
                     arrived.GetObject().SetLocalScale(EffectSize * scale);
                     onArrived(arrived);
                 }});
    // Ready as soon as the effect is asked for: the bullet flies and hits even while nothing is to
    // be seen yet.
    isReady = true;
}
void NorwendBattleBulletBase::ShowWithSound(HeldEffect& effect, std::uint32_t id, float scale, Vector3 position) {
    Show(effect, id, scale, position, true,
         {this, [this](EffectController& arrived) { PlayRuningSe(arrived.GetObject()); }});
}
void NorwendBattleBulletBase::CreateBulletEffect() {
    ShowWithSound(BulletEffect, SkillData->effect1, SkillData->effect1Scale, startPosition);
}
void NorwendBattleBulletBase::CreateWarnEffect() {
    Show(WarnEffect, SkillData->warnEffect, SkillData->warnEffectScale, targetPosition);
}
void NorwendBattleBulletBase::MoveBullet() {
    // Null until the effect has arrived; the next move then brings it to where the bullet is.
    if (auto* effect = BulletEffect.Get()) {
        effect->GetObject().SetPosition(requestPosition);
        if (requestRotation)
            effect->GetObject().SetRotation(*requestRotation);
    }
    // The warning stays at the target, and follows if targetPosition changes during the flight.
    if (auto* effect = WarnEffect.Get())
        effect->GetObject().SetPosition(targetPosition);
}

void NorwendBattleBulletBase::CreateBulletHitEffect(Vector3 position) const {
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Effects->CreateBulletHitEffect(SkillData->hitEffect, SkillData->hitEffectScale, position);
}
void NorwendBattleBulletBase::CreateBulletGroundHitEffect(const RaycastHit& hit) const {
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Effects->CreateGroundHitEffect(SkillData->groundHitEffect, SkillData->groundHitEffectScale, hit.point,
                                               hit.normal);
}
void NorwendBattleBulletBase::CreateHitEffect(const RaycastHit& hit) const {
    constexpr std::uint32_t mob_hit_effect = 33501067;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto target = CharacterOf(hit);
    // Monsters get one fixed effect turned to the surface, other characters the skill's own. A hit
    // on the map shows nothing here.
    if (battle && target && target->IsMob())
        battle->Effects->CreateGroundHitEffect(mob_hit_effect, SkillData->groundHitEffectScale, hit.point, hit.normal);
    else if (target)
        CreateBulletHitEffect(hit.point);
}
void NorwendBattleBulletBase::PlayFireSe(Vector3 position) const {
    if (SkillData->fireSe)
        SoundManager::OneShotSE(SkillData->fireSe, position);
}
void NorwendBattleBulletBase::PlayRuningSe(SceneObject& object) const {
    if (SkillData->runingSe)
        SoundManager::LoopSE(SkillData->runingSe, object, 1, 1, false, SoundManager::SoundKind::None);
}
