/*
 * Moves shots that burst and hurt whoever is within damageRange and not behind a wall. One flies
 * in an arc and bursts at its first touch, one lands and waits for somebody to come near, and one
 * climbs and then falls on its target along two curves. The first two find their victims by the
 * shapes around the centre, through the shared CheckDamageMulti; the third goes through the
 * opponents with a version of its own. Both leave the amount to CaculateParabolaDamage, which may
 * also give none.
 */
#include "NorwendBattleBulletBlasts.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/LayerUtility.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

using Norwend::Zoz::LayerUtility::MapCollision;

// ---- What all share

// What bursts on the ground is seen from above it: the ground itself would hide everybody.
static constexpr float kAboveTheGround = 0.2f;

// A Norwend is hit where the blast sees it: on one of the bones that carry its parts.
static std::optional<Vector3> FindVisiblePoint(const NorwendBattleFieldCharacterBase& character, Vector3 from) {
    // The first bone in the list with no wall before it is enough, and empty places in the list
    // are passed over. Only the map gives cover, not other characters. An empty list finds
    // nothing, so callers have to ask for that case first.
    for (const auto& bone : character.HitCheckTran)
        if (bone && !Physics::Raycast({from, Places::Direction(from, bone->Position())},
                                      Distance(from, bone->Position()), MapCollision))
            return bone->Position();
    return {};
}

void NorwendBattleBulletBlast::CheckDamageMulti(Vector3 center) const {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!IsLocalBullet || !battle || !OwnerData)
        return;
    const float range = SkillData->damageRange;
    std::vector<Damage> damages;
    // The map is taken out of the mask, as it can only give cover and not be hurt.
    for (const auto& shape : Physics::OverlapSphere(center, range, hitLayerMask & ~MapCollision)) {
        const auto* data = shape->GetObject().Find<NorwendBattleBattleData>();
        const auto character = data ? battle->GetFieldCharacter(data->ObjectID) : nullptr;
        if (!character)
            continue;
        std::optional<Vector3> place;
        // Monsters, and characters without bones to check, are hit at the nearest point of their
        // shape, even behind a wall. For the others the chest must be in range too: with a range
        // of 5, an arm at 4.8 and a chest at 5.2 give no damage.
        if (data->IsMob() || character->HitCheckTran.empty())
            place = shape->ClosestPoint(center);
        else if (Distance(data->Chest(), center) <= range)
            place = FindVisiblePoint(*character, center);
        if (!place)
            continue;
        if (const auto damage =
                NorwendBattleHits::CaculateParabolaDamage(HitOf(*data, *place, Distance(center, *place))))
            damages.push_back(*damage);
    }
    SendDamages(damages);
}

// ---- Shell

void NorwendBattleBulletParabola::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    moveSpeed = direction.Normalized() * BulletSpeed;
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletParabola::OnUpdate(float seconds) {
    requestRotation = Quaternion::Look(moveSpeed);
    Fly(seconds, bulletGravity);
    // The next check begins where this one ended, so no part of the way is left out. At 20 metres
    // a second and 0.2 seconds between checks, each covers about 4 metres.
    if (IsHitCheckDue(seconds) && !CheckHit())
        HaveCheckedUntilHere();
}
void NorwendBattleBulletParabola::OnBulletHit(const RaycastHit& hit) {
    constexpr float kOffTheSurface = 0.9f;  // of the way there
    // The centre is drawn back from the surface, which would otherwise hide everybody from
    // FindVisiblePoint. If the last check was 4 metres before the hit, it bursts at 3.6.
    CheckDamageMulti(Lerp(prevHitCheckPos, hit.point, kOffTheSurface));
    Active = false;
    CreateBulletGroundHitEffect(hit);
}

// ---- Mine

void NorwendBattleBulletClaymore::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    moveSpeed = direction.Normalized() * BulletSpeed;
    hitCheckTimeLeft = hit_check_interval_time_overwrite;
    // In flight it only looks for ground and passes through opponents. Their layers must be put
    // aside before the mask is overwritten.
    enemyLayerMask_ = hitLayerMask & ~MapCollision;
    hitLayerMask = MapCollision;
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletClaymore::OnUpdate(float seconds) {
    if (!isGround_) {
        Fly(seconds, bulletGravity);
        if (IsHitCheckDue(seconds) && !CheckHit()) {
            HaveCheckedUntilHere();
            // Comes after HaveCheckedUntilHere, so that its own interval is the one that counts.
            hitCheckTimeLeft = hit_check_interval_time_overwrite;
        }
        return;
    }
    hitCheckTimeLeft -= seconds;
    if (hitCheckTimeLeft <= 0) {
        hitCheckTimeLeft = hit_check_interval_time_overwrite;
        const auto triggerRange = static_cast<float>(SkillData->freeParam1);
        // The sphere is swept 1 metre upwards, so a trigger range of 3 reaches about 4 metres
        // above the mine. This only asks whether somebody is there; whom it hurts is decided in
        // Explode. Returning at once keeps it from bursting twice in its last frame.
        if (!Physics::SphereCastAll({prevHitCheckPos, Vector3::Up()}, triggerRange, 1, enemyLayerMask_).empty())
            return Explode();
    }
    // On the ground it bursts at the end of its life even if nobody came. In the air this isn't
    // reached.
    if (LifeTimeOut)
        Explode();
}
void NorwendBattleBulletClaymore::OnBulletHit(const RaycastHit& hit) {
    // From here on prevHitCheckPos is the place of the mine, for the trigger as for the blast, and
    // the opponents' layers are back in the mask for CheckDamageMulti.
    hitLayerMask = enemyLayerMask_;
    isGround_ = true;
    prevHitCheckPos = hit.point + hit.normal * kAboveTheGround;
    ShowWithSound(BulletEffect, SkillData->effect2, SkillData->effect1Scale, hit.point);
}
void NorwendBattleBulletClaymore::Explode() {
    Active = false;
    CheckDamageMulti(prevHitCheckPos);
    CreateBulletHitEffect(prevHitCheckPos);
}

