/*
 * Moves an object along points that come in as notices, and keeps its state, rotation and height
 * in step. StartMove turns the length of the way and the time left into a speed. OnFrame then
 * drives the basic or the fine movement, which share ReachPoint, Advance and MoveNext, until
 * Arrive raises onMoveArrived. What comes before the object's data and StateCtrl are there is
 * retained, and Renotify starts it later. The path and the index of the point being walked to are
 * the progress that all of these share.
 */
#include "RemoteObjectController.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_battle_move_state.h"
#include "protocol/vector3_direction_struct.h"
#include "world/objects/Places.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

COMPONENT(RemoteObjectController);
COMPONENT(RemoteObjectNorwendController);

using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::ObjectState::OBJECT_STATE;
using MoveState = Norwend::Network::mission_protocol::enum_battle_move_state;

static constexpr float kFramesPerSecond = 60;
// Counted at 60 a second whatever the real rate: a twentieth, a third and half of a second.
static constexpr float kStartDelay = 3, kStart = 20, kStop = 30;  // frames until it moves, runs, and stands again
static constexpr float kOnPoint = 0.05f, kOnPointHeight = 5;      // that near is there
static constexpr float kFloating = 0.3f;                          // above the ground, or below

static Vector3 Difference(Vector3 a, Vector3 b) {
    return {std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.z - b.z)};
}
static bool IsSmall(Vector3 difference) {
    return std::max({difference.x, difference.y, difference.z}) < kOnPoint;
}
static Vector3 Here(const Component& component) {
    return component.GetObject().Position();
}

// ---- Moves that come in

bool RemoteObjectController::IsReady() const {
    // StartMove, MoveNext, Target and others read objectData_ without asking, so whoever calls
    // them must have asked here.
    return objectData_ && objectData_->StateCtrl;
}

void RemoteObjectController::OnFirstFrame() {
    objectData_ = GetObject().Find<NorwendObjectData>();
    moveTargetPosition_ = prevPosition_ = Here(*this);
    Renotify();
}

void RemoteObjectController::OnRecvMoveNotify(std::uint64_t time, const MoveStates& states, const Path& positions,
                                              bool forceStateChange, bool isClientMasterMove) {
    if (!IsReady())
        return StackMoveData(time, states, positions, forceStateChange);
    if (objectData_->IsDead())
        return;
    // While it is set, targets keep the height they came with, a capsule's steps are cut short at
    // walls, and UpdatePositionC2A reports the position.
    isClientMasterMove_ = isClientMasterMove;
    // What comes too late takes as long as it is late.
    const auto left = std::abs(GameTime(time) - objectData_->NowTime());
    StartMove(static_cast<float>(left) / 1000, {}, states, positions, forceStateChange);
}

void RemoteObjectController::StackMoveData(std::uint64_t time, const MoveStates& states, const Path& positions,
                                           bool forceStateChange) {
    // Only the latest is kept: a newer one replaces it.
    retained_ = {time, states, positions, forceStateChange};
}

void RemoteObjectController::Renotify() {
    if (!retained_ || !IsReady())
        return;
    // Copied, since the reset below destroys the original.
    const Move move = *retained_;
    retained_.reset();
    const auto left = GameTime(move.time) - objectData_->NowTime();  // what should have ended is made up for at once
    // The sign stays here, unlike in OnRecvMoveNotify: a negative time falls below the limit in
    // StartMove and gives the highest speed.
    StartMove(static_cast<float>(left) / 1000, {}, move.states, move.positions, move.forceStateChange);
}

void RemoteObjectController::OnRecvMoveCancelNotify(const vector3_direction_struct& point) {
    if (!IsReady() || objectData_->IsDead())
        return;
    isClientMasterMove_ = false;
    // The first point of a path is its start, so the place where it is now has to stand before the
    // one where it stops.
    const Path way{NetworkManager::c3sVector(Here(*this)), {point.x, point.y, point.z}};
    const float speed = objectData_->ActualMoveSpeed();
    const float distance = Distance(Here(*this), NetworkManager::s3cVector(point));
    // 6 metres at speed 3 take 2 seconds. Without a speed the time is 0, which StartMove takes as
    // at once. The direction is turned to when the point is reached.
    StartMove(speed > 0 ? distance / speed : 0, static_cast<float>(point.direction), {}, way, false);
}

