/*
 * Runs shots that harm whoever is near a place: a growing ring, a mark that chases its target and
 * then calls down strikes, and explosions scattered over a sector. Each set-up runs the zone's own
 * first, then fills countdowns from the skill row; OnUpdate runs these down and so leads from
 * warning to damage. The zone remembers the last answer it gave about the player, and the bullet
 * manager hears only of changes. Damage goes through HitOpponents, which is handed a function that
 * returns damage for a character, or nothing to spare him.
 */
#include "NorwendBattleBulletZones.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/LayerUtility.h"
#include "engine/Random.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/EffectController.h"
#include "world/objects/Places.h"

// Seconds between two strikes or explosions. Thunder and sector also wait this long once before
// the first.
static constexpr float explo_time_interval = 0.4f;

static Vector3 PlaceOf(const NorwendBattleFieldCharacterBase& character) {
    return character.BattleData->GetObject().Position();
}

// ---- The player's warning

void NorwendBattleBulletZone::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletBase::SetupBullet(owner, shot);
    // A shot may finish while the player still stands in its area; this hook then takes the
    // warning back.
    onFinished.Add(this, &NorwendBattleBulletZone::EndWarning);
}
bool NorwendBattleBulletZone::IsInWarningArea(Vector3 position) const {
    return Distance(targetPosition, position) < SkillData->damageRange;
}
void NorwendBattleBulletZone::UpdateWarning() {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    // A missing battle, player or owner counts as outside, so a warning already given is withdrawn
    // rather than left standing.
    SetWarning(self && !self->IsDead() && OwnerData && OwnerData->IsEnemy() &&
               IsInWarningArea(self->GetObject().Position()));
}
void NorwendBattleBulletZone::SetWarning(bool isInside) {
    if (const auto bullets = NorwendBattleBulletManager::GetInstance(); bullets && isInside != isWarned_)
        bullets->OnPlayerInZone(isInside);
    // Remembered even when there is no manager to tell, so that change is not reported later.
    isWarned_ = isInside;
}

// Distance counts height too, and someone exactly on the edge is hit. Nothing is remembered
// between calls, so the same character can be hit again by the next one.
void NorwendBattleBulletZone::HitAround(Vector3 place, float distance) const {
    HitOpponents([&](NorwendBattleFieldCharacterBase& one) -> std::optional<Damage> {
        if (Distance(PlaceOf(one), place) > distance)
            return {};
        return NorwendBattleHits::CaculateStraightlyDamage(HitOf(*one.BattleData, PlaceOf(one)));
    });
}

// ---- Ring

