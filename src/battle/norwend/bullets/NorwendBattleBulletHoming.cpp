/*
 * Flies two guided shots: a missile that follows a fixed Bezier climb and then steers by its own
 * heading, and a spark that is pulled onto the middle of its target's collider. SetupBullet
 * prepares the path or the look, and OnUpdate works out requestPosition before it calls
 * MoveBullet. Both end at once when their target is dead.
 */
#include "NorwendBattleBulletHoming.h"

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/objects/Places.h"

// ---- Missile

void NorwendBattleBulletHoming::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr float kHeight = 5, kAhead = 3, kSlower = 2;
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    auto& [begin, out, up, end] = bezierPath_;
    begin = startPosition;
    // Mirrors the owner's position through the muzzle, so the curve leaves him outwards: owner at
    // x = 0 and muzzle at x = 1 put this point at x = 2.
    out = begin + (begin - owner.GetObject().Position());
    up = out + Vector3::Up() * kHeight;
    end = up + (targetPosition - up).Flat().Normalized() * kAhead;
    const float climb = Distance(begin, out) + Distance(out, up) + Distance(up, end);
    // A climb of 20 at speed 10 takes 20 / 10 * 2 = 4 seconds. Without speed the time is 0, so
    // OnUpdate goes straight to homing and GainHeight never divides by zero.
    gainHeightTime_ = BulletSpeed > 0 ? climb / BulletSpeed * kSlower : 0;
    hitCheckTimeLeft = 0;
    ShowWarningArrow(false);
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletHoming::OnUpdate(float seconds) {
    if (IsTargetDead()) {
        Active = false;
        return;
    }
    targetPosition = TargetData->GetObject().Position() + TargetData->ColliderPositionOffset;
    const Vector3 before = requestPosition;
    if (gainHeightProgress_ < gainHeightTime_)
        GainHeight(seconds);
    else
        HomeOnTarget(seconds);
    requestRotation = Quaternion::Look(requestPosition - before);
    MoveWarningArrow(requestPosition);
    MoveBullet();
    if (IsHitCheckDue(seconds) && !CheckHit())
        HaveCheckedUntilHere();
}
void NorwendBattleBulletHoming::GainHeight(float seconds) {
    gainHeightProgress_ += seconds;
    const auto& [begin, out, up, end] = bezierPath_;
    const float t = Maths::Clamp01(gainHeightProgress_ / gainHeightTime_), back = 2 - 2 * t;
    // Slow at both ends: t = 0.25 gives 0.0625, t = 0.75 gives 0.9375.
    const float eased = t < 0.5f ? 4 * t * t * t : 1 - back * back * back / 2;
    requestPosition = CalculateDoubleCtrlBezier(begin, end, out, up, eased);
    // Renewed through the whole climb, so that homing begins with a heading straight at the
    // target.
    moveDir_ = Places::Direction(requestPosition, targetPosition);
}
void NorwendBattleBulletHoming::HomeOnTarget(float seconds) {
    constexpr float maxAngleToTarget = 100, homingIntervalTime = 0.05f;
    const Vector3 way = targetPosition - requestPosition;
    nexUpdateHomingTime_ -= seconds;
    if (nexUpdateHomingTime_ <= 0) {
        nexUpdateHomingTime_ = homingIntervalTime;
        // Blending two directions shortens the result, so the missile slows in a turn: at right
        // angles, with homing at 0.5, the length drops to about 0.71. From an angle of 100 on the
        // heading stays as it is.
        if (Angle(moveDir_, way) < maxAngleToTarget)
            moveDir_ = Lerp(moveDir_, way.Normalized(), SkillData->homing);
        else
            ClearWarningArrow();
    }
    requestPosition += moveDir_ * (BulletSpeed * seconds);
}
void NorwendBattleBulletHoming::OnBulletHit(const RaycastHit& hit) {
    Active = false;
    CreateBulletHitEffect(hit.point);
    SendStraightlyDamage(hit);
}

// ---- Spark

void NorwendBattleBulletChainDamage::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    requestRotation = Quaternion::Look(targetPosition - startPosition);
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
void NorwendBattleBulletChainDamage::OnUpdate(float seconds) {
    if (IsTargetDead()) {
        Active = false;
        return;
    }
    chainMoveTime_ += seconds;
    const float t = SkillData->lifeTime > 0 ? chainMoveTime_ / SkillData->lifeTime : 1;
    // The share grows with time but applies to the distance still left, so the spark speeds up and
    // arrives when t reaches 1.
    requestPosition = Lerp(requestPosition, TargetData->NorwendBattleRealColliderWorldCenter(), t);
    MoveBullet();
}
void NorwendBattleBulletChainDamage::OnBulletInActive() {
    if (IsTargetDead() || !OwnerData)
        return;
    // No ray is cast for the spark; the hit is built from the target itself and the last position.
    SendDamages({NorwendBattleHits::CaculateStraightlyDamage(HitOf(*TargetData, requestPosition))});
    CreateBulletHitEffect(requestPosition);
}
