/*
 * Turns steering, gravity, slopes and neighbouring wagons into one frame's movement of a fighter's
 * capsule. OnAddInputForce gathers input, and UpdateTransform uses it up: it makes a speed along
 * the fighter's own axes, feels the ground or holds the hovering height, turns that speed into
 * world directions, moves, makes room for wagons and reports. UpdateTransformRemote works the
 * other way round, from a world speed and the place last told, and derives the local speed from
 * them. Both share worldSpeed_, airSpeed_, fallVelocity_ and groundTouchLevel_, so for those on
 * wheels the ground has to be felt before a speed is chosen.
 */
#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/WagonBody.h"
#include "core/LayerUtility.h"
#include "engine/CharacterController.h"
#include "engine/Time.h"
#include "field/scenery/GivesWay.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "world/objects/Places.h"

// How those who fight in the battle between Norwends move: on wheels, or hovering.

namespace Layers = Norwend::Zoz::LayerUtility;
using UpdateType = Norwend::Network::mission_protocol::enum_norwendbattle_object_update_type;

// About one over the root of two: 0.71 along both axes together gives a length of about 1.
static constexpr float kDiagonal = 0.71f;     // of the speed along one axis
static constexpr float kFriction = 18;        // metres a second, each second
// Compared with squared lengths, so it stands for a speed of 0.00001.
static constexpr float kStandstill = 1e-10f;  // squared
static constexpr int kGround = Layers::Default.Mask() | Layers::MapCollision;

// Stops at zero instead of turning back: -0.2 braked by 0.3 gives zero, not 0.1.
static float Braked(float speed, float decreaseFrame) {
    return std::copysign(std::max(std::abs(speed) - decreaseFrame, 0.0f), speed);
}
// Each axis loses the same amount, so a slanting speed also changes direction: (3, 4) braked by 1
// becomes (2, 3). The height is left to gravity.
static Vector3 Braked(Vector3 speed, float decreaseFrame) {
    return {Braked(speed.x, decreaseFrame), speed.y, Braked(speed.z, decreaseFrame)};
}

void NorwendBattleFieldCharacterController::SetAsLocalUpdate(bool local) {
    drive_ = local ? Drive::Local : Drive::Remote;
    // Without this, the first remote frame would pull the fighter towards a place told long ago.
    remotePosition_ = Here();  // until somebody tells more
    isRemoteRemoveStopped_ = true;
}

// ---- Steering

bool NorwendBattleFieldCharacterController::ExistPotentialMoveDirection() const {
    // An exact comparison works because TakeInput sets an axis that isn't steered to exactly zero.
    return localSpeed_.x != 0 || localSpeed_.z != 0;
}
bool NorwendBattleFieldCharacterController::IsMoving() const {
    // A rush moves the body through Move without touching localSpeed_, so it has to be asked for
    // separately.
    return localSpeed_.SquaredLength() >= kStandstill || PotentialRushPower != 0;
}

// Changes the force, from -1 to 1 on each axis, which TakeInput later multiplies by the
// acceleration. At 1.5 a second, a force grows from 0 to 1 in two thirds of a second, or more
// slowly when both axes are pushed.
void NorwendBattleFieldCharacterController::OnAddInputForce(int forward, int horiazonal, bool fullSpeed) {
    constexpr float input_power_increase_speed_rate = 1.5f, reverse_move_bonus_friction = 90;
    const float step = input_power_increase_speed_rate * Time::Delta() * (forward && horiazonal ? kDiagonal : 1);
    const auto push = [&](float& force, float& speed, int way) {
        const float wanted = way < 0 ? -1 : way > 0 ? 1 : 0;
        // Pushing against the present force also brakes the speed already reached, by 1.8 in a
        // frame of 0.02 seconds; otherwise turning back would first have to wear it off by
        // acceleration alone.
        if (force * wanted < 0)
            speed = Braked(speed, reverse_move_bonus_friction * Time::Delta());
        force = Maths::Clamp(force + wanted * step, -1, 1);
    };
    push(force_.x, localSpeed_.x, horiazonal);
    push(force_.z, localSpeed_.z, forward);
    // Has to follow the pushes, so that the braking on reversal still happens before the force is
    // replaced.
    if (fullSpeed)  // even out of the opposite way
        force_ = Vector3(static_cast<float>(horiazonal), 0, static_cast<float>(forward));
    // Keeps a slanting push no stronger than a straight one: (1, 0, 1) becomes about (0.71, 0,
    // 0.71).
    if (force_.SquaredLength() > 1)
        force_ = force_.Normalized();
    existForceForward_ = forward != 0;
    existForceHorizontal_ = horiazonal != 0;
}