void NorwendBattleBulletArea::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    NorwendBattleBulletZone::SetupBullet(owner, shot);
    chargeTimeLeft_ = static_cast<float>(SkillData->freeParam1);
    skillFireTimeLeft_ = static_cast<float>(SkillData->freeParam2);
    LiveFor(SkillData->damageRange);
    // Makes room for the charge: with a charge of 2 seconds this adds 5.
    bulletLifeTimeLeft += 2 * chargeTimeLeft_ + 1;
    // The ring is measured from requestPosition and the warning from targetPosition, so both must
    // start at the shooter.
    requestPosition = targetPosition = owner.GetObject().Position();
    hitCheckTimeLeft = 0;
    if (chargeTimeLeft_ > 0)
        return CreateWarnEffect();
    CreateBulletEffect();
    PlayFireSe(startPosition);
}
// Three phases in a row: charge, delay, growth. Each of the first two returns, so the next begins
// in a later update at the earliest.
void NorwendBattleBulletArea::OnUpdate(float seconds) {
    MoveBullet();
    if (chargeTimeLeft_ > 0)
        return Charge(seconds);
    if (skillFireTimeLeft_ > 0) {
        skillFireTimeLeft_ -= seconds;
        return;
    }
    // At speed 20, range 10 and 0.1 seconds an update, the radius grows by 2 and stops at 10 after
    // five updates.
    currentRadius_ = std::min(currentRadius_ + BulletSpeed * seconds, SkillData->damageRange);
    // At full size it checks on every update instead of at intervals, so latecomers are still
    // caught; victims_ keeps this from hitting anybody twice.
    if (currentRadius_ >= SkillData->damageRange)
        CheckRing();
    else if (IsHitCheckDue(seconds)) {
        CheckRing();
        hitCheckTimeLeft = hit_check_interval_time;
    }
}
void NorwendBattleBulletArea::Charge(float seconds) {
    chargeTimeLeft_ -= seconds;
    if (IsOwnerDead())
        Active = false;
    else if (chargeTimeLeft_ > 0)
        UpdateWarning();
    else {
        // UpdateWarning is not called after the charge, so the warning has to be withdrawn here.
        EndWarning();
        WarnEffect.End();
        CreateBulletEffect();
        PlayFireSe(startPosition);
    }
}
void NorwendBattleBulletArea::CheckRing() {
    HitOpponents([this](NorwendBattleFieldCharacterBase& character) { return CheckDamage(character); });
}
std::optional<NorwendBattleBulletBase::Damage> NorwendBattleBulletArea::CheckDamage(
    NorwendBattleFieldCharacterBase& character) {
    // The distance must be tested first: insert records the character, and one recorded before the
    // ring reached him would never be hit. The chest is 1.5 above the feet, so a target 2 away on
    // level ground is 2.5 from the centre and is hit once the radius reaches 2.5.
    if (Distance(character.BattleData->Chest(), requestPosition) > currentRadius_ ||
        !victims_.insert(character.ObjectId).second)
        return {};
    CreateBulletHitEffect(PlaceOf(character));
    return NorwendBattleHits::CaculateStraightlyDamage(HitOf(*character.BattleData, startPosition));
}

// ---- Thunder

void NorwendBattleBulletBloodThunder::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr float min_chase_time = 3;
    NorwendBattleBulletZone::SetupBullet(owner, shot);
    currentChaseTime_ = std::max(static_cast<float>(SkillData->freeParam1), min_chase_time);
    // The chase, at least 3 seconds long, is added to the life so that it does not eat into the
    // time for strikes.
    bulletLifeTimeLeft += currentChaseTime_;
    exploTimeLeft_ = explo_time_interval;
    if (TargetData)
        targetPosition = TargetData->GetObject().Position();
    requestPosition = targetPosition;
    CreateWarnEffect();
}
void NorwendBattleBulletBloodThunder::OnUpdate(float seconds) {
    if (currentChaseTime_ > 0)
        return Chase(seconds);
    exploTimeLeft_ -= seconds;
    if (exploTimeLeft_ > 0)
        return;
    exploTimeLeft_ = explo_time_interval;
    Strike();
}
void NorwendBattleBulletBloodThunder::Chase(float seconds) {
    constexpr float ground_check_height_offset = 0.5f;
    constexpr Vector3 warning_effect_offset{0, 0.1f, 0};
    if (IsOwnerDead()) {
        Active = false;
        return;
    }
    // A dead target ends the chase at once. With 2 seconds left, the life loses those 2 seconds,
    // the countdown falls to zero or below, and the thunder starts in this update without reading
    // the target's position.
    if (IsTargetDead())
        bulletLifeTimeLeft -= std::exchange(currentChaseTime_, 0);
    currentChaseTime_ -= seconds;
    if (currentChaseTime_ <= 0) {
        EndWarning();
        return CreateThunderEffect();
    }
    // Closes a share of the remaining gap: homing 3 at 0.02 seconds covers 6 percent of it, so the
    // mark trails a moving target.
    requestPosition = Lerp(requestPosition, TargetData->GetObject().Position(), SkillData->homing * seconds);
    if (const auto ground = Places::Below(requestPosition, ground_check_height_offset))
        requestPosition = ground->point;
    // Moves the warned area along with the mark; it has to precede UpdateWarning, which measures
    // from targetPosition.
    targetPosition = requestPosition;
    if (auto* mark = WarnEffect.Get())
        mark->GetObject().SetPosition(requestPosition + warning_effect_offset);
    UpdateWarning();
}
void NorwendBattleBulletBloodThunder::CreateThunderEffect() {
    WarnEffect.End();
    ShowWithSound(BulletEffect, SkillData->effect1, SkillData->effect1Scale, requestPosition);
    Show(BulletEffect2_, SkillData->effect2, SkillData->effect2Scale, requestPosition);
}
void NorwendBattleBulletBloodThunder::Strike() const {
    if (!IsLocalBullet)
        return;
    // Distance, not area, is drawn evenly, so strikes crowd towards the middle: about half fall
    // within half the range, which is a quarter of the area.
    const float far = Random::Range(0.0f, SkillData->damageRange), angle = Random::Value() * 2 * Maths::kPi;
    const Vector3 place = requestPosition + Vector3{std::cos(angle), 0, std::sin(angle)} * far;
    HitAround(place, SkillData->bulletSize);
}

