/*
 * Places the battle camera by mode: behind the target in normal play, around it while following,
 * at its front in the sights, and wherever the player steers it in free watch. Input events change
 * angles, aim height, recoil and shaking; OnUpdate turns these into a position and a direction,
 * then sets the field of view and lays the shaking on top. A change of mode jumps to the new place
 * in those modes that UpdateCameraPosition serves. That method and RequestCameraPos use the target
 * unchecked, so their callers check it first.
 */
#include "NorwendBattleCameraControl.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/LayerUtility.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/objects/Places.h"

namespace Layers = Norwend::Zoz::LayerUtility;
using enum NorwendBattleCameraMode;

static constexpr float kHeight = 2;  // over the ground, of what it follows
static constexpr float kAheadOfSights = 10, kHighestAim = 8;
static constexpr float fire_recoil_z_step_max = 9.42f;

static float Sine(float degrees) {
    return std::sin(degrees * Maths::kDegreesToRadians);
}
bool NorwendBattleCameraControl::IsFollowing() const {
    return mode_ == FollowWatch || mode_ == FollowWatchFixedHorizon;
}
float NorwendBattleCameraControl::HeadingBehindTarget() const {
    const auto target = cameraTargetObject();
    return target ? Places::WithinTurn(target->Angles().y + 180) : HorizontalAngle;
}

bool NorwendBattleCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    // Both angles start equal, or normal play would begin with a glide from one to the other.
    VerticalAngle = nextVerticalAngle_ = attributes.VerticalAngle;
    SetFieldOfView(attributes.FieldOfView);
    FieldOfViewSetTo = fovBefore_ = attributes.FieldOfView;
    return true;
}

void NorwendBattleCameraControl::AttachInputControlEvent() {
    const auto battle = NorwendBattleManager::GetInstance();
    // Old subscriptions end first, even without a battle, so that attaching twice doesn't handle
    // an event twice.
    following_.End();
    if (!battle)
        return;
    following_.Add(battle->Input->OnUpdateCameraAngles, this, &NorwendBattleCameraControl::OnUpdateCameraAngles);
    following_.Add(battle->Input->OnUpdateCameraPosition, this,
                   &NorwendBattleCameraControl::UpdateCameraPositionOnFreeWatch);
    following_.Add(battle->Input->OnSelfSkillFired, this, &NorwendBattleCameraControl::OnSelfFired);
    following_.Add(battle->onChangeCameraMode, this, &NorwendBattleCameraControl::OnChangeCameraMode);
}
void NorwendBattleCameraControl::InitializeShakeController() {
    const auto battle = NorwendBattleManager::GetInstance();
    damage_.End();
    const auto self = battle ? battle->SelfBattleCharacter : nullptr;
    if (self)
        damage_.Add(self->onSelfNorwendDamaged, this, &NorwendBattleCameraControl::OnSelfDamaged);
    if (self && self->BattleCharacterController)
        damage_.Add(self->BattleCharacterController->onBumped, this, &NorwendBattleCameraControl::OnSelfBumped);
}

// ---- Where it is, and what it looks at

Vector3 NorwendBattleCameraControl::TargetPosition() const {
    constexpr float kHeightOfWatched = 3, kAhead = 4.8f, kLookUp = 5;
    const auto target = cameraTargetObject();
    if (!target)
        return {};
    const Vector3 place = target->Position(), forward = target->Forward(), up = target->Up();
    // In normal play it looks 4.8 ahead of the target, and the sine of the vertical angle plus 5
    // degrees lifts or lowers that point.
    if (mode_ == NormalPlay)
        return place + Vector3(forward.x, Sine(VerticalAngle + kLookUp), forward.z) * kAhead + up * kHeight;
    if (mode_ == SniperPlay)
        return place + forward * kAheadOfSights + up * (aimHeight_ + 1);
    return place + up * kHeightOfWatched;
}

