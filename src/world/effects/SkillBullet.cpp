/*
 * Flies the effects of skills: straight on, after somebody, in an arc, or standing at a place. The
 * constructor of each kind sets where it starts, and Update then runs until it returns false. Its
 * first call starts the effect; from then on Fly moves the position and MoveBullet carries the
 * effect there. Owner and target may be null, so they are checked before use.
 */
#include "SkillBullet.h"

#include <cmath>

#include "protocol/enum_skill_hit_type.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/Places.h"

using HitType = Norwend::Network::mission_protocol::enum_skill_hit_type;

// ---- What all of them share

BulletBase::BulletBase(const Shot& shot, bool isLoop) : shot_(shot), isLoop_(isLoop) {}

bool BulletBase::Update(float seconds) {
    if (shot_.owner && shot_.owner->IsDead() && Action().isDeleteEffectWhenDead)
        return false;
    if (!std::exchange(hasBegun_, true)) {
        // The scale is taken once, at the first update: a radius of 0.5 for an owner of scale 2
        // gives 1.
        const auto size = [scale = Action().bulletEffectRadius * Scale()](EffectController& effect) {
            effect.GetObject().SetLocalScale(Vector3::One() * scale);
        };
        effect_.Play({.id = Action().bulletEffectID, .loop = isLoop_, .position = position_}, {this, size});
        MoveBullet();
    }
    if (!effect_)
        return false;
    // The effect can be held while Get still gives nothing. A kind that waits stays at its start
    // until then; the others fly on unseen.
    if (!effect_.Get() && WaitsForEffect())
        return true;
    const bool isOnItsWay = Fly(seconds);
    MoveBullet();
    // A position that fails the number check ends the bullet, and MoveBullet has then left the
    // effect where it was.
    return isOnItsWay && Places::IsNumber(position_);
}

void BulletBase::MoveBullet() {
    auto* effect = effect_.Get();
    if (!effect || !Places::IsNumber(position_))
        return;
    effect->GetObject().SetPosition(position_);
    effect->GetObject().SetRotation(rotation_);
}

float BulletBase::Scale() const {
    return shot_.isScaled && shot_.owner ? shot_.owner->SvModelScale : 1;
}
// An action of hit type range does not aim at the target, even if there is one.
bool BulletBase::AimsAtTarget() const {
    return shot_.target && HitType::range != Action().hitType;
}

void BulletBase::StartAt(Ref<NorwendObjectData> around) {
    if (!around || !shot_.owner)
        return;
    const Vector3 offset{Action().bulletShotPositionOffsetX, Action().bulletShotPositionOffsetY,
                         Action().bulletShotPositionOffsetZ};
    // Only the owner's heading turns the offset, also when the bullet starts at somebody else.
    const Quaternion turn = Quaternion::Euler(0, shot_.owner->GetObject().Angles().y, 0);
    startPosition_ = position_ = around->GetObject().Position() + turn * offset * Scale();
}

// The target bone of a fighter if it has one, else the middle of the target's height.
Vector3 BulletBase::AimOf(NorwendObjectData& target) {
    auto* fighter = dynamic_cast<BattleObjectData*>(&target);
    const auto* bone = fighter ? fighter->TargetBoneTransform() : nullptr;
    return bone ? bone->Position() : target.GetObject().Position() + Vector3(0, target.Height / 2, 0);
}

// So short a way has no usable direction, so the rotation stays as it was.
void BulletBase::LookAlong(Vector3 way) {
    if (way.Length() > Places::kSamePlace)
        rotation_ = Quaternion::Look(way);
}

// ---- Straight on

StraightLineBullet::StraightLineBullet(const Shot& shot) : BulletBase(shot, true) {
    StartAt(shot.owner);
    Vector3 way;
    if (AimsAtTarget()) {
        way = AimOf(*shot_.target) - startPosition_;
        // Measured once: the bullet flies this far even if the target moves away.
        moveLength_ = way.Length();
    } else if (shot_.owner) {
        way = shot_.owner->GetObject().Rotation() * (Quaternion::Euler(0, Action().arcOffset, 0) * Vector3::Forward());
        moveLength_ = Action().arcRange;
    }
    moveVector_ = way.Normalized() * Action().bulletSpeed;
    LookAlong(way);
}
bool StraightLineBullet::Fly(float seconds) {
    const Vector3 step = moveVector_ * seconds;
    position_ += step;
    movingLength_ += step.Length();
    // At a speed of 10, a way of 5 takes about half a second. Without speed it ends with the first
    // step.
    return Action().bulletSpeed > 0 && movingLength_ < moveLength_;
}

// ---- After somebody