void NorwendBattleFieldCharacterController::TakeInput() {
    const bool isDiagonal = existForceForward_ && existForceHorizontal_ && !BattleData->IsFloatingCharacter();
    // The limit holds for each axis, so on wheels it is lowered when both are steered: with a top
    // speed of 10, each gets 7.1, which together is about 10. Those who hover keep the full limit
    // on both axes.
    const float most = BattleData->MaxSpeed() * (isDiagonal ? kDiagonal : 1);
    const auto steer = [&](bool& exists, float& force, float& speed, float& rolling) {
        // The flag is consumed here, so an axis for which no input came since the last frame
        // counts as released.
        if (std::exchange(exists, false)) {
            speed = Maths::Clamp(speed + Time::Delta() * force * BattleData->Acceleration(), -most, most);
            return;
        }
        // The local speed ends at once, while the wagon rolls on with worldSpeed_, which friction
        // wears down on the ground. That is why UpdateTransform must not overwrite worldSpeed_ on
        // wheels when nothing is steered.
        force = speed = 0;
        if (groundTouchLevel_ > 1)
            rolling = Braked(rolling, kFriction * Time::Delta());
    };
    steer(existForceForward_, force_.z, localSpeed_.z, worldSpeed_.z);
    steer(existForceHorizontal_, force_.x, localSpeed_.x, worldSpeed_.x);
}

// ---- Turning

void NorwendBattleFieldCharacterController::RequestHorizonalRotate(float yawSpeed) {
    // During a rush the direction is fixed, since Move pushes along the object's forward
    // direction.
    if (!IsRushing())
        requestingRotation_ = Places::WithinTurn(requestingRotation_ + yawSpeed * Time::Delta());
}
// Does nothing when no yaw can be had for the point, or during a rush.
void NorwendBattleFieldCharacterController::LookAtTarget(Vector3 point) {
    if (const auto yaw = Places::Yaw(Here(), point); yaw && !IsRushing())
        SyncEulerRotateYaw(*yaw);
}
// Turns the object at once, unlike RequestHorizonalRotate, which leaves that to the next
// UpdateTransform.
void NorwendBattleFieldCharacterController::SyncEulerRotateYaw(float angle) {
    requestingRotation_ = Places::WithinTurn(angle);
    GetObject().SetLocalAngles({0, requestingRotation_, 0});
}
void NorwendBattleFieldCharacterController::SyncPositionAndRotation(Vector3 position, float yaw, bool applyImmediatly) {
    remotePosition_ = position;
    SyncEulerRotateYaw(yaw);
    // Otherwise the place is kept as a goal, and UpdateTransformRemote brings the fighter there.
    if (applyImmediatly)
        GetObject().SetPosition(position);
}

void NorwendBattleFieldCharacterController::UpdateTrnasformRotation() {
    constexpr float limit_yaw_rot_dif = 1;
    GetObject().SetLocalAngles({0, requestingRotation_, 0});
    // The comparison is with the yaw last reported, not with the last frame, so slow turns add up:
    // at 0.4 degrees a frame from the reported yaw, the third frame reaches 1.2 and is reported.
    if (std::abs(Maths::DeltaAngle(reportedYaw_, requestingRotation_)) <= limit_yaw_rot_dif)
        return;
    reportedYaw_ = requestingRotation_;
    Report(UpdateType::rotate);
}

