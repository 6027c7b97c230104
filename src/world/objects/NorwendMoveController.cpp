/*
 * Moves a Norwend after its owner frame by frame, on foot or through the air. OnFrame looks for
 * others in the way about once a second, then hands over to UpdateMove, which picks a target and
 * takes one step towards it. GetGroundPoint sets that step on the ground, adds the height of a
 * leap and is the one place where moveState_ changes. Room is looked for on a slower beat, so
 * turn_, landing_ and refuge_ carry the last answer from frame to frame.
 */
#include "NorwendMoveController.h"

#include <algorithm>
#include <cmath>

#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/NorwendLevelTableData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPlaces.h"
#include "world/objects/Places.h"
#include "world/objects/SeeThrough.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::NorwendMoveController);

namespace Norwend::Zoz {

using ObjectState::OBJECT_STATE;

static float Squared(float length) {
    return length * length;
}

void NorwendMoveController::OnWake() {
    norwendFieldData_ = GetObject().Find<NorwendFieldData>();
}

void NorwendMoveController::OnFrame() {
    if (!norwendFieldData_ || !norwendFieldData_->TrackingTarget || !norwendFieldData_->StateCtrl)
        return;
    if (!notPlayerCharacter_) {
        if (searchTimeLate_ <= 0) {
            searchTimeLate_ = 1;
            HitCheck();
        }
        searchTimeLate_ -= Time::Delta();
    }
    // While a story is told, another place may stand around it: it stays, unless it's in the air.
    const bool isWaiting = moveState_ == MOVE_STATE::WALK && FieldScene::IsPlayingSpecialScene();
    if (norwendFieldData_->StateCtrl->GetActiveState() != OBJECT_STATE::REACTION && !isWaiting)
        UpdateMove();
    const float radius = norwendFieldData_->BodyRadius;  // it is longer than broad
    const bool isOwn = norwendFieldData_->TrackingTarget->IsSelf();
    LetPlayerBeSeen(*norwendFieldData_, radius * 0.7f, radius * 1.5f, true,
                    isOwn ? PeopleNearOwner() : std::vector<Vector3>());
}

// ---- After its owner

void NorwendMoveController::UpdateMove() {
    constexpr float kOnPoint = 0.1f, glideSpeed = 8, kLookAgain = 0.25f;
    if (!targetPosition_ && notPlayerCharacter_)
        return Escape();
    const Vector3 here = GetObject().Position();
    // More than 0.1 away from its last own step, height aside, means that it was put here, so a
    // refuge chosen elsewhere no longer counts.
    if (!movedTo_ || (here - *movedTo_).Flat().Length() > kOnPoint) {
        isPut_ = true;
        refuge_.reset();
    }
    const auto& norwend = *norwendFieldData_;
    const auto& level = OrEmpty(norwend.NorwendLevelData);
    const bool isInTheAir = moveState_ != MOVE_STATE::WALK;
    const auto goal = targetPosition_ ? targetPosition_ : refuge_;
    Vector3 target = goal ? *goal : norwend.TrackingTarget->GetObject().Position();
    target.y = here.y;
    lookTime_ -= Time::Delta();
    if (lookTime_ <= 0) {
        lookTime_ = kLookAgain;
        // In the air only the landing matters, and to a goal it goes straight without asking for
        // room. Otherwise it must first have room where it stands.
        if (isInTheAir)
            ChooseLanding();
        else if (goal)
            turn_ = 0.0f;
        else if (!NorwendPlaces::RoomAt(here, norwend.BodyRadius))
            return LeaveBadPlace();
        else
            turn_ = TurnPast(target);
        isPut_ = false;
    }
    float distance = (target - here).SquaredLength();
    if (isInTheAir && landing_) {
        target = Vector3(landing_->x, here.y, landing_->z);
        // With a landingDistance of 3 and 4 still to go this is 49, above the 9 at which GLIDE
        // ends; right over the landing it is 9, and it lands.
        distance = Squared((target - here).Length() + level.landingDistance);  // it comes down there, and not before
    }
    const float room = goal || isInTheAir ? 0 : level.movementStartDistance;
    const float near = goal ? kOnPoint : Squared(room);
    Vector3 next = here;
    // This asks whether turn_ holds anything: 0 degrees is set and means straight on, while an
    // empty one makes it stand.
    if (isInTheAir || (distance > near && turn_)) {
        const float speed = isInTheAir ? glideSpeed : norwend.ActualMoveSpeed();
        // Aiming at 99 percent of the room gets it just inside, so that rounding can't leave it
        // short. From 5 away with a room of 2 it may go 3.02 and stops at 1.98.
        const float left = std::max((target - here).Length() - room * 0.99f, 0.0f);  // however long a frame was
        if (!isInTheAir)
            target = here + Quaternion::Euler(0, *turn_, 0) * (target - here);
        next = MoveTowards(here, target, std::min(speed * Time::Delta(), left));
        TurnTo(target);
        Trot();
    } else if (norwend.StateCtrl->GetActiveState() != OBJECT_STATE::IDLE) {
        // Trot sets this clock anew, so a halt shorter than half a second doesn't break its gait.
        idleMotionTime_ -= Time::Delta();
        if (idleMotionTime_ < 0)
            norwend.StateCtrl->RequestState(OBJECT_STATE::IDLE);
    }
    if (distance <= near)
        refuge_.reset();
    // Even when it stands, since this keeps it on the ground and lets a leap begin or go on.
    MoveTo(GetGroundPoint(next, distance));
}
// Its own steps have to go through here. A plain SetPosition makes UpdateMove believe that
// somebody has put it there.
void NorwendMoveController::MoveTo(Vector3 point) {
    GetObject().SetPosition(point);
    movedTo_ = point;
}

// It waits before water and whatever else it would stand in.
std::optional<float> NorwendMoveController::TurnPast(Vector3 target) const {
    constexpr float kAhead = 1.5f;  // further than it gets until it looks again
    const float radius = norwendFieldData_->BodyRadius;
    const Vector3 here = GetObject().Position(), step = (target - here).Flat().Normalized() * kAhead;
    for (const float turn : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f})
        if (NorwendPlaces::RoomAt(here + Quaternion::Euler(0, turn, 0) * step, radius))
            return turn;
    return std::nullopt;
}

