/*
 * Works out where a shot of the player's Norwend would land and in which direction it must leave.
 * A caller puts the muzzle in the shot's startPosition and calls AimShot, which picks a method by
 * bullet type and fills in the target and direction, or answers that the shot is too far or not
 * fired here. On its own, OnFrame keeps a ground mark for lobs and top attacks and tells the fire
 * display whether an enemy stands before the muzzle. Both paths share the members that hold the
 * last worked-out lob, so a lob that is fired also moves the mark.
 */
#include "NorwendBattleHUDAim.h"

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAutoAim.h"
#include "NorwendBattleHUDFire.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleHUDAim);

namespace Layers = Norwend::Zoz::LayerUtility;
using enum NorwendData::NorwendBattleBulletType;

// Walls and ground are part of this mask so that whatever is met first decides: an enemy behind a
// wall doesn't count as hit.
static constexpr int kHitLayers = Layers::MapCollision | Layers::Enemy.Mask();
static constexpr float staight_line_check_range = 10000;

static float FlatDistance(Vector3 a, Vector3 b) {
    return (b - a).Flat().Length();
}

// ---- Lines

Ray NorwendBattleHUDAim::SightRay(const SceneObject& sight) {
    // ViewportOf gives fractions of the screen, while the camera wants pixels: a sight at (0.5,
    // 0.5) on a 1920 by 1080 display becomes (960, 540). Without a main camera the ray is a
    // default one.
    const auto* camera = Camera::Main();
    const Vector2 part = ViewportOf(sight), screen = Display::Size();
    return camera ? camera->ScreenPointToRay({part.x * screen.x, part.y * screen.y}) : Ray();
}
Ray NorwendBattleHUDAim::Sight() const {
    return SightRay(Menu().fire->Sight());
}
Vector3 NorwendBattleHUDAim::MuzzleOf(const SkillButton& button) {
    // Falls back to the body's own position when there is no parts controller or the button has no
    // skill, and to a default vector when the player has no Norwend.
    const auto self = Self();
    if (!self)
        return {};
    const auto& parts = self->BattleData->FieldPartsController;
    return parts && button.SkillData ? parts->GetFirePos(button.Slot) : self->BattleData->GetObject().Position();
}
float NorwendBattleHUDAim::SelectedRange() const {
    // With nothing selected the range is 0, so the target methods that fall back on it give a
    // point at the camera rather than one far ahead.
    const auto* selected = Menu().fire->SelectedSkillButton();
    return selected ? selected->FireRange() : 0;
}
bool NorwendBattleHUDAim::IsExistAimObstacle(Vector3 start, Vector3 aimTarget) {
    // The ray ends at the target, so a wall behind it is no obstacle. Characters aren't in the
    // mask and don't block either.
    return Physics::Raycast({start, Places::Direction(start, aimTarget)}, Distance(start, aimTarget),
                            Layers::MapCollision)
        .has_value();
}
// The button must have SkillData. The cast starts at the muzzle and not at the camera, so a wall
// close to the weapon counts even where the player looks past it.
bool NorwendBattleHUDAim::IsEnemyBeforeMuzzle(const SkillButton& button) const {
    const float size = button.SkillData->bulletSize;
    const Vector3 from = MuzzleOf(button), to = GetStraightTargetPos(size);
    const auto hit = Physics::SphereCast({from, Places::Direction(from, to)}, size, button.FireRange(), kHitLayers);
    return hit && hit->GetObject().layer == Layers::Enemy.Layer();
}

// ---- Where a shot goes