void RemoteObjectController::OnRecvTeleport(Vector3 position) {
    if (!IsReady() || !Places::IsNumber(position))
        return;
    moveTargetPosition_ = position;
    GetObject().SetPosition(position);
    // Raises onMoveArrived only if a move was still under way.
    Arrive(position);
}

void RemoteObjectController::ResetMoveAndRotate() {
    // Dropped first, or UpdateCheckArrived would go on waiting for a turn that belonged to the old
    // move.
    angleAfterMovement_.reset();
    Stop();
    if (IsReady())
        objectData_->StateCtrl->RequestStateEnd(OBJECT_STATE::MOVE_REMOTE);
    Arrive(Here(*this));
}

void RemoteObjectController::OnSetUpStartPosition() {
    ResetMoveAndRotate();
    // Entering the active state once more is how this motion is left, here as in MoveCapsule.
    if (IsReady() && IsWalkingByCapsule() && !objectData_->IsGravityNeglect && objectData_->MotionCtrl &&
        objectData_->MotionCtrl->NowMotion() == MOTION_ID::F_STEP_DOWN_LP)
        objectData_->StateCtrl->ForceChangeStateAndUpdate(objectData_->StateCtrl->GetActiveState());
}

// ---- The start

void RemoteObjectController::StartMove(float seconds, std::optional<float> angleAfter, const MoveStates& states,
                                       const Path& positions, bool forceStateChange) {
    constexpr float kSlowest = 0.1f, MoveSpeedLimit = 100, kFastestForRays = 7;
    // The way from here to the first point counts too, so an object that lags behind goes faster
    // and still comes in time. Where the ground gives the height only the flat part counts: 3
    // along and 4 up make 3, not 5.
    Vector3 before = Here(*this);
    float length = 0;
    for (const auto& point : positions) {
        const Vector3 place = NetworkManager::s3cVector(point), way = place - before;
        length += (IsKeptByGround() ? way.Flat() : way).Length();
        before = place;
    }
    // Comes before any member is changed, so the move under way goes on undisturbed.
    if (!std::isfinite(length)) {
        Log::Warning("a way that leads nowhere, for object " + std::to_string(objectData_->ObjectID));
        return;
    }
    // Used up by the next call of Request.
    IsForceMoveRequest = forceStateChange;
    lastMoveData_ = positions;
    lastStateData_ = states;
    // A tenth of a second, or half of that when the battle runs at double speed. It also keeps a
    // zero or negative time out of the division below.
    const float atOnce = 0.1f / std::max(GameTime::battleTimeScale.scale, 1.0f);
    // 12 metres in 4 seconds give 3. 0.2 metres in 4 seconds would give 0.05 and are raised to
    // 0.1.
    moveSpeed_ = seconds > atOnce ? Maths::Clamp(length / seconds, kSlowest, MoveSpeedLimit) : MoveSpeedLimit;
    objectData_->StateCtrl->MoveSpeed = moveSpeed_;
    // About one look at the ground for 0.75 metres: every 0.25 seconds at speed 3. Above 7 the
    // wait gets no shorter.
    rayCastWaitTime_ = 0.75f / std::min(moveSpeed_, kFastestForRays);
    // The first frame takes this below 0 and so looks for the ground at once.
    rayCastTime_ = 0;
    // Point 0 is where the way starts; MoveNext goes on to point 1.
    activeTargetMoveIndex_ = 0;
    const Vector3 target = HasNextPoint() ? NetworkManager::s3cVector(positions[1]) : moveTargetPosition_;
    if (HasNextPoint())
        MoveNext();
    else
        SetMoveTargetPosition(moveTargetPosition_, MoveState::normal);
    angleAfterMovement_ = angleAfter;
    // Lets OnFrame move it again, and allows one new check for floating after the next arrival.
    isArrived_ = hasCheckedGround_ = false;
    if (objectData_->UseFineAction)
        PrepareFineMove(Places::Direction(Here(*this), target));
}