// Something else stands here now, or its owner is where no wagon fits: then it just follows him. Whoever sees it come
// here sees it go, too.
void NorwendMoveController::LeaveBadPlace() {
    // ChooseLanding would otherwise keep an old landing that is still near the owner.
    landing_.reset();
    ChooseLanding();
    // Empty until the next look, so it stands for that long unless the last branch sets it going.
    turn_.reset();
    if (landing_ && isPut_)
        MoveTo(*landing_);
    else if (landing_)
        refuge_ = landing_;
    else if (Places::Below(GetObject().Position()))  // else the ground is about to come
        turn_ = 0.0f;
}

// On this side of its owner, who may have gone on meanwhile.
void NorwendMoveController::ChooseLanding() {
    const auto& level = OrEmpty(norwendFieldData_->NorwendLevelData);
    const Vector3 owner = norwendFieldData_->TrackingTarget->GetObject().Position();
    if (landing_ && (*landing_ - owner).Flat().Length() <= level.landingDistance)
        return;
    const Vector3 way = (GetObject().Position() - owner).Flat().Normalized();
    landing_ = NorwendPlaces::Near(owner, owner + way * level.movementStartDistance, norwendFieldData_->BodyRadius);
}

void NorwendMoveController::TurnTo(Vector3 point) {
    constexpr float turnSpeed = 3;
    if (const auto yaw = Places::Yaw(GetObject().Position(), point))
        GetObject().SetRotation(
            Slerp(GetObject().Rotation(), Quaternion::Euler(0, *yaw, 0), turnSpeed * Time::Delta()));
}
void NorwendMoveController::Trot() {
    constexpr float kUntilIdle = 0.5f;
    idleMotionTime_ = kUntilIdle;
    norwendFieldData_->StateCtrl->RequestState(OBJECT_STATE::MOVE_REMOTE);
}

