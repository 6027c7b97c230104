/*
 * Moves five kinds of shot and settles their hits: a plain bullet, one with a broad front, a
 * widening cone, a rush that goes with its owner's body, and a beam drawn as a line. Each
 * SetupBullet sets a range to live for, and each OnUpdate moves the shot and looks for hits when a
 * check is due. OnBulletHit then decides what a hit does. The cone is tested from the muzzle each
 * time; the others mark how far they have checked with HaveCheckedUntilHere.
 */
#include "NorwendBattleBulletStraight.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "engine/Random.h"
#include "engine/Rendering.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/objects/Places.h"

namespace Layers = Norwend::Zoz::LayerUtility;

static bool IsMap(const RaycastHit& hit) {
    return Layers::IsMapLayer(hit.GetObject().layer);
}

// ---- Straight line

void NorwendBattleBulletStraightLine::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    FlyToTarget();
    LiveFor(bulletFireRange);
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletStraightLine::OnUpdate(float seconds) {
    Fly(seconds, bulletGravity);
    if (IsHitCheckDue(seconds))
        CheckWay();
}
void NorwendBattleBulletStraightLine::CheckWay() {
    CheckHit();
    // The wall is looked for even after a character was hit, so one check can bring both a hit and
    // the end of the shot.
    if (const auto wall = CheckMapHit()) {
        Active = false;
        CreateBulletGroundHitEffect(*wall);
    }
    HaveCheckedUntilHere();
}
void NorwendBattleBulletStraightLine::OnBulletHit(const RaycastHit& hit) {
    // Walls are left to CheckWay, which ends the shot and shows the ground effect; going on here
    // would treat the wall as a target.
    if (IsMap(hit))
        return;
    // A shot that isn't spent stays active and flies on to the next target. Effect and damage
    // follow in both cases.
    if (IsSpentByHit())
        Active = false;
    CreateHitEffect(hit);
    SendStraightDamage(hit);
}

// ---- With a broad front

void NorwendBattleBulletTransformStraightLine::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr Vector3 kBase{3, 1, 1};
    // Taken from the shot itself and set before the base setup runs. A bulletSize of 2 gives a box
    // of 6 by 2 by 2, and the cast in OnUpdate gets half of each side.
    EffectSize = bulletSize_ = kBase * shot.skillData->bulletSize;
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    FlyToTarget();
    LiveFor(bulletFireRange);
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletTransformStraightLine::OnUpdate(float seconds) {
    Fly(seconds, bulletGravity);
    if (!IsHitCheckDue(seconds))
        return;
    const auto hit = Physics::BoxCast({prevHitCheckPos, Places::Direction(prevHitCheckPos, requestPosition)},
                                      bulletSize_ / 2, {}, Distance(prevHitCheckPos, requestPosition), hitLayerMask);
    if (!Touch(hit))  // else there may be more on the same way
        HaveCheckedUntilHere();
}
void NorwendBattleBulletTransformStraightLine::OnBulletHit(const RaycastHit& hit) {
    const bool isSpent = IsSpentByHit();
    // A wall ends the shot too, but unlike a spent shot it still gets the hit effect.
    Active = !isSpent && !IsMap(hit);
    if (isSpent)
        return;
    CreateBulletHitEffect(hit.point);
    SendStraightDamage(hit);
}

// ---- Shotgun

void NorwendBattleBulletShotGun::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    moveSpeed = Places::Direction(startPosition, targetPosition) * BulletSpeed;
    requestRotation = Quaternion::Look(moveSpeed);
    // damageRange is an angle in degrees here, and its sine is the cone's radius for each unit of
    // way: 30 gives 0.5, so the cone is 5 in radius after 10 units.
    coneRate_ = std::sin(SkillData->damageRange * Maths::kDegreesToRadians);
    // The angle also shortens the reach: 10 degrees leave about 0.83 of it, 30 degrees leave 0.5,
    // the least possible for angles up to 90. This has to come before LiveFor, and OnBulletHit
    // measures its falloff against the shortened range.
    bulletFireRange *= std::max(coneRate_, 1 - coneRate_);
    LiveFor(bulletFireRange);
    AnalyseHitLayer(false);
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletShotGun::OnUpdate(float seconds) {
    Fly(seconds);
    if (IsHitCheckDue(seconds))
        CheckHitShotgun();
}
// All of its way in each frame: the cone is wider now. Whoever stands at the muzzle is in it, unless he stands behind.
void NorwendBattleBulletShotGun::CheckHitShotgun() {
    const float length = Distance(startPosition, requestPosition);
    const Ray way{startPosition, Places::Direction(startPosition, requestPosition)};
    // The wall is tested first and along the middle line alone. If it is struck the shot ends, and
    // nobody is looked for in that check.
    if (Physics::Raycast(way, length, Layers::MapCollision)) {
        Active = false;
        return;
    }
    // A collider that already overlaps the sphere at its start is reported with distance 0, so for
    // those the side of the muzzle is decided by the dot product. The first hit that passes is the
    // one touched in this check.
    for (const RaycastHit& hit : Physics::SphereCastAll(way, coneRate_ * length, length, hitLayerMask))
        if (hit.distance > 0 || Dot(hit.collider->GetBounds().center - startPosition, way.direction) > 0) {
            Touch(hit);
            return;
        }
}
void NorwendBattleBulletShotGun::OnBulletHit(const RaycastHit& hit) {
    CreateBulletHitEffect(hit.point);
    const auto target = CharacterOf(hit);
    if (!target || !OwnerData)
        return;
    const float way = Maths::Clamp01(Distance(startPosition, hit.point) / bulletFireRange);
    // Damage falls with distance, with some luck in it. With a decreaseMinRate of 0.4, a hit
    // halfway has a least of 0.7 and draws from 0.7 to 0.85; at the muzzle it is exactly 1, and at
    // full range 0.4 to 0.7.
    const float least = Maths::Lerp(1, SkillData->decreaseMinRate, way);
    Damage damage = NorwendBattleHits::CaculateStraightlyDamage(HitOf(*target, hit.point));
    damage.damagerate = Random::Range(least, (1 + least) / 2);
    SendDamages({damage});
}