// The first step leads to where it turns. Whoever runs already goes on.
void RemoteObjectController::PrepareFineMove(Vector3 way) {
    using Turn = MotionController::eRequireMotion;
    constexpr float kTurnSeconds = 0.5f, kSlowestTurn = 180, kUsualTurn = 360;
    // A way without a direction counts as no turn at all.
    const float turn = Maths::DeltaAngle(GetObject().Angles().y, Places::Yaw(way).value_or(GetObject().Angles().y));
    auto& states = *objectData_->StateCtrl;
    moveSpeedScale_ = 1;
    isDecelerate_ = false;
    // What braking from full speed covers. The speed falls evenly over 30 frames, and the one
    // frame more is there because each step is made before the speed is lowered: speed 6 gives 6 *
    // 31 / 2 / 60 = 1.55 metres.
    moveStopLength_ = moveSpeed_ * (kStop + 1) / 2 / kFramesPerSecond;
    // Up to half the new speed counts as standing and gets a starting motion.
    const bool isStanding = objectData_->MotionCtrl && moveSpeedCurrent_ <= moveSpeed_ / 2;
    // A turn of -70 gives Run_Left, one of 130 gives Run_Right_Back, and no turn Run_Right_Front.
    Turn wanted = Turn::None;
    if (isStanding) {
        const float angle = std::abs(turn);
        const bool isRight = turn >= 0;
        wanted = angle < 50    ? isRight ? Turn::Run_Right_Front : Turn::Run_Left_Front
                 : angle < 120 ? isRight ? Turn::Run_Right : Turn::Run_Left
                 : isRight     ? Turn::Run_Right_Back
                               : Turn::Run_Left_Back;
    }
    // From standing the turn takes half a second at most: 150 degrees give 300 a second, while 40
    // would give 80 and are raised to 180.
    states.FreeRotateSpeed = isStanding ? std::max(std::abs(turn) / kTurnSeconds, kSlowestTurn) : kUsualTurn;
    // The count starts again only when another motion is wanted, so a runner isn't held up by the
    // start delay at each new path.
    if (!objectData_->MotionCtrl || std::exchange(objectData_->MotionCtrl->RequireMotion, wanted) != wanted)
        movingFrames_ = 0;
}

void RemoteObjectController::SetMoveTargetPosition(Vector3 position, std::uint32_t state) {
    auto& states = *objectData_->StateCtrl;
    // The object isn't there yet, so GroundInfo is left alone.
    moveTargetPosition_ =
        objectData_->IsGravityNeglect || isClientMasterMove_ ? position : GetGroundPoint(position, false);
    states.MoveVector = Places::Direction(Here(*this), moveTargetPosition_);
    // Straight up or down there is no yaw, and the angle wanted before stays.
    if (const auto yaw = Places::Yaw(states.MoveVector))
        states.SetFreeRotateAngle(*yaw);
    if (!objectData_->IsSelf())
        return;
    constexpr float kNotWorthATurn = 35;
    if (auto* camera = CameraUtil::Control<FieldCameraControl>();
        camera && Config::GetGameConfig().IsFieldCameraTraceUnit.value())
        camera->MoveCameraWithTargetPosition(position, kNotWorthATurn, false, false);
    // A requested crossing counts like an active one, so it isn't asked for twice. Values of
    // `state` other than jump and normal leave the crossing as it is.
    const bool isInRiver =
        states.GetActiveState() == OBJECT_STATE::CROSS_RIVER || states.GetRequestedState() == OBJECT_STATE::CROSS_RIVER;
    if (state == MoveState::jump && !isInRiver)
        states.RequestState(OBJECT_STATE::CROSS_RIVER);
    else if (state == MoveState::normal && isInRiver)
        states.RequestStateEnd(OBJECT_STATE::CROSS_RIVER);
}

// ---- The end

void RemoteObjectController::Stop() {
    isDecelerate_ = false;
    moveSpeedScale_ = 1;
    movingFrames_ = 0;
    if (!IsReady())
        return;
    // RequestNormalAction takes a MoveVector that isn't zero for a move, so this has to come
    // before it, as in MoveNext.
    objectData_->StateCtrl->MoveVector = {};
    objectData_->StateCtrl->MoveSpeed = 0;
}

// Whoever hears of it may send the object on at once: nothing comes after this.
void RemoteObjectController::Arrive(Vector3 position) {
    moveTargetPosition_ = position;
    // The event comes once for each move; a second call only sets the target.
    if (std::exchange(isArrived_, true))
        return;
    if (auto* camera = CameraUtil::Control<FieldCameraControl>(); camera && objectData_ && objectData_->IsSelf())
        camera->CancelResetCameraTransform();
    onMoveArrived.Raise();
}

