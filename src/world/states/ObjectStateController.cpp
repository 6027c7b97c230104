/*
 * Gives an object one active state at a time and one waiting request, and turns it towards a
 * wanted angle. AddObjectState makes the states once and keeps them; active_ only points into that
 * map. RequestState weighs a request against the active state and the waiting one, and UpdateState
 * ends the old state and restarts the new. OnFrame does that first, then steps the state, then
 * turns the object, so a RequestState made during the step waits for the next frame.
 */
#include "ObjectStateController.h"

#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "core/SceneObjectExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "world/objects/Places.h"
#include "world/states/ObjectStateBase.h"

COMPONENT(ObjectStateController);
COMPONENT(FieldObjectStateController);

using namespace Norwend::ObjectState;
using Norwend::Zoz::FieldManager;

ObjectStateController::ObjectStateController() = default;
ObjectStateController::~ObjectStateController() = default;

void ObjectStateController::OnWake() {
    objectData_ = GetObject().Find<NorwendObjectData>();
}

void ObjectStateController::AddObjectState(OBJECT_STATE state) {
    if (!objectData_)  // the object is still hidden
        objectData_ = GetObject().Get<NorwendObjectData>();
    if (IsExistState(state))
        return;
    if (auto made = MakeState(state)) {
        made->Enter(state, *objectData_);
        states_[state] = std::move(made);
    }
}

// ---- Requests

static bool IsDeath(OBJECT_STATE state) {
    return state == OBJECT_STATE::DEAD || state == OBJECT_STATE::DEAD_BLOWOFF;
}

void ObjectStateController::RequestState(OBJECT_STATE state, const ObjectStateExtend& extend) {
    if (!IsExistState(state))
        return;
    const OBJECT_STATE now = GetActiveState();
    const bool hasExtend = !std::holds_alternative<std::monostate>(extend);
    // Asking again for the same walk or a plain stand must not restart its routine. IDLE with an
    // extend is let through and may start again.
    if (state == now && (state == OBJECT_STATE::MOVE_REMOTE || (state == OBJECT_STATE::IDLE && !hasExtend)))
        return;
    // A second death of the same kind leaves the running one alone and drops what waits, for
    // example an IDLE, unless that is a death too.
    if (state == now && IsDeath(state)) {
        if (!IsDeath(request_.state))  // the dead don't get up for a hit that comes late
            InitStateRequest();
        return;
    }
    // Equal priority is not weaker: with 3 active and 3 waiting, a new 3 replaces the waiting one
    // and a 2 is refused. NONE holds nothing back.
    const auto isWeakerThan = [state](OBJECT_STATE other) {
        return other != OBJECT_STATE::NONE && GetObjectStatePriority(state) < GetObjectStatePriority(other);
    };
    if (!isWeakerThan(now) && !isWeakerThan(request_.state))
        request_ = {state, extend};
}

void ObjectStateController::ForceChangeState(OBJECT_STATE state, const ObjectStateExtend& extend) {
    // Passes over the priorities, yet takes place only in UpdateState; until then a RequestState
    // that is not weaker can still replace it.
    if (IsExistState(state))
        request_ = {state, extend};
}

void ObjectStateController::ForceChangeStateAndUpdate(OBJECT_STATE state, const ObjectStateExtend& extend) {
    if (!IsExistState(state))
        return;
    ForceChangeState(state, extend);
    UpdateState();
    active_->Update();
}

void ObjectStateController::RequestStateEnd(OBJECT_STATE state) {
    if (request_.state == state)
        InitStateRequest();
    // active_ is emptied before OnEnd runs, so a request made there, such as the IDLE of Reaction,
    // is not weighed against the state that is ending.
    if (state != OBJECT_STATE::NONE && GetActiveState() == state)
        std::exchange(active_, nullptr)->onStateEnd(std::nullopt);
}

void ObjectStateController::RequestNormalAction() {
    const OBJECT_STATE now = GetActiveState();
    if (MoveVector.SquaredLength() >= Places::kSamePlace || IsRotating())
        RequestState(OBJECT_STATE::MOVE_REMOTE);
    else if (now != OBJECT_STATE::ADVENT && now != OBJECT_STATE::POP_ADVENT)
        RequestState(OBJECT_STATE::IDLE);
}

OBJECT_STATE ObjectStateController::GetActiveState() const {
    // A state whose routine has ended counts as NONE and holds back no request, although active_
    // may still point to it and its OnEnd is still to come.
    return active_ && !active_->IsDone() ? active_->StateType() : OBJECT_STATE::NONE;
}
bool ObjectStateController::IsDead() const {
    return IsDeath(request_.state) || IsDeath(GetActiveState());
}

// ---- A frame