// ---- The ground

bool NorwendBattleFieldCharacterController::IsFlowing() const {
    constexpr float flowing_check_time = 0.1f;
    // Short hops over bumps, up to a tenth of a second, don't count as being in the air, and so
    // don't cause a landing.
    return BattleData->IsFloatingCharacter() || flowingTime_ > flowing_check_time;
}
void NorwendBattleFieldCharacterController::SetupJumpPower() {
    // Only stored here; UpdateGravity spends it once, after its own fall has been reckoned.
    jumpPower_ = BattleData->JumpSpeed;
}

// How far the round end of the capsule hangs over what it will touch.
static float HeightOver(Vector3 contact, Vector3 here, float radius) {
    // With a radius of 0.5 and a contact 0.3 aside, the round end there lies 0.5 - 0.4 = 0.1 above
    // its lowest point; if the contact is 0.2 below that point, the gap is 0.3. The lower bound of
    // zero keeps the root valid when the contact lies further aside than the radius.
    const float aside = (contact - here).Flat().SquaredLength();
    return here.y + radius - std::sqrt(std::max(radius * radius - aside, 0.0f)) - contact.y;
}

// Sets groundTouchLevel_: 3 when the capsule stands, 1 when ground is within 0.3 below, 0
// otherwise. At 1 gravity goes on pulling, but steering still works and the air speed isn't used
// yet.
void NorwendBattleFieldCharacterController::FeelGround() {
    constexpr float ground_check_range_short = 0.1f, ground_check_range_long = 0.3f, gravity_check_max_distance = 100;
    const auto& capsule = *BattleData->CharacterCtrl;
    if (capsule.IsGrounded()) {
        groundTouchLevel_ = 3;
        return;
    }
    const Ray down{Here() + capsule.center, {0, -1, 0}};
    const auto straight = Physics::Raycast(down, gravity_check_max_distance, kGround);
    // The thin ray can miss an edge that the wide body will touch, and the ball may touch a slope
    // beside the middle, so the nearer of both answers counts. A miss counts as endlessly far.
    const auto body = Physics::SphereCast(down, capsule.radius, gravity_check_max_distance, kGround);
    const float bodyDistance = body ? HeightOver(body->point, Here(), capsule.radius) : Physics::kEndless;
    const float distance = std::min(straight ? Here().y - straight->point.y : Physics::kEndless, bodyDistance);
    groundTouchLevel_ = distance <= ground_check_range_long ? 1 : 0;
    // Reached only when the capsule doesn't stand although its round end is within 0.1 of
    // something, as when it hangs on an edge.
    if (bodyDistance <= ground_check_range_short)
        SlideDown(body->point, body->normal, straight ? std::optional(straight->point) : std::nullopt);
}

// Nobody keeps on a steep slope, or on an edge over nothing.
void NorwendBattleFieldCharacterController::SlideDown(Vector3 contact, Vector3 normal,
                                                      const std::optional<Vector3>& straightBelow) {
    constexpr float stable_ground_range_check_max = 0.5f, stable_ground_angle_max = 45, hill_push_speed = 15,
                    max_sliding_speed_direction = 10;
    Vector3 push;
    if (straightBelow) {
        // Compares where the body touches with the ground under its middle. A contact 0.4 aside
        // and 0.6 higher is 0.72 away and rises at about 56 degrees, so it pushes. The length is
        // tested first, so that tiny differences don't count as slopes.
        const Vector3 slope = contact - *straightBelow;
        if (slope.Length() > stable_ground_range_check_max &&
            90 - Angle(slope, Vector3::Up()) > stable_ground_angle_max)
            push = normal.Flat();
    } else {
        const Vector3 away = (Here() - contact).Flat();
        const float radius = BattleData->CharacterCtrl->radius;
        // With nothing below the middle, the push leads away from the edge and grows with the
        // square of the overhang: a contact 0.25 aside under a radius of 0.5 gives a quarter of
        // the full push.
        push = away.Normalized() * (radius > 0 ? away.SquaredLength() / (radius * radius) : 0);
    }
    slidingSpeed_ += push * (hill_push_speed * Time::Delta());
    for (float* speed : {&slidingSpeed_.x, &slidingSpeed_.z})
        *speed = Maths::Clamp(*speed, -max_sliding_speed_direction, max_sliding_speed_direction);
}