bool RemoteObjectController::MoveNext() {
    if (HasNextPoint()) {
        // A state belongs to the stretch that begins at its point: with three points, state 0
        // leads to point 1 and state 1 to point 2. Missing states count as 0.
        const std::size_t way = activeTargetMoveIndex_++;
        const Vector3 point = NetworkManager::s3cVector(lastMoveData_[activeTargetMoveIndex_]);
        SetMoveTargetPosition(point, way < lastStateData_.size() ? lastStateData_[way] : std::uint32_t{});
        return true;
    }
    auto& states = *objectData_->StateCtrl;
    // While an angle is set, UpdateCheckArrived waits for the turn to end and only then asks for
    // the state that follows it.
    if (angleAfterMovement_)
        states.SetFreeRotateAngle(*angleAfterMovement_);
    else if (states.IsRotating())
        angleAfterMovement_ = states.GetObjectAngle();  // it goes on turning there
    // This time GroundInfo is set too, as the object stands there now.
    const Vector3 end = objectData_->IsGravityNeglect ? moveTargetPosition_ : GetGroundPoint(moveTargetPosition_, true);
    Stop();
    // A capsule stays where its collisions have let it come.
    if (!IsWalkingByCapsule())
        GetObject().SetPosition(end);
    RequestNormalAction(false);
    Arrive(end);
    return false;
}

bool RemoteObjectController::UpdateCheckArrived() {
    // True tells OnFrame to move the object; false that it has arrived.
    if (!isArrived_)
        return true;
    const Vector3 here = Here(*this);
    // Looked at once after each arrival. Whoever floats more than 0.3 above the ground is sent 2
    // metres ahead, and the fall in MoveCapsule takes him down on the way.
    if (!std::exchange(hasCheckedGround_, true) && objectData_->IsEnable && IsWalkingByCapsule() &&
        !objectData_->IsGravityNeglect && !objectData_->IsEventSceneHide() &&
        here.y - GetGroundPoint(here, false).y > kFloating) {
        constexpr float ARRIVE_GROUND_SPEED = 2;  // metres that bring it down
        const Vector3 below = here + GetObject().Forward() * ARRIVE_GROUND_SPEED;
        // Set before StartMove, which would otherwise put the target on the ground.
        isClientMasterMove_ = true;
        // At speed 4 this takes half a second; the lower limit keeps a speed of 0 out of the
        // division.
        StartMove(ARRIVE_GROUND_SPEED / std::max(objectData_->ActualMoveSpeed(), 0.1f), {}, {},
                  {NetworkManager::c3sVector(here), NetworkManager::c3sVector(below)}, true);
        return true;
    }
    if (angleAfterMovement_ && !objectData_->StateCtrl->IsRotating()) {
        angleAfterMovement_.reset();
        RequestNormalAction(false);
    }
    return false;
}

// ---- States

void RemoteObjectController::RequestMoveAction() {
    if (!IsReady())
        return;
    auto& states = *objectData_->StateCtrl;
    const OBJECT_STATE now = states.GetActiveState();
    // A crossing ends through SetMoveTargetPosition, not by a request to move.
    if (now == OBJECT_STATE::CROSS_RIVER || states.GetRequestedState() == OBJECT_STATE::CROSS_RIVER)
        return;
    Request(OBJECT_STATE::MOVE_REMOTE);
}

void RemoteObjectController::RequestNormalAction(bool isForceIdle) {
    if (!IsReady())
        return;
    auto& states = *objectData_->StateCtrl;
    const OBJECT_STATE now = states.GetActiveState();
    // MoveVector has the length 1 or is zero, so the small limit only tells these two apart.
    if (!isForceIdle && states.MoveVector.SquaredLength() >= Places::kSamePlace)
        return RequestMoveAction();
    // Idle has to wait: UpdateCheckArrived asks again when the turn is over.
    if (states.IsRotating()) {
        if (now != OBJECT_STATE::ROTATION_REMOTE)
            states.RequestState(OBJECT_STATE::ROTATION_REMOTE);
        return;
    }
    if (now == OBJECT_STATE::ADVENT || now == OBJECT_STATE::POP_ADVENT)
        return;
    Request(OBJECT_STATE::IDLE);
}