// It leaps when its owner is far away, and comes down on the way to him.
Vector3 NorwendMoveController::GetGroundPoint(Vector3 point, float squaredDistance) {
    constexpr float jumpMaxHeight = 15, jumpTime = 0.5f;
    const auto& level = OrEmpty(norwendFieldData_->NorwendLevelData);
    const float jumpStart = Squared(level.jumpStartDistance), landing = Squared(level.landingDistance);
    float height = 0;
    switch (moveState_) {
        case MOVE_STATE::WALK:
            if (squaredDistance > jumpStart && jumpStart > 0) {
                moveState_ = MOVE_STATE::JUMP;
                landing_.reset();
                // Makes the next UpdateMove choose a landing instead of waiting for the beat.
                lookTime_ = 0;
            }
            break;
        case MOVE_STATE::JUMP:
            currentTime_ += Time::Delta();
            height = Maths::Clamp01(currentTime_ / jumpTime);
            if (currentTime_ > jumpTime) {
                currentTime_ = 0;
                moveState_ = MOVE_STATE::GLIDE;
            }
            break;
        case MOVE_STATE::GLIDE:
            // With 10 and 2 as distances and 36 as the squared way left, this is (36 - 4) / (100 -
            // 4), a third, so 5 up. Equal distances would divide by zero.
            if (jumpStart != landing)
                height = Maths::Clamp01((squaredDistance - landing) / (jumpStart - landing));
            if (squaredDistance <= landing)
                moveState_ = MOVE_STATE::WALK;
            break;
    }
    const auto ground = Places::Below(point, norwendFieldData_->Height);
    // Without ground below, the point keeps its own height and the leap adds nothing.
    return ground ? ground->point + Vector3(0, height * jumpMaxHeight, 0) : point;
}

// ---- Others

void NorwendMoveController::HitCheck() {
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    // Shrinks with each find, so the nearest one within reach is left at the end. A radius of 1
    // reaches less than 4 far.
    float nearest = 2 * norwendFieldData_->BodyRadius + 2;
    for (const auto& [id, one] : field->CharacterList) {
        if (!one || one == norwendFieldData_ || one == field->Self)
            continue;
        const float distance = (one->GetObject().Position() - GetObject().Position()).Flat().Length();
        if (distance >= nearest)
            continue;
        nearest = distance;
        notPlayerCharacter_ = one->GetObject();
    }
}

std::vector<Vector3> NorwendMoveController::PeopleNearOwner() const {
    constexpr float kNear = 10;
    std::vector<Vector3> places;
    const auto field = FieldManager::GetInstance();
    if (!field)
        return places;
    const Vector3 owner = norwendFieldData_->TrackingTarget->GetObject().Position();
    for (const auto& [id, one] : field->CharacterList)
        if (one && one->IsNpc() && Distance(one->GetObject().Position(), owner) < kNear)
            places.push_back(one->GetObject().Position());
    return places;
}

void NorwendMoveController::Escape() {
    const Vector3 here = GetObject().Position(), way = (notPlayerCharacter_->Position() - here).Flat();
    if (way.Length() >= 2 * norwendFieldData_->BodyRadius) {
        notPlayerCharacter_ = nullptr;
        return;
    }
    // Standing on the same spot gives no direction, so it backs away from where it looks.
    const Vector3 towards = way.Length() > Places::kSamePlace ? way.Normalized() : GetObject().Forward().Flat();
    const Vector3 next = here - towards * (norwendFieldData_->ActualMoveSpeed() * Time::Delta());
    if (!NorwendPlaces::RoomAt(next, norwendFieldData_->BodyRadius)) {
        notPlayerCharacter_ = nullptr;  // better beside somebody than in the water
        return;
    }
    TurnTo(here - towards);
    Trot();
    // The distance to the other one, not to the owner, decides here about leaping and landing.
    MoveTo(GetGroundPoint(next, way.SquaredLength()));
}

// ---- Warps

void NorwendMoveController::SetWarpPosition(Vector3 point) {
    constexpr float kUntilAction = 1;
    lookTime_ = kUntilAction;  // there needn't be any room
    GetObject().SetPosition(GetGroundPoint(point, (point - GetObject().Position()).SquaredLength()));
}
// It changes no position: the warp itself is left to the caller. The wait is a fixed time and
// doesn't ask whether the REACTION is still going on.
Routine NorwendMoveController::RequestWarpAction() {
    constexpr float warpActionWaitTime = 3.5f;
    norwendFieldData_->StateCtrl->RequestState(OBJECT_STATE::REACTION,
                                               ObjectState::ReactionExtend{ACTION_ID::F_NORWEND_JUMP});
    co_await Seconds(warpActionWaitTime);
}

}  // namespace Norwend::Zoz