Vector3 NorwendBattleCameraControl::RequestCameraPos() {
    constexpr float kDistance = 10, back_height_bouns_deg = 30, deg_under_limit = -30;
    const auto& target = *cameraTargetObject();
    if (mode_ != NormalPlay)
        return TargetPosition() + Quaternion::Euler(VerticalAngle, HorizontalAngle, 0) * Vector3(0, 0, kDistance);
    // This method also moves VerticalAngle itself, towards what the player has asked for and at
    // twice the speed factor of the position.
    VerticalAngle = Maths::Lerp(VerticalAngle, nextVerticalAngle_, InThisFrame(2 * Attribute.PositionLerpSpeed));
    // Looking up lowers the camera: a vertical angle of 0 gives a pitch of 30, and from 60 upwards
    // it stays at -30. As only the sine goes into the vector before it is normalized, 30 over
    // level ground ends at about 27 degrees.
    const float pitch = std::max(deg_under_limit, back_height_bouns_deg - VerticalAngle);
    const Vector3 forward = target.Forward();
    return target.Position() + Vector3(0, kHeight, 0) +
           Vector3(-forward.x, Sine(pitch), -forward.z).Normalized() * kDistance;
}

static float FreeWay(Vector3 from, Vector3 way, float length) {
    const auto wall = Physics::Raycast({from, way}, length, Layers::MapCollision);
    // With nothing in the way the whole length is free, so a result below the length always means
    // a wall.
    return wall ? wall->distance : length;
}
static constexpr float kRoom = 7;  // between the camera and the Norwend, or it would sit on the roof

// Where a hill or a wall leaves no room behind the Norwend, the camera rises over it.
static Vector3 InTheOpen(Vector3 above, Vector3 wanted) {
    constexpr float kSteepest = 75;
    constexpr int kSteps = 6;
    const Vector3 way = Places::Direction(above, wanted), behind = Places::Direction(above.Flat(), wanted.Flat());
    const float free = FreeWay(above, way, Distance(above, wanted));
    float low = std::asin(Maths::Clamp(way.y, -1, 1)) * Maths::kRadiansToDegrees, high = kSteepest;
    // Either there is room enough, or the way is already as steep as it may get. Then the camera
    // just stops at the wall, if there is one.
    if (free >= kRoom || low >= high)
        return above + way * free;
    const auto at = [=](float pitch) { return behind * Sine(90 - pitch) + Vector3(0, Sine(pitch), 0); };
    // Halves the range between a pitch without room and a steeper one. From 11 to 75 degrees, six
    // steps narrow it to 1 degree; high ends on the lowest pitch found with room.
    for (int i = 0; i < kSteps; ++i) {
        const float pitch = (low + high) / 2;
        (FreeWay(above, at(pitch), kRoom) < kRoom ? low : high) = pitch;
    }
    // If no step found room, high is still 75 and untested, so the way is measured once more.
    return above + at(high) * FreeWay(above, at(high), kRoom);
}

void NorwendBattleCameraControl::UpdateCameraPosition(bool isImmediate) {
    // In FollowWatch the player owns this angle; in the other modes it turns along with the
    // target.
    if (mode_ != FollowWatch)
        HorizontalAngle = HeadingBehindTarget();
    // What it looks at may lie behind a wall in front of the Norwend, which itself never does.
    const Vector3 above = cameraTargetObject()->Position() + Vector3(0, kHeight, 0);
    const Vector3 wanted = InTheOpen(above, RequestCameraPos());
    const Vector3 now = Root().Position();
    const float part = isImmediate ? 1 : InThisFrame(Attribute.PositionLerpSpeed);
    // Only the ground position glides; the height is taken at once, and the next lines may raise
    // it further.
    Vector3 next(Maths::Lerp(now.x, wanted.x, part), wanted.y, Maths::Lerp(now.z, wanted.z, part));
    // On its way to the other side, or back from a hill, it passes above the Norwend.
    const float room = std::min(kRoom, (wanted - above).Flat().Length()), aside = (next - above).Flat().SquaredLength();
    // Keeps the camera outside a dome around the point above the target. With a room of 7, it must
    // be 7 higher right over that point, about 6.1 higher at 3.5 aside, and no higher at 7. The
    // inner maximum keeps the root from a negative number farther out.
    next.y = std::max(next.y, std::min(next.y, above.y) + std::sqrt(std::max(room * room - aside, 0.0f)));
    Root().SetPosition(next);
    Root().LookAt(TargetPosition());
}
void NorwendBattleCameraControl::InitializeCameraPosition() {
    if (!cameraTargetObject())
        return;
    Depth = Attribute.DepthMax;
    UpdateCameraPosition(true);
}

// ---- Each frame