void RemoteObjectController::Request(OBJECT_STATE state) {
    auto& states = *objectData_->StateCtrl;
    // Only the first request after StartMove may be forced; the exchange clears the flag even when
    // the state is active already.
    if (!std::exchange(IsForceMoveRequest, false))
        states.RequestState(state);
    else if (states.GetActiveState() != state)
        states.ForceChangeState(state);
}

// ---- A frame

void RemoteObjectController::OnFrame() {
    if (!IsReady())
        return;
    auto& states = *objectData_->StateCtrl;
    if (states.GetActiveState() == OBJECT_STATE::NONE && states.GetRequestedState() == OBJECT_STATE::NONE)
        states.RequestState(OBJECT_STATE::IDLE);
    if (!isArrived_ && objectData_->IsDead())  // he lies where he has fallen
        ResetMoveAndRotate();
    if (UpdateCheckArrived()) {
        if (objectData_->UseFineAction)
            UpdateFineActionMove();
        else
            UpdateBasicActionMove();
    }
    // After the move, so that the place reported is the one of this frame.
    UpdatePositionC2A();
}

bool RemoteObjectController::IsWalkingByCapsule() const {
    return IsUseCollision && objectData_->IsMoveByCollider();
}

// Its height comes from there alone: only then does a hill take no longer than a plain.
bool RemoteObjectController::IsKeptByGround() const {
    return IsWalkingByCapsule() || (objectData_->IsMoveCharacter() && !objectData_->IsGravityNeglect);
}

Vector3 RemoteObjectController::Target() const {
    // Its own height takes the place of the target's, so distances and steps are flat: from height
    // 5 a target at height 9 is walked to at 5.
    const Vector3& target = moveTargetPosition_;
    return IsKeptByGround() ? Vector3(target.x, Here(*this).y, target.z) : target;
}

// Something is in its way: the next point may be free.
bool RemoteObjectController::CheckSameCoordinateTimeInMovement(Vector3 left) {
    constexpr float cCoordinateTimeInMovementLimit = 2;
    secondsWithoutProgress_ = IsSmall(Difference(left, leftBefore_)) ? secondsWithoutProgress_ + Time::Delta() : 0;
    if (secondsWithoutProgress_ < cCoordinateTimeInMovementLimit)
        return false;
    // The next point gets two seconds of its own.
    secondsWithoutProgress_ = 0;
    return true;
}

bool RemoteObjectController::ReachPoint(bool isFine) {
    // True as long as there is somewhere to go, false once MoveNext has ended the move. Measured
    // to the real target and not to Target(), which would hide a difference in height.
    const Vector3 left = Difference(Here(*this), moveTargetPosition_);
    const bool isStuck = IsWalkingByCapsule() && CheckSameCoordinateTimeInMovement(left);
    leftBefore_ = left;
    const bool isThere = left.x <= kOnPoint && left.z <= kOnPoint;
    // In basic movement a point 6 metres above or below isn't reached yet; in fine movement it is,
    // unless a capsule walks there.
    if (!isStuck && (!isThere || (!isFine && left.y > kOnPointHeight)))
        return true;
    if (isStuck || !isFine || !IsWalkingByCapsule() || left.y <= kOnPointHeight)
        return MoveNext();
    moveTargetPosition_ += GetObject().Forward().Flat() * 2;  // it has to come down first
    return true;
}

// Points that lie close together don't take a frame each.
Vector3 RemoteObjectController::Advance(float distance) {
    // With a step of 1 and the next point 0.3 away, the remaining 0.7 are walked from that point
    // on. The last point is never passed: HasNextPoint ends the loop, so MoveNext can't end the
    // move here, and MoveTowards stops at the target.
    Vector3 place = Here(*this);
    for (float left; HasNextPoint() && (left = Distance(place, Target())) < distance; distance -= left) {
        place = Target();
        MoveNext();
    }
    return MoveTowards(place, Target(), distance);
}

