/*
 * Moves a servant about its master with a small state machine driven once a frame. Decide picks
 * the state from the distance to the master, Goal turns state and timer into a wished place,
 * StepTo fits that place to walls and ground, and GravityDown sets the position and the matching
 * object state. The order matters: Goal also runs the timer down and may change the state that
 * StepTo and the end of OnFrame read. The tuning values come from the FieldManager, so OnFrame
 * does nothing until that, the BlockManager and the master are there.
 */
#include "ServantMoveController.h"

#include <algorithm>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettings.h"
#include "protocol/enum_event_type.h"
#include "world/objects/Places.h"
#include "world/objects/ServantFieldData.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::ServantMoveController);

namespace Norwend::Zoz {

using ObjectState::OBJECT_STATE;

static const AttachFieldManagerInfo& Tuning() {
    return FieldManager::GetInstance()->ManagerInfo;
}
// Saves the square root. The limits compared with it therefore act as squares: a limit of 9 is
// reached at 3 units.
static float SquaredDistance(Vector3 a, Vector3 b) {
    return (a - b).SquaredLength();
}

const FieldObjectData& ServantMoveController::Master() const {
    return *servant_->TrackingTarget;
}

// Under a roof the ground is below it. What lies higher than a storey is no step.
static std::optional<RaycastHit> GroundAt(Vector3 point) {
    constexpr float kStorey = 2.5f, HEAVEN_HEIGHT = 9999;
    // The far search counts only when the near one finds nothing.
    const auto near = Places::Below(point, kStorey);
    return near ? near : Places::Below(point, HEAVEN_HEIGHT);
}

// ---- What it is up to

void ServantMoveController::SetState(State state, float seconds) {
    state_ = state;
    timer_ = seconds;
}
void ServantMoveController::SetTraceStart() {
    SetState(State::TraceStart, Tuning().ServantTraceTime);
}
// MaterialIdle differs from Idle in one way that matters: Decide looks for material only from
// Idle, so a servant that has had its look doesn't set out again until it has followed its master
// once more.
void ServantMoveController::SetIdle(bool haveMaterial) {
    Servant().StateCtrl->RequestState(OBJECT_STATE::IDLE);
    FaceMaster();
    SetState(haveMaterial ? State::MaterialIdle : State::Idle, Tuning().ServantIdleMotionTime);
}

void ServantMoveController::FaceMaster() {
    // Without a yaw between the two places the old angle stays.
    if (const auto yaw = Places::Yaw(GetObject().Position(), Master().GetObject().Position()))
        Servant().StateCtrl->SetFreeRotateAngle(*yaw);
}

// The angle is added to the master's own yaw, so the place turns with him. The distance runs from
// centre to centre: radii of 0.5 and 0.3 and a ServantLoveLength of 1 put the servant 1.8 away, at
// the master's height.
Vector3 ServantMoveController::GetMasterLovPosition() const {
    const auto& master = Master();
    const float yaw = master.GetObject().Angles().y + Tuning().ServantFavoritetPosAngle;
    const float distance = master.BodyRadius + servant_->BodyRadius + Tuning().ServantLoveLength;
    return master.GetObject().Position() + Quaternion::Euler(0, yaw, 0) * Vector3(0, 0, distance);
}

// The tests run from the most urgent to the least. A warp under way is left alone, and so is a
// trace unless the master is far enough for a warp. If a warp is due but finds no place, the
// servant goes on to the other tests and may still follow on foot.
void ServantMoveController::Decide() {
    const auto& tuning = Tuning();
    const float distance = SquaredDistance(Master().GetObject().Position(), GetObject().Position());
    if (state_ == State::Warp || (distance > tuning.ServantWarpLimitLength && WarpToMaster()))
        return;
    if (!IsIdle() && state_ != State::MaterialMove)
        return;
    if (distance > tuning.ServantTraceStartLength)
        return SetTraceStart();
    if (!IsIdle())
        return;
    // Being too close also starts a trace, which leads to the favourite place, but with its own
    // time on the timer.
    if (distance <= tuning.ServantLeaveLength)  // it stands on his feet
        return SetState(State::TraceStart, tuning.ServantSamePositionMoveTime);
    if (state_ != State::Idle)
        return;
    // When nothing is near, MaterialIdle ends the search, so the list isn't gone through again
    // each frame.
    material_ = NearestMaterial();
    SetState(material_ ? State::MaterialMove : State::MaterialIdle,
             material_ ? tuning.ServantTraceTime : tuning.ServantIdleMotionTime);
}

bool ServantMoveController::WarpToMaster() {
    const Vector3 place = GetMasterLovPosition();
    // The way from the master to the place must be free as well, or the servant could come out
    // behind a wall.
    const auto ground = Obstacle(Master().GetObject().Position(), place) ? std::nullopt : GroundAt(place);
    if (!ground)
        return false;
    // It is set down one collider height above the ground and drops the rest through GravityDown.
    // FaceMaster comes after the move because it reckons from the new position.
    GetObject().SetPosition(ground->point + Vector3(0, servant_->ColliderHeight, 0));
    FaceMaster();
    SetState(State::Warp, Tuning().ServantWarpRestartTime);
    return true;
}

// Measures from the master and not from the servant, so it doesn't stray from him. The limit
// shrinks with each find; at equal distance the later location wins.
SceneObject* ServantMoveController::NearestMaterial() const {
    SceneObject* nearest = nullptr;
    float limit = Tuning().ServantMaterialMoveLength;
    for (const auto& location : BlockManager::GetInstance()->ActiveEventLocationList) {
        if (!location || !location->IsOpen(Network::mission_protocol::enum_event_type::material))
            continue;
        auto& object = *location->rectInfo.gameObj;
        const float distance = SquaredDistance(object.Position(), Master().GetObject().Position());
        if (distance <= limit) {
            limit = distance;
            nearest = &object;
        }
    }
    return nearest;
}

void ServantMoveController::PlayIdleEmotion() {
    // Five equal shares: 0 to 19 is plain idling, 20 to 39 the first emotion, and 80 to 99 the
    // fourth. A draw of 47 gives 2 and so emotions_[1].
    const int choice = Random::Range(0, 100) / 20;
    if (choice == 0)
        Servant().StateCtrl->RequestState(OBJECT_STATE::IDLE);
    else
        Servant().OnRecvEmotion(emotions_[static_cast<std::size_t>(choice - 1)], 0);
}

// Where it wants to be at the end of this frame.
Vector3 ServantMoveController::Goal() {
    const Vector3 here = GetObject().Position();
    timer_ -= Time::Delta();
    // The share of the way still left, not of the whole way, since it is applied to the present
    // position. With a ServantTraceTime of 1, a timer at 0.75 moves the servant a quarter of what
    // remains; at 0 it arrives. So it sets off gently and catches up even while the goal moves.
    const float time = Tuning().ServantTraceTime, way = Maths::Clamp01((time - timer_) / time);
    switch (state_) {
        case State::MaterialMove:
            return material_ ? here + (material_->Position() - here) * way : here;
        case State::TraceStart:
            if (timer_ <= 0)
                state_ = State::TraceMove;
            return here + (GetMasterLovPosition() - here) * way;
        case State::TraceMove:
            return GetMasterLovPosition();
        case State::Warp:
            if (timer_ <= 0)
                SetTraceStart();
            return here;
        default:
            if (timer_ <= 0) {
                timer_ = Tuning().ServantIdleMotionTime;
                PlayIdleEmotion();
            }
            return here;
    }
}

// ---- Its steps

// Whatever stands as high as its body; the ground and its steps don't.
std::optional<RaycastHit> ServantMoveController::Obstacle(Vector3 from, Vector3 to) const {
    constexpr float kStep = 0.3f;
    const float radius = servant_->BodyRadius;
    // Lifts the sphere so that its underside is at least kStep above the feet. With a radius of
    // 0.3 and a ColliderHeight of 1 the centre is at 0.6, and a kerb of 0.2 doesn't stop it.
    const Vector3 up(0, std::max(servant_->ColliderHeight / 2, radius + kStep), 0);
    return Physics::SphereCast({from + up, Places::Direction(from, to)}, radius, Distance(from, to),
                               LayerUtility::MapCollision);
}

// Gives nothing when the goal is where the servant stands, has no ground or can't be reached;
// OnFrame then looks after the ground under its feet.
std::optional<Vector3> ServantMoveController::StepTo(Vector3 goal) {
    const Vector3 here = GetObject().Position();
    auto ground = SquaredDistance(here.Flat(), goal.Flat()) < Places::kSamePlace * Places::kSamePlace ? std::nullopt
                                                                                                      : GroundAt(goal);
    if (!ground)
        return std::nullopt;
    if (const auto hit = Obstacle(here, ground->point)) {
        // Starting the trace again sets the timer back, so the servant gathers way anew after a
        // wall.
        if (state_ == State::TraceStart || state_ == State::TraceMove)
            SetTraceStart();
        // Tries one way round: a point out from the wall along its normal. It takes the servant's
        // own height, because the hit lies at the height of the lifted sphere. A second obstacle
        // ends the try.
        const Vector3 along = hit->point + hit->normal * (hit->distance + servant_->BodyRadius);
        ground = Obstacle(here, {along.x, here.y, along.z}) ? std::nullopt : GroundAt({along.x, here.y, along.z});
        if (!ground)
            return std::nullopt;
    }
    // Beside a walking master it looks where he looks; in the other states, also after a wall has
    // set it back to TraceStart, it looks where it goes.
    const auto yaw =
        state_ == State::TraceMove ? std::optional(Master().GetObject().Angles().y) : Places::Yaw(here, goal);
    if (yaw)
        Servant().StateCtrl->SetFreeRotateAngle(*yaw);
    return ground->point;
}

// A drop smaller than the gravity speed is taken in one step, as is any rise. From there on it
// falls, faster each frame: a speed of 0.5 and frames of 0.02 s lower it by 0.01, then 0.02. A
// gravity_ other than 0 marks a fall under way.
void ServantMoveController::GravityDown(Vector3 from, Vector3 ground) {
    const float speed = Tuning().ServantGravitySpeed;
    auto& states = *Servant().StateCtrl;
    // Stays empty during a fall, so that OnFrame keeps looking for the ground even while idle.
    standingAt_.reset();
    if (from.y >= ground.y + speed) {
        gravity_ += speed * Time::Delta();
        GetObject().SetPosition({from.x, std::max(from.y - gravity_, ground.y), from.z});
        if (from.y - gravity_ > ground.y && Servant().ActionCtrl)
            Servant().ActionCtrl->StartAction(ACTION_ID::F_STEP_DOWN_LP);
        return;
    }
    const bool hasFallen = std::exchange(gravity_, 0.0f) != 0;
    GetObject().SetPosition(ground);
    standingAt_ = ground;
    // A landing has to replace the falling action, which was started on ActionCtrl and not through
    // a state. An idle servant that hasn't fallen needs nothing and keeps its emotion.
    if (IsIdle()) {
        if (hasFallen)
            SetIdle(false);
    } else if (state_ == State::Warp) {
        states.RequestState(OBJECT_STATE::IDLE);
    } else if (hasFallen) {
        states.ForceChangeState(OBJECT_STATE::MOVE_REMOTE);
    } else {
        states.RequestState(OBJECT_STATE::MOVE_REMOTE);
    }
}

// ---- A frame

void ServantMoveController::OnFirstFrame() {
    servant_ = GetObject().Find<ServantFieldData>();
    for (const char* key :
         {"EMOTION_KEYBOARD_NO_01", "EMOTION_KEYBOARD_NO_02", "EMOTION_KEYBOARD_NO_03", "EMOTION_KEYBOARD_NO_05"})
        emotions_.push_back(GameSettings::Get<std::uint32_t>(key, 0, "0"));
    if (servant_ && servant_->StateCtrl)
        servant_->StateCtrl->RequestState(OBJECT_STATE::IDLE);
}

void ServantMoveController::OnFrame() {
    if (!servant_ || !servant_->TrackingTarget || !servant_->StateCtrl || !FieldManager::GetInstance() ||
        !BlockManager::GetInstance())
        return;
    Decide();
    // The position is read after Decide, which may have warped the servant.
    const Vector3 goal = Goal(), here = GetObject().Position();
    // A step moves it sideways at once and leaves the height to GravityDown. Without a step the
    // ground is still sought, except for an idle servant that hasn't moved since it last stood.
    if (const auto step = StepTo(goal))
        GravityDown({step->x, here.y, step->z}, *step);
    else if (const auto ground = IsIdle() && standingAt_ == here ? std::nullopt : GroundAt(here))
        GravityDown(here, ground->point);
    else if (!standingAt_)
        SetIdle(false);
    constexpr float kThere = 0.01f;
    // The arrival test uses the position from before this frame's step, so the servant becomes
    // idle in the frame after it arrives, and only if the goal has stayed within kThere of it.
    if (IsIdle())
        FaceMaster();
    else if (state_ == State::MaterialMove && timer_ <= 0)
        SetIdle(true);
    else if (state_ == State::TraceMove && Distance(goal.Flat(), here.Flat()) < kThere)
        SetIdle(false);
}

}  // namespace Norwend::Zoz