void NorwendBattleCameraControl::OnUpdate() {
    if (const auto target = cameraTargetObject()) {
        // FreeWatch and BattleStartShow match neither branch, so the camera isn't placed here in
        // these modes.
        if (mode_ == SniperPlay) {
            constexpr float kAhead = 1.5f;
            Root().SetPosition(target->Position() + target->Up() + target->Forward().Flat() * kAhead);
            Root().LookAt(TargetPosition());
        } else if (mode_ == NormalPlay || IsFollowing()) {
            // While following it jumps straight to its place, so that it answers the player's drag
            // without delay.
            UpdateCameraPosition(IsFollowing());
        }
    }
    UpdateFieldOfView();
    // Shaking comes last because it adds to the position and roll just set; LookAt would otherwise
    // overwrite the roll.
    if (mode_ != BattleStartShow)
        Shake();
}

void NorwendBattleCameraControl::UpdateFieldOfView() {
    constexpr float field_of_view_on_sniper = 20, kKept = 0.6f, kLeast = 0.01f;
    // fovBefore_ glides without the recoil, which is added only at the end and so never feeds into
    // the next frame. It glides on under the sniper view too.
    fovBefore_ = Maths::Lerp(fovBefore_, FieldOfViewSetTo, InThisFrame(Attribute.ZoomLerpSpeed));
    recoilFov_ *= 1 - InThisFrame(1 - kKept);
    if (recoilFov_ <= kLeast)
        recoilFov_ = 0;
    SetFieldOfView((mode_ == SniperPlay ? field_of_view_on_sniper : fovBefore_) + recoilFov_);
}

void NorwendBattleCameraControl::Shake() {
    constexpr float fire_recoil_z_effect_max = 8, kKept = 0.65f, kLeast = 0.01f;
    if (shakeLeft_ > 0) {
        shakeLeft_ -= Time::Delta();
        const auto any = [this] { return Random::Range(-shakeMagnitude_, shakeMagnitude_); };
        const float x = any(), y = any();
        // Turned by the camera's rotation, the offset lies in the plane of the picture and doesn't
        // move it forward or back.
        Root().SetPosition(Root().Position() + Root().Rotation() * Vector3(x, y, 0));
    }
    if (recoilRoll_ == 0)
        return;
    recoilRoll_ *= 1 - InThisFrame(1 - kKept);
    // An exact 0 ends the roll through the check above. The angle is still written in this frame,
    // which sets the camera level.
    if (std::abs(recoilRoll_) < kLeast)
        recoilRoll_ = 0;
    Vector3 angles = Root().LocalAngles();
    // As the value shrinks, its sine changes sign, so the picture rocks from side to side and
    // calms down. A value of 7.85 gives about 1 * 7.85 / 9.42 * 8, or 6.7 degrees.
    angles.z = std::sin(recoilRoll_) * std::abs(recoilRoll_) / fire_recoil_z_step_max * fire_recoil_z_effect_max;
    Root().SetLocalAngles(angles);
}

// ---- What the player does

void NorwendBattleCameraControl::OnUpdateCameraAngles(Vector2 delta) {
    constexpr float kSteepest = 80, kLowestOfWatched = -85;
    if (mode_ == FreeWatch) {
        const Vector3 angles = Root().LocalAngles();
        // Brings the angle to between -180 and 180 first: 350 has to count as -10, or the clamp
        // would make it 80.
        const float pitch = Maths::DeltaAngle(0, angles.x) - delta.y;
        Root().SetLocalAngles({Maths::Clamp(pitch, -kSteepest, kSteepest), Places::WithinTurn(angles.y + delta.x), 0});
    } else if (mode_ == SniperPlay) {
        aimHeight_ = Maths::Clamp(aimHeight_ + delta.y, -kHighestAim, kHighestAim);
    } else if (IsFollowing()) {
        if (mode_ == FollowWatch)
            HorizontalAngle = Places::WithinTurn(HorizontalAngle + delta.x);
        // Both angles change together, so that no glide is left over for normal play.
        VerticalAngle = nextVerticalAngle_ = Maths::Clamp(VerticalAngle + delta.y, kLowestOfWatched, 0);
    } else {
        // Only the goal changes here; RequestCameraPos moves the real angle towards it.
        nextVerticalAngle_ =
            Maths::Clamp(VerticalAngle + delta.y, Attribute.VerticalAngleMin, Attribute.VerticalAngleMax);
    }
}