void RemoteObjectController::UpdateBasicActionMove() {
    using Condition = Norwend::Network::mission_protocol::enum_battle_condition_type;
    const auto& conditions = objectData_->ConditionCtrl;
    // Under either condition it stays where it is and keeps its path for afterwards.
    if (conditions && (conditions->IsCondition(Condition::be_predation) || conditions->IsCondition(Condition::missing)))
        return;
    // The move has ended, and a listener may already have started another, so nothing of this step
    // may follow.
    if (!ReachPoint(false))
        return;
    ReflectionFlamePosition(Advance(moveSpeed_ * Time::Delta()));
    RequestMoveAction();
}

// True once it stands.
bool RemoteObjectController::Brake() {
    // A thirtieth of the full speed for each 60th of a second: at speed 6 it loses 0.2 each time
    // and stands after half a second.
    moveSpeedCurrent_ -= moveSpeed_ / kStop * Time::Delta() * kFramesPerSecond;
    if (moveSpeedCurrent_ > 0)
        return false;
    moveSpeedCurrent_ = 0;
    moveSpeedScale_ = 1;
    isDecelerate_ = false;
    return true;
}

void RemoteObjectController::UpdateFineActionMove() {
    const float left = Distance(Here(*this), Target());
    // Brakes only towards the last point and from at least 0.8 of the full speed. Whoever is
    // slower runs on until ReachPoint finds him there.
    if (!isDecelerate_ && !HasNextPoint() && moveSpeedCurrent_ >= 0.8f * moveSpeed_ && left <= moveStopLength_) {
        // From speed 6 braking covers 1.55 metres; with 1.24 left, each step is shortened to 0.8
        // of its length.
        moveSpeedScale_ = left / (moveSpeedCurrent_ * (kStop + 1) / 2 / kFramesPerSecond);  // it ends on the point
        // MoveVector still points ahead, and without `true` this would ask for a move.
        RequestNormalAction(true);
        isDecelerate_ = true;
    } else if (!isDecelerate_ && !ReachPoint(true)) {
        return;
    }
    movingFrames_ += Time::Delta() * kFramesPerSecond;
    const bool isMoving = movingFrames_ >= kStartDelay;
    // For the first three frames it stays in place and only turns.
    const Vector3 next = isMoving ? Advance(moveSpeedCurrent_ * moveSpeedScale_ * Time::Delta()) : Here(*this);
    // Brake comes after the step, which is what the frame more in the braking length stands for.
    if (isDecelerate_ && Brake()) {
        MoveNext();
        return;
    }
    // Gains a twentieth of the full speed for each 60th of a second: at speed 6 that is 0.3.
    if (!isDecelerate_ && isMoving)
        moveSpeedCurrent_ =
            std::min(moveSpeedCurrent_ + moveSpeed_ / kStart * Time::Delta() * kFramesPerSecond, moveSpeed_);
    ReflectionFlamePosition(next);
    if (!isDecelerate_)
        RequestMoveAction();
}

// ---- Places

Vector3 RemoteObjectController::GetGroundPoint(Vector3 position, bool setGroundInfo) const {
    // The ray starts 5 metres higher, so ground above the point is found too. Without ground the
    // position comes back as it was.
    const auto ground = Places::Below(position);
    if (!ground)
        return position;
    if (setGroundInfo)
        objectData_->GroundInfo.Set(*ground);
    return {position.x, ground->point.y, position.z};
}

// Everybody but the player's own character is put where he should be; the ground is looked for now and then.
void RemoteObjectController::ReflectionFlamePosition(Vector3 next) {
    if (IsWalkingByCapsule())
        return MoveCapsule(next);
    if (objectData_->IsMoveCharacter() && !objectData_->IsGravityNeglect) {
        // Between two looks the last height is kept, which spares a ray in each frame.
        rayCastTime_ -= Time::Delta();
        if (rayCastTime_ < 0) {
            next = GetGroundPoint(next, true);
            rayCastTime_ = GetRayCastWaitTime();
        } else {
            next.y = Here(*this).y;
        }
    }
    GetObject().SetPosition(next);
}

