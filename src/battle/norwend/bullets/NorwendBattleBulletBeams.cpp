/*
 * Fires, draws and checks rays that run from startPosition to requestPosition. Setup begins a time
 * of waiting with an effect of its own; once OnUpdate finds it over, the ray is shown, and from
 * then on it is drawn and checked for hits until the shot ends. What the checks find comes back
 * through OnBulletHit, which sends the damage. Firing puts prevHitCheckPos at the start of the
 * ray, so that a check covers its length and not just the latest step.
 */
#include "NorwendBattleBulletBeams.h"

#include <algorithm>

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/Rendering.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/EffectController.h"
#include "world/objects/Places.h"

using Norwend::Zoz::LayerUtility::MapCollision;

// ---- What all share

void NorwendBattleBulletBeam::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    AnalyseHitLayer(false);  // walls end it, and cost it nothing
    ShowWarningArrow(true);
}
// The sound gets a child object of its own, made at the first request and found again later, so
// that it can slide along the ray while the beam itself stays at the start.
static SceneObject& PlaceOfSound(SceneObject& beam) {
    constexpr const char* kName = "Sound";
    auto* place = beam.FindChild(kName);
    return place ? *place : beam.AddChild(kName);
}
void NorwendBattleBulletBeam::ShowBeam(std::uint32_t id, float scale) {
    // The effect may arrive later than it is asked for. The callback reads requestPosition only
    // then, so the first drawing already shows the ray at its present length.
    Show(Beam, id, scale, startPosition, true, {this, [this](EffectController& effect) {
                                                    DrawBeam(requestPosition);
                                                    PlayRuningSe(PlaceOfSound(effect.GetObject()));
                                                }});
}
void NorwendBattleBulletBeam::DrawBeam(Vector3 end) const {
    auto* effect = Beam.Get();
    if (!effect)
        return;
    const float length = Distance(startPosition, end);
    auto& beam = effect->GetObject();
    beam.SetPosition(startPosition);
    beam.SetRotation(Quaternion::Look(end - startPosition));
    if (auto* line = beam.FindBelow<LineRenderer>())
        line->positions = {startPosition, end};
    // The sound sits at the point of the ray nearest to the camera, found by projecting the camera
    // onto it. On a ray of 20 metres, a camera 12 along and 5 aside puts it at 12; one 3 metres
    // behind the start gives -3, which is clamped to 0.
    if (const auto* camera = Camera::Main()) {
        const Vector3 way = Places::Direction(startPosition, end);
        const float along = Dot(camera->GetObject().Position() - startPosition, way);
        PlaceOfSound(beam).SetPosition(startPosition + way * Maths::Clamp(along, 0, length));
    }
}

// ---- Laser

void NorwendBattleBulletLaserBeam::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBeam::SetupBullet(owner, shot);
    // Kept without the owner's rotation, so that FollowOwner can turn it with him while he aims.
    baseFireOffset_ = owner.GetObject().Rotation().Inverse() * (startPosition - owner.GetObject().Position());
    // IsTargetDead is also true when there is nobody. Without this flag, a shot that never had a
    // target would skip its charge and fire in the first frame.
    lockon_ = static_cast<bool>(TargetData);
    chargeTimeLeft_ = static_cast<float>(SkillData->freeParam1);
    FollowOwner();
    Show(BulletEffect, SkillData->effect2, SkillData->effect2Scale, startPosition);
}
void NorwendBattleBulletLaserBeam::FollowOwner() {
    const auto& owner = *OwnerData;
    if (owner.IsMob()) {  // it begins on the side that looks there
        startPosition = owner.NorwendBattleRealColliderWorldCenter();
        // While it charges, only the level part matters, to find the side of the body.
        // AnalyseFireInformation replaces this direction with the full one.
        direction = ((TargetData ? TargetData->GetObject().Position() : targetPosition) - startPosition).Flat();
        startPosition += direction.Normalized() * owner.NorwendBattleRealColliderRadius();
    } else
        startPosition = owner.GetObject().Position() + owner.GetObject().Rotation() * baseFireOffset_;
    MoveWarningArrow(startPosition);
}
void NorwendBattleBulletLaserBeam::OnUpdate(float seconds) {
    if (!hasFired_)
        return Charge(seconds);
    // The tip uses up just the time it has left: with 0.05 seconds left in a frame of 0.1 it moves
    // for 0.05, then stands still while the ray remains.
    const float moving = std::min(seconds, moveTimeLeft_);
    moveTimeLeft_ -= moving;
    requestPosition += moveSpeed * moving;
    // Only the timer is set back. prevHitCheckPos stays at the start, since somebody may also walk
    // into the part that is already there.
    if (IsHitCheckDue(seconds) && !CheckHitLine())
        hitCheckTimeLeft = hit_check_interval_time;
    DrawBeam(requestPosition);
}
void NorwendBattleBulletLaserBeam::Charge(float seconds) {
    if (IsOwnerDead()) {
        Active = false;
        return;
    }
    chargeTimeLeft_ -= seconds;
    FollowOwner();
    if (auto* charge = BulletEffect.Get())
        charge->GetObject().SetPosition(startPosition);
    // A target that dies during the charge brings the shot forward instead of cancelling it; only
    // the owner's death does that. FollowOwner has run before, so the ray starts where the owner
    // is now.
    if (chargeTimeLeft_ <= 0 || (lockon_ && IsTargetDead()))
        AnalyseFireInformation();
}
void NorwendBattleBulletLaserBeam::AnalyseFireInformation() {
    constexpr float kThin = 0.1f;
    hasFired_ = true;
    ClearWarningArrow();
    // This adds to targetPosition, so it may run only once a shot. hasFired_, set above, keeps
    // OnUpdate from charging again.
    if (TargetData)
        targetPosition += TargetData->ColliderPositionOffset;
    direction = targetPosition - startPosition;
    prevHitCheckPos = requestPosition = startPosition;
    moveSpeed = direction.Normalized() * BulletSpeed;
    moveTimeLeft_ = bulletLifeTimeLeft;
    // The wall is looked for once, at the moment of firing, as far as the tip could get in its
    // remaining life. At 60 metres a second, a wall 30 metres away leaves it 0.5 seconds to move.
    if (const auto wall = Physics::SphereCast({startPosition, direction.Normalized()}, kThin,
                                              BulletSpeed * bulletLifeTimeLeft, MapCollision))
        moveTimeLeft_ = wall->distance / BulletSpeed;
    ShowBeam(SkillData->effect1, SkillData->effect1Scale);
}
void NorwendBattleBulletLaserBeam::OnBulletHit(const RaycastHit& hit) {
    // Asked before IsLocalBullet, so that the ray also ends on clients that didn't fire it.
    if (IsSpentByHit()) {
        Active = false;
        return;
    }
    if (!IsLocalBullet || !CharacterOf(hit))
        return;
    SendStraightDamage(hit);
    CreateBulletHitEffect(hit.point);
}