// ---- Sector

void NorwendBattleBulletSectorExplo::SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) {
    constexpr Vector3 warning_effect_offset{0, 0.5f, 0};
    NorwendBattleBulletZone::SetupBullet(owner, shot);
    startPosition = owner.GetObject().Position() + warning_effect_offset;
    warningTimeLeft_ = SkillData->lifeTime - static_cast<float>(SkillData->freeParam2);
    damageAngleHalf_ = static_cast<float>(SkillData->freeParam1 / 2);
    exploTimeLeft_ = explo_time_interval;
    // Taken at the height of the start, so that the effect turns sideways only and does not tilt
    // towards a higher or lower target.
    const Vector3 aim{targetPosition.x, startPosition.y, targetPosition.z};
    Show(WarnEffect, SkillData->warnEffect, SkillData->warnEffectScale, startPosition, true,
         {this, [aim](EffectController& effect) { effect.GetObject().LookAt(aim); }});
}
void NorwendBattleBulletSectorExplo::OnUpdate(float seconds) {
    // With lifeTime 5 and freeParam2 2 the warning lasts 3 seconds, and explosions follow it.
    if (warningTimeLeft_ > 0) {
        warningTimeLeft_ -= seconds;
        if (warningTimeLeft_ > 0)
            UpdateWarning();
        else
            EndWarning();
        return;
    }
    exploTimeLeft_ -= seconds;
    if (exploTimeLeft_ > 0)
        return;
    exploTimeLeft_ = explo_time_interval;
    Explode();
}
// The angle ignores height, the range does not. With a half angle of 45, near 2 and far 10,
// someone 5 away and 30 to the side is inside; someone 1 away is not.
bool NorwendBattleBulletSectorExplo::IsInWarningArea(Vector3 position) const {
    const float range = Distance(startPosition, position);
    return Angle(direction, (position - startPosition).Flat()) <= damageAngleHalf_ &&
           range > SkillData->baseFireRangeNear && range < SkillData->baseFireRangeFar;
}
Vector3 NorwendBattleBulletSectorExplo::GetRandomPosition() const {
    constexpr Vector3 explo_effect_iffset{0, 0.2f, 0};
    constexpr float kAbove = 10;
    const float yaw = Random::Range(-damageAngleHalf_, damageAngleHalf_);
    const float range = Random::Range(SkillData->baseFireRangeNear, SkillData->baseFireRangeFar);
    // Turns the shot's direction about the vertical axis, then goes out by the range. If no ground
    // is found below, the explosion stays at this height.
    const Vector3 place = startPosition + Quaternion::Euler(0, yaw, 0) * direction * range + explo_effect_iffset;
    const auto ground = Places::Below(place, kAbove);
    return ground ? ground->point : place;
}
void NorwendBattleBulletSectorExplo::Explode() const {
    const Vector3 place = GetRandomPosition();
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Effects->CreateBulletHitEffect(SkillData->effect1, SkillData->effect1Scale, place);
    // Here damageRange is the reach of a single explosion; the sector's own extent comes from the
    // two fire ranges.
    HitAround(place, SkillData->damageRange);
}