void RemoteObjectController::MoveCapsule(Vector3 next) {
    constexpr float stepDownCheckDistance = 0.5f, stepDownHeight = 0.65f, PREV_FRAME_DROP_GAP = 0.01f;
    const Vector3 before = Here(*this);
    // Cuts the step at the first thing that stands in the way.
    if (isClientMasterMove_)
        if (const auto wall = Physics::Raycast({before, Places::Direction(before, next)}, Distance(before, next),
                                               LayerUtility::Ray.Mask()))
            next = wall->point;
    // The height of `next` is left out: the fall and the capsule's collisions decide how high it
    // stands.
    const Vector3 way{next.x - before.x, -objectData_->FallVelocity, next.z - before.z};
    auto& capsule = *objectData_->CharacterCtrl;
    capsule.Move(way);

    const Vector3 ahead = next + way.Normalized() * stepDownCheckDistance;
    const float drop = next.y - GetGroundPoint(ahead, false).y;
    const auto& motion = objectData_->MotionCtrl;
    // Needs both a drop of 0.65 just ahead and a real fall since the last frame, so walking up to
    // an edge on level ground starts nothing. Height 10 with ground at 9.2 ahead is a drop of 0.8.
    if (drop >= stepDownHeight && prevPosition_.y - Here(*this).y > PREV_FRAME_DROP_GAP) {
        if (objectData_->ActionCtrl)
            objectData_->ActionCtrl->StartAction(ACTION_ID::F_STEP_DOWN_LP);
    } else if (motion && motion->NowMotion() == MOTION_ID::F_STEP_DOWN_LP) {
        objectData_->StateCtrl->ForceChangeStateAndUpdate(objectData_->StateCtrl->GetActiveState());
    }
    if (drop < -kFloating) {  // it may have sunk in
        // The ray starts half the capsule's height above its middle, at its top, so ground that
        // has risen over the feet is still below it.
        const Vector3 here = Here(*this), middle = here + capsule.center;
        if (const auto ground = Places::Below(middle, capsule.height / 2))
            GetObject().SetPosition({here.x, ground->point.y, here.z});
    }
    prevPosition_ = Here(*this);
}

// Who is far away or out of sight floats a little longer.
float RemoteObjectController::GetRayCastWaitTime() const {
    constexpr float kShortest = 0.01f, kLongest = 2.5f, kBesideTheView = 20;
    // From 0.25 seconds at a distance of 60 metres: 2 behind the camera, 0.25 in view, and 0.1 for
    // a player in view. At 100 metres behind the camera it would be 4 and is cut to 2.5.
    float wait = rayCastWaitTime_;
    if (const auto* camera = Camera::Main()) {
        const auto& eye = camera->GetObject();
        const Vector3 way = Here(*this) - eye.Position();
        const float distance = way.Length();
        const float far = distance > 150 ? 16 : distance > 80 ? 8 : distance > 50 ? 4 : distance > 30 ? 2 : 1;
        if (Dot(way, eye.Forward()) < 0) {
            wait *= far * 2;
        } else {
            // Straight above or below the camera there is no yaw; that counts as seen.
            const float aside = std::abs(Maths::DeltaAngle(eye.Angles().y, Places::Yaw(way).value_or(eye.Angles().y)));
            const bool isSeen = aside < camera->fieldOfView + kBesideTheView;
            wait *= far / 2 * (!isSeen ? 2 : objectData_->IsPlayer() ? 0.2f : 0.5f);
        }
    }
    return Maths::Clamp(wait, kShortest, kLongest);
}

void RemoteObjectController::UpdatePositionC2A() {
    const auto field = FieldManager::GetInstance();
    // Only moves that this client leads are reported, and only online and in a field.
    if (!isClientMasterMove_ || GameMainObject::IsOfflineMode() || !field)
        return;
    const Vector3 here = Here(*this);
    // The setting is compared with a squared distance: 4 means 2 metres.
    if ((here - reportedPosition_).SquaredLength() < field->ManagerInfo.C2AMoveUpdateLength)
        return;
    // Runs only in frames that are far enough from the last report, so distance and time both have
    // to be met.
    updateClientMoveTimer_ -= Time::Delta();
    if (updateClientMoveTimer_ > 0)
        return;
    updateClientMoveTimer_ = field->ManagerInfo.C2AMoveUpdateInterval;
    // The next distance is measured from here.
    reportedPosition_ = here;
    const auto place = NetworkManager::c3sVectorDirection(here, static_cast<int>(GetObject().Angles().y));
    NetworkManager::SenderCL([&](auto& sender) { sender.C2A_block_update_position(place); });
}