void NorwendBattleFieldCharacterController::UpdateGravity() {
    constexpr float real_gravity = 9.8f, fall_speed_times = 4, max_fall_speed = 30;
    FeelGround();
    // Kept up to date while ground is near, because UpdateTransform moves with it once nothing is
    // below. A jump is left out, so that it keeps the air speed it has.
    if (groundTouchLevel_ > 0 && !IsOrWillBe(State::JUMP))
        airSpeed_ = worldSpeed_;  // should it run over an edge
    // fallVelocity_ counts downwards, and grows by 39.2 a second up to 30. A waiting jump takes
    // this branch even on the ground, so it isn't treated as a landing.
    if (groundTouchLevel_ < 2 || jumpPower_ != 0) {
        fallVelocity_ = std::min(fallVelocity_ + real_gravity * fall_speed_times * Time::Delta(), max_fall_speed);
        flowingTime_ += Time::Delta();
    } else {
        // Ends a fall but leaves an upward speed, which is negative, as it is.
        fallVelocity_ = std::min(fallVelocity_, 0.0f);
        // Has to come before flowingTime_ is cleared, since IsFlowing reads it.
        if (IsFlowing())
            Land();
        flowingTime_ = 0;
    }
    // Subtracted last, so the limit on falling can't cut into the jump, and cleared, so it works
    // once.
    fallVelocity_ -= std::exchange(jumpPower_, 0.0f);
}

void NorwendBattleFieldCharacterController::Land() {
    const bool isStanding = localSpeed_.SquaredLength() < kStandstill;
    RequestChangeState(isStanding ? State::IDLE : State::MOVE);
    if (isStanding)
        Report(UpdateType::movestop);
    Report(UpdateType::touchground);
}

void NorwendBattleFieldCharacterController::UpdateFloatingHeight() {
    constexpr float check_floating_height_max_distance = 100, kAbove = 0.01f;
    const auto& capsule = *BattleData->CharacterCtrl;
    const auto& floating = *BattleData->FloatingInfo;
    const Vector3 middle = Here() + capsule.center + Vector3(0, kAbove, 0);
    const auto body = Physics::SphereCast({middle, {0, -1, 0}}, capsule.radius, check_floating_height_max_distance,
                                          Layers::MapCollision);
    // Cleared first, so that a hovering fighter with nothing below keeps its height. It is a
    // distance for this frame, not a speed, which is why Move doesn't multiply it by the time.
    floatVelocity_ = 0;
    if (!body)
        return;
    const float missing = floating.MaxFloatingHeight - HeightOver(body->point, Here(), capsule.radius);
    // Slows down near the right height: with 0.5 missing and a MaxHeightDifference of 1, it climbs
    // at half speed. A difference of zero means full speed, and avoids the division.
    const float rate =
        floating.MaxHeightDifference == 0 ? 1 : Maths::Clamp01(std::abs(missing) / floating.MaxHeightDifference);
    const float step = std::max(rate * floating.MaxFloatingSpeed * Time::Delta(), 0.0f);
    // Goes no further than what is missing, so it doesn't swing about the right height.
    floatVelocity_ = std::copysign(std::min(std::abs(missing), step), missing);
}

// ---- A frame