void ObjectStateController::UpdateState() {
    const auto [state, extend] = std::exchange(request_, {});  // what the states ask for now comes next
    const auto found = states_.find(state);
    if (found == states_.end())
        return;
    // The end comes first, since the old and the new state can be the same object, whose routine
    // Restart then replaces.
    if (active_)
        active_->onStateEnd(state);
    active_ = found->second.get();
    active_->Restart(extend);
    OnChangeState.Raise(*this, state, extend);
}

void ObjectStateController::OnFrame() {
    if (std::exchange(isRestarted_, false))
        PostStart();
    UpdateState();
    if (active_)
        active_->Update();
    UpdateFreeRotate(Time::SmoothDelta());
}

void ObjectStateController::PostStart() {
    // Taken out so that it is used once, and stepped right away so that the object is already in
    // it when it is shown below.
    if (const auto first = std::exchange(FirstState, std::nullopt); first && IsExistState(*first)) {
        RequestState(*first);
        UpdateState();
        if (active_)
            active_->Update();
    }
    const OBJECT_STATE now = GetActiveState();  // those two show it themselves
    if (now != OBJECT_STATE::ADVENT && now != OBJECT_STATE::POP_ADVENT)
        HideStateCharacter(false);
}

// ---- Turning

static constexpr float kSameAngle = 0.0001f;

void ObjectStateController::SetFreeRotateAngle(float angle) {
    delayedRotation_.time = -1;
    freeRotateAngle_ = Places::WithinTurn(angle);
    isTurning_ = IsRotating();
}

void ObjectStateController::DirectRotate(float angle) {
    delayedRotation_.time = -1;
    freeRotateAngle_ = Places::WithinTurn(angle);
    isTurning_ = false;
    GetObject().SetLocalAngles({0, freeRotateAngle_, 0});
}

void ObjectStateController::DelayDirectRotate(float angle, float delay) {
    // A negative time means that nothing waits, so a delay below zero becomes 0 and is due at the
    // next UpdateFreeRotate.
    delayedRotation_ = {angle, std::max(delay, 0.0f)};
}

bool ObjectStateController::IsRotating() const {
    return std::abs(Maths::DeltaAngle(GetObject().LocalAngles().y, freeRotateAngle_)) >= kSameAngle;
}

void ObjectStateController::UpdateFreeRotate(float seconds) {
    // With a delay of 0.05 and frames of 0.02 seconds, time goes 0.03, 0.01, -0.01, and the third
    // frame turns the object.
    if (delayedRotation_.time >= 0 && (delayedRotation_.time -= seconds) <= 0)
        DirectRotate(delayedRotation_.angle);
    const float now = GetObject().LocalAngles().y, step = FreeRotateSpeed * seconds;
    const float left = std::abs(Maths::DeltaAngle(now, freeRotateAngle_));
    // The last step lands exactly on the angle. At 360 degrees a second and 0.02 seconds a step is
    // 7.2: from 20 degrees away 12.8 are left, then 5.6, which is less than a step, so the third
    // frame sets the angle itself.
    isTurning_ = left >= kSameAngle && left > step;
    if (left >= kSameAngle)
        GetObject().SetLocalAngles(
            {0, isTurning_ ? Maths::MoveTowardsAngle(now, freeRotateAngle_, step) : freeRotateAngle_, 0});
    if (!isTurning_ && GetActiveState() == OBJECT_STATE::ROTATION_REMOTE)
        RequestState(OBJECT_STATE::IDLE);
}

// ---- Its models and its life

void ObjectStateController::OnResetModel() {
    if (active_ && !active_->IsDone())
        active_->OnResetModel();
}
void ObjectStateController::OnModelSwitch() {
    if (active_)
        active_->OnModelSwitch();
}

void ObjectStateController::HideStateCharacter(bool isHide) {
    if (objectData_ && objectData_->RangeSwithModelCtrl)
        objectData_->RangeSwithModelCtrl->OnHideStateCharacter(isHide);
    else if (objectData_ && objectData_->ModelSwitchCtrl)
        objectData_->ModelSwitchCtrl->OnHideStateCharacter(isHide);
    else
        SceneObjectExtensions::SetActiveForChildren(GetObject(), !isHide);
}

void ObjectStateController::OnRecycleState() {
    if (active_)
        std::exchange(active_, nullptr)->onStateEnd(std::nullopt);
    // Cleared after the end, because OnEnd may just have asked for another state.
    InitStateRequest();
}

void ObjectStateController::Restart() {
    MoveVector = TotalMoveVector = {};
    MoveSpeed = freeRotateAngle_ = 0;
    FreeRotateSpeed = 360;
    // Only dropped, without onStateEnd; a running state is ended by OnRecycleState. The added
    // states stay for the next use.
    active_ = nullptr;
    InitStateRequest();
    FirstState.reset();
    isRecvServerDead = false;
    isRestarted_ = true;
}

// ---- In the field

void FieldObjectStateController::OnFinishOfDeadState() {
    if (const auto field = FieldManager::GetInstance(); field && objectData_)
        field->RequestDestoryCharacter(objectData_->ObjectID);
}