HomingBullet::HomingBullet(const Shot& shot, Ref<NorwendObjectData> goal) : BulletBase(shot, true), goal_(goal) {
    // On the way back to its owner it starts at the target.
    StartAt(goal == shot.owner ? shot.target : shot.owner);
}
bool HomingBullet::Fly(float seconds) {
    constexpr float kNobodysHeight = 0.5f, kNobodysRadius = 0.1f;
    if (!goal_ && !shot_.targetPosition)
        return false;
    Vector3 aim = goal_ ? goal_->GetObject().Position() : *shot_.targetPosition;
    // A range hit goes to the given place instead of following its goal, except on the way back to
    // the owner.
    if (shot_.targetPosition && HitType::range == Action().hitType && goal_ != shot_.owner)
        aim = *shot_.targetPosition;
    aim.y += (goal_ ? goal_->Height : kNobodysHeight) / 2;
    const Vector3 way = aim - position_;
    const float step = Action().bulletSpeed * seconds;
    // At least one step long, so that a fast bullet does not jump to and fro over its goal: at
    // speed 30 and 0.1 seconds it arrives from within 3.
    const float reach = std::max(goal_ ? std::abs(goal_->ColliderRadius()) : kNobodysRadius, step);
    LookAlong(way);
    position_ += way.Normalized() * step;
    return Action().bulletSpeed > 0 && way.Length() > reach;
}

// ---- Thrown

ParabolaBullet::ParabolaBullet(const Shot& shot, Ref<NorwendObjectData> goal, bool isHoming)
    : BulletBase(shot, true), goal_(goal), isHoming_(isHoming) {
    StartAt(goal == shot.owner ? shot.target : shot.owner);
    const bool fliesToGoal = goal_ && (isHoming_ || HitType::range != Action().hitType);
    // With neither goal nor place the end is the start; the flight time is then 0 and the first
    // Fly ends it.
    endPosition_ = fliesToGoal ? AimOf(*goal_) : shot_.targetPosition.value_or(startPosition_);
    const float length = (endPosition_ - startPosition_).Flat().Length();
    // Only the flat distance counts: 10 at a speed of 5 takes 2 seconds, whatever the difference
    // in height.
    eraseTime_ = Action().bulletSpeed > 0 ? length / Action().bulletSpeed : 0;
    maxHeight_ = Action().bulletMaxHeight;
    // A throw of length 2 with a maximum of 4 rises to 4 * sin(45 degrees), about 2.8. At length 4
    // the factor is 1, so there is no jump between short and long throws.
    if (maxHeight_ > 0 && length < maxHeight_)  // short throws stay low
        maxHeight_ *= std::sin(length * Maths::kPi / 2 / maxHeight_);
    LookAlong((endPosition_ - startPosition_).Flat());
}
// The sine is 0 at both ends and 1 half way, which adds the full height there.
Vector3 ParabolaBullet::SampleParabola(float part) const {
    return Lerp(startPosition_, endPosition_, part) + Vector3(0, std::sin(Maths::kPi * part) * maxHeight_, 0);
}
bool ParabolaBullet::Fly(float seconds) {
    // Only the end follows the goal. The flight time stays, so the bullet speeds up or slows down
    // to be there in time.
    if (isHoming_ && goal_)
        endPosition_ = AimOf(*goal_);
    elapsedTime_ += seconds;
    // Also keeps a flight time of 0 from the division below.
    if (elapsedTime_ >= eraseTime_)
        return false;
    const Vector3 next = SampleParabola(elapsedTime_ / eraseTime_);
    LookAlong(next - position_);
    position_ = next;
    return true;
}

// ---- At a place

PointBullet::PointBullet(const Shot& shot, bool isHoming) : BulletBase(shot, false), isHoming_(isHoming) {
    // Must come before Place, which turns the offset by this rotation.
    if (shot_.owner)
        LookAlong(Goal() - shot_.owner->GetObject().Position());
    Place();
}
Vector3 PointBullet::Goal() const {
    return shot_.target ? shot_.target->CollisionRootTransform().Position() + Vector3(0, shot_.target->Height / 2, 0)
                        : shot_.targetPosition.value_or(Vector3());
}
void PointBullet::Place() {
    position_ = Goal() + rotation_ * Vector3{Action().arcPointOffsetX, 0, Action().arcPointOffsetZ};
}
// Does not report an arrival: it is Update that ends this kind, for instance once the effect is
// gone.
bool PointBullet::Fly(float /*seconds*/) {
    if (isHoming_ && shot_.target)
        Place();
    return true;
}

// The shot offsets serve as the position itself here, without owner or scale.
WorldPointBullet::WorldPointBullet(const Shot& shot) : BulletBase(shot, false) {
    position_ = {Action().bulletShotPositionOffsetX, Action().bulletShotPositionOffsetY,
                 Action().bulletShotPositionOffsetZ};
}