void NorwendBattleFieldCharacterController::Move(Vector3 speed) {
    // Negated because falling counts downwards.
    const float up = BattleData->IsFloatingCharacter() ? floatVelocity_ : -fallVelocity_ * Time::Delta();
    const Vector3 rush = GetObject().Forward() * PotentialRushPower;
    const Vector3 way = (speed + rush) * Time::Delta() + Vector3(0, up, 0);
    auto& capsule = *BattleData->CharacterCtrl;
    constexpr float kBeforeIt = 0.3f;
    if (way.Flat().SquaredLength() > 0 && !BattleData->IsMob())
        GivesWay::Before(GetObject(), Here() + capsule.center, capsule.radius + kBeforeIt);
    if (way.SquaredLength() > 0 || !capsule.IsResting())  // whoever stands costs nothing
        capsule.Move(way);
}

// From a place where it would stand as it does now; one that jumps over another one passes.
Vector3 NorwendBattleFieldCharacterController::WayOutOfWagons(Vector3 place) const {
    constexpr float kOver = 3;
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return {};
    const WagonBody own(place, GetObject().Angles().y);
    Vector3 way;
    for (const auto& one : battle->Everybody()) {
        // Skips itself, mobs and the dead, so nobody is pushed away by those.
        if (!one->BattleData || one->BattleData == BattleData || one->BattleData->IsMob() || one->IsDead())
            continue;
        const auto& other = one->BattleData->GetObject();
        if (std::abs(other.Position().y - place.y) < kOver)
            way += own.WayOutOf({other.Position(), other.Angles().y});
    }
    return way;
}
// Stones and bushes are felt at the height of the wheels, where the land itself is felt all the time; cliffs above
// that.
bool NorwendBattleFieldCharacterController::IsFreeTowards(Vector3 direction) const {
    // The ball is a little thinner than the capsule, so that it doesn't catch on what the wagon
    // merely stands beside. Surfaces steeper than about 45 degrees stop it; gentler ones can be
    // driven over.
    constexpr float kAhead = 1.5f, kOverLand = 0.6f, kThin = 0.95f, kSlope = 0.7f, kTouch = 0.1f;
    const auto& capsule = *BattleData->CharacterCtrl;
    const auto stops = [&](float height) {
        const Ray way{Here() + capsule.center + Vector3(0, height, 0), direction};
        return std::ranges::any_of(
            Physics::SphereCastAll(way, capsule.radius * kThin, kAhead, Layers::MapCollisionForPhoto),
            [&](const RaycastHit& hit) { return hit.distance > 0 && hit.normal.y < kSlope; });
    };
    // The direction has to have a length of 1, since it is also used to find the place 1.5 ahead
    // where wagons are looked for.
    return !stops(0) && !stops(kOverLand) && WayOutOfWagons(Here() + direction * kAhead).Length() < kTouch;
}
// A wagon is wide, and its driver sees little of what is before it: whoever goes on pushing is led round that.
Vector3 NorwendBattleFieldCharacterController::RoundObstacles(Vector3 speed) {
    constexpr float kPatience = 0.3f, kKeeps = 0.8f, kStep = 30, kMost = 120, kSlower = 0.8f;
    if (BattleData->IsMob() || !ExistPotentialMoveDirection() || speed.Flat() == Vector3()) {
        detourFor_ = 0;
        return speed;
    }
    const auto turned = [&](float angle) { return Quaternion::Euler(0, angle, 0) * speed; };
    const auto isFree = [&](float angle) { return IsFreeTowards(turned(angle).Flat().Normalized()); };
    // Tries 30 degrees on the side used last, then 30 on the other, then 60 and so on up to 120.
    // Keeping the side stops him from wavering between left and right.
    if (stuckFor_ > kPatience && detourFor_ <= 0)
        for (float angle = kStep; angle <= kMost && detourFor_ <= 0; angle += kStep)
            for (const float side : {detourSide_, -detourSide_})
                if (detourFor_ <= 0 && isFree(angle * side)) {
                    detourSide_ = side;
                    detourFor_ = kKeeps;
                }
    if (detourFor_ <= 0)
        return speed;
    // Runs down while the straight way is free again, or nothing is free, and is renewed below
    // whenever he still has to turn.
    detourFor_ -= Time::Delta();
    // What looked free may graze it: then he turns further.
    const float least = std::min(kStep * std::floor(stuckFor_ / kPatience), kMost);
    // The longer he is stuck, the wider the search begins: after 0.65 seconds, at 60 degrees. If
    // no angle up to 120 is free, he pushes on straight ahead.
    for (float angle = least; angle <= kMost; angle += kStep) {
        if (!isFree(angle * detourSide_))
            continue;
        if (angle == 0)
            return speed;
        detourFor_ = kKeeps;
        return turned(angle * detourSide_) * kSlower;
    }
    return speed;
}