Vector3 NorwendBattleHUDAim::GetStraightTargetPos(float size) const {
    constexpr float targetUpDiffCorrection = 0.75f;
    // Only the map stops this cast, so the point lies on the wall or ground behind an enemy and
    // the shot passes through him on its way. The point may be well beyond the weapon's range,
    // since the search goes much further than that.
    const Ray ray = Sight();
    if (const auto hit = Physics::SphereCast(ray, size, staight_line_check_range, Layers::MapCollision))
        return hit->point;
    return ray.origin + ray.direction * SelectedRange() + Vector3::Up() * targetUpDiffCorrection;
}
Vector3 NorwendBattleHUDAim::GetSniperBulletTargetPos(float size) const {
    const auto* camera = Camera::Main();
    // The scope looks through the middle of the screen, wherever the sight of the display has been
    // put.
    const Ray ray = camera ? camera->ScreenPointToRay(Display::Size() / 2) : Ray();
    const auto hit = Physics::SphereCast(ray, size, staight_line_check_range, Layers::MapCollision);
    return hit ? hit->point : ray.origin + ray.direction * SelectedRange();
}
Vector3 NorwendBattleHUDAim::GetTopAttackBulletTargetPos(const SkillButton& button) const {
    // Looks along the sight up to the weapon's range first. If nothing is there, it drops straight
    // down from the end of that line, so a sight held at the sky still marks the ground below.
    // With nothing below either, the point stays in the air.
    const Ray ray = Sight();
    const float size = button.SkillData->bulletSize, range = button.FireRange();
    if (const auto hit = Physics::SphereCast(ray, size, range, kHitLayers))
        return hit->point;
    const Vector3 farPoint = ray.origin + ray.direction * range;
    const auto below = Physics::SphereCast({farPoint, -Vector3::Up()}, size, staight_line_check_range, kHitLayers);
    return below ? below->point : farPoint;
}
Vector3 NorwendBattleHUDAim::GetParabolaBulletTargetPos(float bulletSpeed, float gravity, float bulletSize,
                                                        Vector3 startPos, Vector3 direction) {
    constexpr float max_ballistic_fly_time = 20, kStep = 0.2f;
    Vector3 speed = direction * bulletSpeed, place = startPos, last = startPos;
    for (float time = max_ballistic_fly_time; time > 0; time -= kStep) {
        last = place;
        speed.y -= gravity * kStep;
        const Vector3 next = place + speed * kStep;
        // The whole step is swept and not just its end, or a fast bullet would jump over a thin
        // wall.
        if (const auto hit = Physics::SphereCast({place, Places::Direction(place, next)}, bulletSize,
                                                 Distance(place, next), kHitLayers))
            return hit->point;
        place = next;
    }
    return last;
}

// The caller must have set startPosition, and must look at the result before it uses the shot:
// target and direction are already written when TooFar comes back.
NorwendBattleHUDAim::Result NorwendBattleHUDAim::AimShot(const SkillButton& button, bool isAutoFire, Shot& shot) {
    const auto& skill = *button.SkillData;
    const auto target = Menu().autoAim->Target();
    // Reads the direction at the time of the call, so each case sets it first. Only automatic fire
    // is held back, and the limit itself is too far: with a far range of 100, a distance of 100 is
    // refused and 99 is fired.
    const auto isTooFar = [&] { return isAutoFire && skill.baseFireRangeFar <= shot.direction.Length(); };
    switch (skill.bulletType) {
        case Parabola:
            return AimLob(button, isAutoFire, shot);
        case Straight:
        case Sniper:
        case ShortBeam:
        case ChainDamage:
            // Both are checked because IsCanAutoFire can be true without a target, when the sight
            // merely rests on an enemy. Then these bullets follow the sight.
            if (button.IsCanAutoFire && target) {
                shot.targetPosition = button.TargetPos;
            } else if (Battle()->CurrentCameraMode() == NorwendBattleCameraMode::SniperPlay) {
                // In the scope the shot starts at the camera, so that it follows the line the
                // player looks along. This must come before the direction is taken.
                if (const auto* camera = Camera::Main())
                    shot.startPosition = camera->GetObject().Position();
                shot.targetPosition = GetSniperBulletTargetPos(skill.bulletSize);
            } else {
                shot.targetPosition = GetStraightTargetPos(skill.bulletSize);
            }
            shot.direction = shot.targetPosition - shot.startPosition;
            return Result::Aimed;
        case ShotGun:
            shot.targetPosition = button.IsCanAutoFire ? button.TargetPos : GetStraightTargetPos(skill.bulletSize);
            shot.direction = shot.targetPosition - shot.startPosition;
            return isTooFar() ? Result::TooFar : Result::Aimed;
        case TopAttack:
            shot.targetPosition =
                button.IsCanAutoFire && target ? target->GetObject().Position() : GetTopAttackBulletTargetPos(button);
            shot.direction = shot.targetPosition - shot.startPosition;
            if (isTooFar())
                return Result::TooFar;
            // A locked target is handed over itself, besides its position. Without one, the point
            // that the button holds takes the place of the one found along the sight.
            if (button.IsCanAutoFire && target)
                shot.targetData = target;
            else if (button.IsCanAutoFire)
                shot.targetPosition = button.TargetPos;
            return Result::Aimed;
        default:
            return Result::NotFiredHere;
    }
}