// ---- Rush

void NorwendBattleBulletRushStraight::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    BulletSpeed = SkillData->bulletSpeed;  // parts don't change it
    LiveFor(SkillData->damageRange);
    requestRotation = Quaternion::Look(owner.GetObject().Forward());
    const auto battle = NorwendBattleManager::GetInstance();
    const auto character = battle ? battle->GetFieldCharacter(owner.ObjectID) : nullptr;
    // The shot doesn't push the owner itself: it asks his controller for the rush state and
    // follows him from then on.
    if (character && character->BattleCharacterController)
        character->BattleCharacterController->RequestChangeState(Norwend::ObjectState::NORWENDBATTLE_OBJECT_STATE::RUSH,
                                                                 {.skill = shot}, true);
    CreateBulletEffect();
}
void NorwendBattleBulletRushStraight::OnUpdate(float seconds) {
    constexpr Vector3 defaulOffSet{0, 0.1f, 0};
    if (IsOwnerDead()) {
        Active = false;
        return;
    }
    // The place comes from the owner's body and not from a speed, so wherever he is stopped, the
    // shot stops as well.
    requestPosition = OwnerData->GetObject().Position() + defaulOffSet;
    if (IsHitCheckDue(seconds) && !CheckHit())
        HaveCheckedUntilHere();
    MoveBullet();
}
void NorwendBattleBulletRushStraight::OnBulletHit(const RaycastHit& hit) {
    // Copies that aren't local show no hit effect and send nothing. The shot stays active after a
    // hit, so one rush can strike several enemies.
    if (IsMap(hit) || !IsLocalBullet)
        return;
    CreateBulletHitEffect(hit.point);
    SendStraightlyDamage(hit);
}

// ---- Short beam

NorwendBattleBulletShortBeam::~NorwendBattleBulletShortBeam() {
    // Hands the line back for the next beam; otherwise it would stay visible at its last place.
    // The manager may already be gone, and the line may be missing.
    if (const auto bullets = NorwendBattleBulletManager::GetInstance(); bullets && line_)
        bullets->RestoreBeam(*line_);
}
void NorwendBattleBulletShortBeam::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    // Must come before moveSpeed, and DrawLine counts on it too: with a direction of length 2 both
    // the speed and the drawn tail would double.
    direction = direction.Normalized();
    moveSpeed = direction * BulletSpeed;
    LiveFor(bulletFireRange);
    hitCheckTimeLeft = 0;
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
// Borrows a line in place of an ordinary effect. Without a scene line_ stays null, and the beam
// flies and hits unseen.
void NorwendBattleBulletShortBeam::CreateBulletEffect() {
    if (const auto bullets = NorwendBattleBulletManager::GetInstance())
        line_ = bullets->GenNextBeamLine();
    DrawLine();
    isReady = true;
}
void NorwendBattleBulletShortBeam::DrawLine() {
    constexpr float beamLength = 10;
    // The tail grows out of the muzzle and never reaches behind it: after 4 units the line is 4
    // long, after 25 it covers the stretch from 15 to 25.
    const float length = std::min(Distance(startPosition, requestPosition), beamLength);
    if (line_)
        line_->positions = {requestPosition, requestPosition - direction * length};
}
void NorwendBattleBulletShortBeam::OnUpdate(float seconds) {
    Fly(seconds);
    DrawLine();
    if (IsHitCheckDue(seconds) && !CheckHit())
        HaveCheckedUntilHere();
}
void NorwendBattleBulletShortBeam::OnBulletHit(const RaycastHit& hit) {
    const bool isSpent = IsSpentByHit();
    Active = !isSpent && !IsMap(hit);
    if (!isSpent)
        SendStraightDamage(hit);
}