// Whoever is driven here makes room for the wagons of others, also while it stands.
void NorwendBattleFieldCharacterController::LeaveWagons() {
    constexpr float kFastest = 20;  // metres a second
    // Cleared before any return, because ReportMove reads it in the same frame.
    yieldSpeed_ = {};
    if (BattleData->IsMob() || IsDead() || Time::Delta() <= 0)
        return;
    const Vector3 way = WayOutOfWagons(Here());
    if (way.SquaredLength() < kStandstill)
        return;
    // A short way is done within the frame, a longer one at 20 metres a second. With frames of
    // 0.02 seconds, 0.1 metres takes one frame, while 1 metre gives 0.4 metres now and the rest
    // later.
    yieldSpeed_ = way / std::max(Time::Delta(), way.Length() / kFastest);
    BattleData->CharacterCtrl->Move(yieldSpeed_ * Time::Delta());
}

void NorwendBattleFieldCharacterController::UpdateTransform() {
    const bool isFloating = BattleData->IsFloatingCharacter();
    TakeInput();
    if (isFloating)
        UpdateFloatingHeight();
    else
        UpdateGravity();
    // Comes before worldSpeed_ is made, so that the speed follows the new direction.
    if (requestingRotation_ != GetObject().Angles().y)
        UpdateTrnasformRotation();
    if (groundTouchLevel_ > 1)
        slidingSpeed_ = Braked(slidingSpeed_, kFriction * Time::Delta());
    // On wheels this happens only while steered near the ground; otherwise the old world speed
    // rolls on. Whoever hovers gets it anew each frame, and so stops as soon as the input does.
    if (isFloating || ((groundTouchLevel_ > 0) && ExistPotentialMoveDirection()))
        worldSpeed_ = RoundObstacles(GetObject().Rotation() * localSpeed_);
    // In the air, neither steering nor sliding changes the way; the speed kept from the ground
    // carries on.
    Move(isFloating ? worldSpeed_ : groundTouchLevel_ == 0 ? airSpeed_ : worldSpeed_ + slidingSpeed_);
    // After the main move, so that it measures from the place reached, and before the report,
    // which includes this push.
    LeaveWagons();
    ReportMove();
}

void NorwendBattleFieldCharacterController::ReportMove() {
    constexpr float updateMoveStateInvervalTime = 0.03f;
    const bool isDue = reportTimeLeft_ <= 0;
    // With frames of 0.02 seconds the time left goes 0.01, then -0.01, so every second frame
    // reports.
    reportTimeLeft_ = (isDue ? updateMoveStateInvervalTime : reportTimeLeft_) - Time::Delta();
    if (!isDue)
        return;
    const bool isFloating = BattleData->IsFloatingCharacter(), isInAir = !isFloating && groundTouchLevel_ == 0;
    // Exchanged only when a report is due, so the end of a push isn't lost between reports and
    // still brings a movestop.
    const bool isPushed = yieldSpeed_.SquaredLength() >= kStandstill, wasPushed = std::exchange(isPushed_, isPushed);
    if (isFloating ? worldSpeed_.SquaredLength() >= kStandstill : !isInAir && !IsDead() && (IsMoving() || isPushed))
        Report(UpdateType::move, worldSpeed_ + yieldSpeed_);
    else if (isInAir || (isFloating && floatVelocity_ != 0))
        Report(UpdateType::flowing);
    else if (wasPushed && !IsDead())
        Report(UpdateType::movestop);
}