// ---- Moving laser

void NorwendBattleBulletMoveLaserBeam::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr float kShortestAttack = 10;
    NorwendBattleBulletBeam::SetupBullet(owner, shot);
    const auto preparation = static_cast<float>(SkillData->freeParam1);
    // At least 10 seconds of attack remain after the preparation: with 3 seconds of it, a life of
    // 8 becomes 13, and the attack starts when 10 are left. CulculateTargetDirection relies on
    // this, as its divisor is then at least 5.
    bulletLifeTimeLeft = std::max(bulletLifeTimeLeft, preparation + kShortestAttack);
    attackStartTime_ = bulletLifeTimeLeft - preparation;
    if (TargetData && owner.IsMob()) {
        startPosition = TopOf(owner);
        startPosition += Places::Direction(startPosition, TargetData->GetObject().Position()).Flat() *
                         owner.NorwendBattleRealColliderRadius();
    }
    MoveWarningArrow(startPosition);
    Show(BulletEffect, SkillData->effect1, SkillData->effect1Scale, startPosition);
}
void NorwendBattleBulletMoveLaserBeam::OnUpdate(float) {
    // The target is followed only until the attack begins. After that the aim stays fixed, and the
    // sweep turns away from it.
    if (TargetData && !isAttacking_)
        targetPosition = TargetData->GetObject().Position();
    if (bulletLifeTimeLeft > attackStartTime_)
        return;
    if (!isAttacking_)
        BeginAttack();
    const Ray ray{startPosition, CulculateTargetDirection()};
    // The ray turns, so its wall has to be found anew in each frame.
    const auto wall = Physics::Raycast(ray, bulletFireRange, MapCollision);
    prevHitCheckPos = startPosition;
    requestPosition = wall ? wall->point : ray.At(bulletFireRange);
    DrawBeam(requestPosition);
    MoveHitEffect(wall);
    CheckHitLine();
}
void NorwendBattleBulletMoveLaserBeam::BeginAttack() {
    isAttacking_ = true;
    ShowBeam(SkillData->effect2, SkillData->effect2Scale);
    PlayFireSe(startPosition);
}
// It rises, waits, and has turned all the way some time before its end.
Vector3 NorwendBattleBulletMoveLaserBeam::CulculateTargetDirection() const {
    constexpr float ATTACK_RAISE_TIME = 2, ATTACK_WAIT_TIME = 3, FINISH_TIME_DELAY = 2;
    const float time = attackStartTime_ - bulletLifeTimeLeft;
    // With 10 seconds of attack the turn starts after 3 and is complete after 8. At 5.5 seconds it
    // is (5.5 - 3) / 5, half of freeParam2.
    const float turned =
        Maths::Clamp01((time - ATTACK_WAIT_TIME) / (attackStartTime_ - ATTACK_WAIT_TIME - FINISH_TIME_DELAY));
    const Vector3 aim = Quaternion::Euler(0, static_cast<float>(SkillData->freeParam2) * turned, 0) *
                        Places::Direction(startPosition, targetPosition);
    return Lerp(-Vector3::Up(), aim, time / ATTACK_RAISE_TIME).Normalized();
}
void NorwendBattleBulletMoveLaserBeam::MoveHitEffect(const std::optional<RaycastHit>& wall) {
    if (!wall)
        return bulletHitEffect_.End();
    // Asked for once when the ray meets a wall, then only moved along. When the ray leaves the
    // wall the effect ends, and the next wall starts a new one.
    if (!bulletHitEffect_)
        Show(bulletHitEffect_, SkillData->groundHitEffect, SkillData->groundHitEffectScale, wall->point, false);
    if (auto* sparks = bulletHitEffect_.Get()) {
        sparks->GetObject().SetPosition(wall->point);
        sparks->GetObject().SetRotation(Quaternion::FromTo(Vector3::Up(), wall->normal));
    }
}