// The sights open on what the player has aimed at before.
float NorwendBattleCameraControl::HeightOfAim() const {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto target = cameraTargetObject();
    if (!battle || !battle->StraightShotTarget || !target)
        return 0;
    const Vector3 way = *battle->StraightShotTarget - (target->Position() + target->Up());
    const float distance = way.Flat().Length();
    // Scales the slope to the distance at which the sights look: a point 2 higher and 20 away
    // gives 2 / 20 * 10 = 1. A point straight above or below has no slope and gives 0.
    return distance > 0 ? Maths::Clamp(way.y / distance * kAheadOfSights, -kHighestAim, kHighestAim) : 0;
}
void NorwendBattleCameraControl::OnChangeCameraMode(NorwendBattleCameraMode mode, Ref<SceneObject> target) {
    if (mode == mode_)
        return;
    mode_ = mode;
    // The new target must be set before the aim, the heading and the position are worked out from
    // it.
    if (target)
        SetTargetObject(target.Get());
    if (mode == SniperPlay)
        aimHeight_ = HeightOfAim();
    if (IsFollowing()) {
        HorizontalAngle = HeadingBehindTarget();
        // The angle may come from a mode that allows positive values, while following allows none
        // above 0.
        VerticalAngle = nextVerticalAngle_ = std::min(VerticalAngle, 0.0f);
    }
    if (mode != FreeWatch && mode != SniperPlay && mode != BattleStartShow && cameraTargetObject())
        UpdateCameraPosition(true);
}

void NorwendBattleCameraControl::UpdateCameraPositionOnFreeWatch(float forward, float right) {
    constexpr float mapHitDistance = 5, hitCheckDistanceMinAbs = 3;
    const Vector3 here = Root().Position();
    Vector3 step = Root().Forward() * forward + Root().Rotation() * Vector3(right, 0, 0);
    const auto slide = [&](float& way, Vector3 axis) {
        // Looks five steps ahead but at least 3 units: a step of 0.1 probes 3, a step of 1 probes
        // 5.
        const float probe = std::max(std::abs(way) * mapHitDistance, hitCheckDistanceMinAbs);
        if (Physics::Raycast({here, way < 0 ? -axis : axis}, probe, Layers::MapCollisionForPhoto))
            way = 0;
    };
    // Each world axis is tested alone, so a wall stops only the movement towards it and the camera
    // slides along.
    slide(step.x, {1, 0, 0});
    slide(step.y, {0, 1, 0});
    slide(step.z, {0, 0, 1});
    Root().SetPosition(here + step);
}

void NorwendBattleCameraControl::OnSelfFired(const NorwendData::NorwendBattleSkillData& skill) {
    constexpr float fire_recoil_fov_max = 15;
    if (NorwendBattleTuning::useCameraFovRecoil)
        recoilFov_ = std::min(recoilFov_ + skill.fireRecoil, fire_recoil_fov_max);
    if (!NorwendBattleTuning::userCameraZRecoil)
        return;
    const float side = Random::Range(-10, 10) < 1 ? -1 : 1;
    recoilRoll_ = std::min(recoilRoll_ + skill.fireRecoil * side * 2, fire_recoil_z_step_max);
}
void NorwendBattleCameraControl::OnSelfBumped() {
    constexpr float kMagnitude = 0.2f, kSeconds = 0.25f;
    // A bump doesn't disturb a running shake, while damage replaces it.
    if (shakeLeft_ > 0)
        return;
    shakeMagnitude_ = kMagnitude;
    shakeLeft_ = kSeconds;
}
void NorwendBattleCameraControl::OnSelfDamaged(Vector3, std::uint32_t damage) {
    constexpr float max_damage_shake_value_rate = 0.3f, max_damage_shake_magnitude = 0.85f,
                    damage_shake_duration = 0.5f;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    // Without maximum health there is no share to work out, and the division below would be by
    // zero.
    if (!self || self->MaxHp <= 0)
        return;
    const float share = static_cast<float>(damage) / static_cast<float>(self->MaxHp);
    // Damage of 30 from 200 is a share of 0.15, half of 0.3, and gives 0.425. From 30 percent on
    // it stays at 0.85.
    shakeMagnitude_ = std::min(share / max_damage_shake_value_rate, 1.0f) * max_damage_shake_magnitude;
    shakeLeft_ = damage_shake_duration;
}