void NorwendBattleFieldCharacterController::UpdateTransformRemote() {
    constexpr float remote_max_height_diff = 20, remote_max_floating_height_diff = 5, remote_max_pos_diff_sqr = 25,
                    remote_direction_fix_pos_diff_sqr = 0.25f, kCatchUp = 2, kNews = 0.3f;
    const bool isFloating = BattleData->IsFloatingCharacter();
    if (!isFloating)
        UpdateGravity();
    const Vector3 way = remotePosition_ - Here();
    const float distance = way.Flat().SquaredLength();
    // More than 5 metres aside it is set there at once. Height is given more room on wheels, 20
    // against 5, because gravity settles it there.
    if (distance > remote_max_pos_diff_sqr ||
        std::abs(way.y) > (isFloating ? remote_max_floating_height_diff : remote_max_height_diff))
        GetObject().SetPosition(remotePosition_);
    else if (isFloating && isRemoteRemoveStopped_ && distance > remote_direction_fix_pos_diff_sqr)
        worldSpeed_ = way.Flat().Normalized() * (BattleData->Acceleration() * Time::Delta());
    const bool isInAir = !isFloating && groundTouchLevel_ == 0;
    if (!isFloating && !isInAir && isRemoteRemoveStopped_)
        worldSpeed_ = Braked(worldSpeed_, kFriction * Time::Delta());
    // The reverse of UpdateTransform: local speed comes from world speed, so IsMoving also answers
    // for those driven elsewhere.
    if (!isInAir)
        localSpeed_ = GetObject().Rotation().Inverse() * worldSpeed_;  // its feet go that way
    if (isFloating)
        UpdateFloatingHeight();
    // While news come, what is shown keeps to them: else it would soon stand metres beside its place, and in others.
    const bool isTold = !isFloating && !isInAir && toldAgo_ < kNews;
    const bool isLate = distance > remote_direction_fix_pos_diff_sqr && distance <= remote_max_pos_diff_sqr;
    // Between half a metre and 5 metres off, twice the gap is added to the speed: 1 metre behind
    // gives 2 metres a second more.
    Move(isInAir ? airSpeed_ : isTold && isLate ? worldSpeed_ + way.Flat() * kCatchUp : worldSpeed_);
    // The goal moves on with the told speed, but without the catching up, so that it doesn't run
    // ahead of itself.
    if (isTold)
        remotePosition_ += worldSpeed_.Flat() * Time::Delta();
    toldAgo_ += Time::Delta();
}

// ---- Elsewhere

void NorwendBattleFieldCharacterController::ResetPosition() {
    Halt();
    // Its own yaw is handed back, so only the place changes, and the remote goal moves along with
    // it.
    SyncPositionAndRotation(defaultPosition_, GetObject().LocalAngles().y, true);
    Stand();
    Report(UpdateType::move);
}

void NorwendBattleFieldCharacterController::SetupForEndingCutscene(Vector3 position) {
    constexpr float kFarthest = 100;
    // Neither the local nor the remote drive is chosen from here on.
    drive_ = Drive::None;
    if (!BattleData->IsMob())
        Stand();
    const auto ground = Physics::SphereCast({position, {0, -1, 0}}, BattleData->BodyRadius, kFarthest, kGround);
    // If no ground lies within 100 below, the given place is used as it is.
    GetObject().SetPosition(ground ? ground->point : position);
    if (groundPos_)
        groundPos_ = GetObject().Position();
}