// ---- From above

void NorwendBattleBulletTopAttack::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr Vector3 first_carve_ctr_pos_1_offset{-1.5f, 3, 0.1f}, first_carve_ctr_pos_2_offset{-1.6f, -5, 3},
        first_carve_end_pos_offset{-2, 4, 5};
    constexpr float kHeight = 75;
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    if (TargetData)
        targetPosition = TargetData->GetObject().Position();
    // The offsets are laid out along the level way to the target. With forward (0, 0, 1), left is
    // (-1, 0, 0), so the end offset (-2, 4, 5) lies at (2, 4, 5) from the start.
    const Vector3 forward = (targetPosition - startPosition).Flat().Normalized(), left{-forward.z, 0, forward.x};
    const auto place = [&](Vector3 offset) {
        return startPosition + left * offset.x + Vector3::Up() * offset.y + forward * offset.z;
    };
    firstCarveEndPos_ = place(first_carve_end_pos_offset);
    firstCarveCtrPos1_ = place(first_carve_ctr_pos_1_offset);
    firstCarveCtrPos2_ = place(first_carve_ctr_pos_2_offset);
    const float way = Distance(firstCarveEndPos_, targetPosition);
    // The share of the second curve flown in a second: at speed 20 and 100 metres of straight way
    // it is 0.2, so the fall takes 5 seconds. It isn't changed later, however far the target runs.
    // Without any way it takes one second.
    curveInterval_ = way > 0 ? BulletSpeed / way : 1;
    secondCarveCtrPos_ = (targetPosition + firstCarveEndPos_) / 2 + Vector3::Up() * kHeight;
    CreateBulletEffect();
    CreateWarnEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletTopAttack::OnUpdate(float seconds) {
    const Vector3 before = requestPosition;
    if (firstCarveTimeValue_ < 1)
        UpdateMoveFirstCarve(seconds);
    else
        UpdateMoveSecondCarve(seconds);
    // The nose follows the step just made, so both curves need no direction of their own.
    requestRotation = Quaternion::Look(requestPosition - before);
    MoveBullet();
}
void NorwendBattleBulletTopAttack::UpdateMoveFirstCarve(float seconds) {
    constexpr float first_carve_time_speed = 0.6f;
    // The first curve takes 1 / 0.6, about 1.7 seconds, whatever the speed of the shot.
    firstCarveTimeValue_ += seconds * first_carve_time_speed;
    requestPosition = CalculateDoubleCtrlBezier(startPosition, firstCarveEndPos_, firstCarveCtrPos1_,
                                                firstCarveCtrPos2_, firstCarveTimeValue_);
    if (firstCarveTimeValue_ >= 1)
        BeginSecondCarve();
}
// It waits for its new look, also for one that nobody sees.
void NorwendBattleBulletTopAttack::BeginSecondCarve() {
    constexpr int kFalling = 33002025;
    const auto goOn = [this] { isReady = true; };
    isReady = false;
    // Both callbacks set isReady again. If only an arriving effect did, a shot without one would
    // never go on.
    BulletEffect.Play({.id = kFalling, .loop = true, .position = requestPosition},
                      {this, [goOn](EffectController&) { goOn(); }}, {this, goOn});
}
void NorwendBattleBulletTopAttack::UpdateMoveSecondCarve(float seconds) {
    progressT_ += seconds * curveInterval_;
    if (TargetData && progressT_ <= 1)
        targetPosition = TargetData->GetObject().Position();
    // homing is a share of the second curve: at 0.7 it follows the target for 70 percent of it,
    // then comes down where the target was last seen.
    if (progressT_ > SkillData->homing)
        TargetData = nullptr;
    requestPosition = CalculateLerpPosition(firstCarveEndPos_, targetPosition, secondCarveCtrPos_, progressT_);
    if (progressT_ > 1) {
        Active = false;
        CheckDamageMulti();
    }
}
void NorwendBattleBulletTopAttack::CheckDamageMulti() const {
    const Vector3 center = requestPosition + Vector3::Up() * kAboveTheGround;
    const bool hasHit = HitOpponents([&](NorwendBattleFieldCharacterBase& one) -> std::optional<Damage> {
        const float range = Distance(one.BattleData->Chest(), requestPosition);
        // The range is measured to the chest, the view from a little above the ground. Whoever has
        // no bones to check needs only to be in range.
        if (range > SkillData->damageRange || (!one.HitCheckTran.empty() && !FindVisiblePoint(one, center)))
            return {};
        return NorwendBattleHits::CaculateParabolaDamage(
            HitOf(*one.BattleData, one.BattleData->GetObject().Position(), range));
    });
    if (hasHit)
        CreateBulletHitEffect(requestPosition);
}