// A lob goes as far as one from before the camera would, from wherever its muzzle is.
NorwendBattleHUDAim::Result NorwendBattleHUDAim::AimLob(const SkillButton& button, bool isAutoFire, Shot& shot) {
    // Must come first, as it also sets the two camera points used below. Setting both hit
    // positions makes the mark jump to the fresh result instead of gliding there.
    currentAimHitPosition_ = currentAimHitPositionTemp_ = WorkOutLob(button);
    const Vector3 from = shot.startPosition, to = currentAimHitPosition_;
    const float way = FlatDistance(currentCameraFirePos_, to);
    // Scales the far point to the muzzle's own distance. If the landing is 36 from the camera's
    // start and 34 from the muzzle, and the far point is 18 from the camera's start, the muzzle
    // aims 34 * 18 / 36 = 17 ahead. A landing right at the camera's start would divide by zero, so
    // it gives 0.
    const float ahead =
        way > 0 ? FlatDistance(from, to) * FlatDistance(currentCameraFirePos_, currentCameraAimFarPoint_) / way : 0;
    if (isAutoFire && button.SkillData->baseFireRangeFar <= ahead)
        return Result::TooFar;
    Vector3 aimed = from + (to - from).Flat().Normalized() * ahead;
    aimed.y = currentCameraAimFarPoint_.y;
    shot.direction = button.IsCanAutoFire ? button.FireDirection : Places::Direction(from, aimed);
    shot.targetPosition = to;
    return Result::Aimed;
}

// Leaves currentCameraFirePos_ and currentCameraAimFarPoint_ behind for AimLob. Without a Norwend
// or parts data it returns a default vector and leaves both as they were.
Vector3 NorwendBattleHUDAim::WorkOutLob(const SkillButton& button) {
    constexpr float camera_view_sight_cross_range = 18.5f;
    constexpr Vector3 camera_fire_start_pos_offset{0, 1.4f, 1.5f},
        camera_fire_start_pos_offset_top_weapon{0, 2.35f, 1.5f};
    const auto self = Self();
    if (!self || !button.PartsData)
        return {};
    const bool isOnTop = button.Slot == NorwendData::NorwendBattleNorwendPartsSlot::Top_Weapon;
    currentCameraFirePos_ = self->BattleData->GetObject().ToWorld(isOnTop ? camera_fire_start_pos_offset_top_weapon
                                                                          : camera_fire_start_pos_offset);
    const Ray ray = Sight();
    currentCameraAimFarPoint_ = ray.origin + ray.direction * camera_view_sight_cross_range;
    const auto& skill = *button.SkillData;
    return GetParabolaBulletTargetPos(
        button.PartsData->GetBulletSpeed(), NorwendBattleBulletBase::GetBulletGravity(skill), skill.bulletSize,
        currentCameraFirePos_, Places::Direction(currentCameraFirePos_, currentCameraAimFarPoint_));
}

// ---- Each frame

void NorwendBattleHUDAim::OnFrame() {
    if (!IsPlaying())
        return;
    auto& fire = *Menu().fire;
    const auto* selected = fire.SelectedSkillButton();
    // Anything but Others means that there is a button with SkillData, which the dereferences
    // below rely on.
    const auto type = selected && selected->SkillData ? selected->SkillData->bulletType : Others;
    const bool isStraight = type == Straight || type == ShotGun || type == ChainDamage;
    ShowDropPoint(type == Parabola || type == TopAttack);
    if (type == Parabola || type == TopAttack)
        UpdateDropPoint(*selected);
    fire.SetCenterSightAimtarget(isStraight && IsEnemyBeforeMuzzle(*selected));
}

// The way of a lob is worked out now and then, and the mark glides after it.
void NorwendBattleHUDAim::UpdateDropPoint(const SkillButton& button) {
    constexpr float parabola_line_update_interval = 0.05f, dropPointLerpValue = 0.9f, kOverGround = 0.05f;
    const auto target = Menu().autoAim->Target();
    if (button.IsCanAutoFire && target)
        currentAimHitPosition_ = target->GetObject().Position();
    else
        currentAimHitPosition_ = Lerp(currentAimHitPosition_, currentAimHitPositionTemp_, dropPointLerpValue);
    if (auto* effect = dropPointEffect_.Get())
        effect->GetObject().SetPosition(currentAimHitPosition_ + Vector3::Up() * kOverGround);
    nextAimSightUpdateTimeLeft_ -= Time::Delta();
    if (nextAimSightUpdateTimeLeft_ > 0)
        return;
    nextAimSightUpdateTimeLeft_ = parabola_line_update_interval;
    // The sweep can take about a hundred casts, hence the interval: with frames of 0.02 seconds it
    // runs in each third one. It goes on while a target holds the mark, so that the mark has a
    // recent point to glide to once the target is gone.
    currentAimHitPositionTemp_ =
        button.SkillData->bulletType == Parabola ? WorkOutLob(button) : GetTopAttackBulletTargetPos(button);
}
// Called in each playing frame, so the effect is started only when none is held. It has to exist
// before UpdateDropPoint moves it.
void NorwendBattleHUDAim::ShowDropPoint(bool show) {
    if (!show)
        dropPointEffect_.End();
    else if (!dropPointEffect_)
        dropPointEffect_.Play(
            {.id = Norwend::EffectID::NorwendBattleBulletDropPoint, .loop = true, .position = currentAimHitPosition_});
}
