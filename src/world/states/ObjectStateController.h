#pragma once
#include <map>
#include <memory>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "world/states/ObjectStateExtend.h"
#include "world/states/ObjectStates.h"

class NorwendObjectData;
namespace Norwend::ObjectState {
class ObjectStateBase;
}

// What an object of the world is doing, one thing at a time (schema/objects.txt has them all). Requests are collected
// through a frame; the most important one, or the last of several, takes place with the next frame. What is less
// important than what goes on is refused. It also turns the object.
class ObjectStateController : public NorwendBehaviour {
public:
    using OBJECT_STATE = Norwend::ObjectState::OBJECT_STATE;
    using ObjectStateExtend = Norwend::ObjectState::ObjectStateExtend;

    Event<ObjectStateController&, OBJECT_STATE, const ObjectStateExtend&> OnChangeState;
    Callback<> OnDead;
    std::optional<OBJECT_STATE> FirstState;  // with which the object comes
    bool isRecvServerDead = false;           // it was dead before it came

    // Of whoever moves the object.
    Vector3 MoveVector, TotalMoveVector;
    float MoveSpeed = 0;

    ObjectStateController();
    ~ObjectStateController() override;
    void AddObjectState(OBJECT_STATE state);  // the object can do that; any other request is passed over
    bool IsExistState(OBJECT_STATE state) const { return states_.contains(state); }

    // ---- Requests
    void RequestState(OBJECT_STATE state, const ObjectStateExtend& extend = {});
    void ForceChangeState(OBJECT_STATE state, const ObjectStateExtend& extend = {});           // whatever goes on
    void ForceChangeStateAndUpdate(OBJECT_STATE state, const ObjectStateExtend& extend = {});  // now
    void RequestStateEnd(OBJECT_STATE state);                                                  // if it is that
    void InitStateRequest() { request_ = {}; }
    void RequestNormalAction();  // walks, turns or stands, as it moves

    OBJECT_STATE GetActiveState() const;  // NONE: it has done what it was doing
    OBJECT_STATE GetRequestedState() const { return request_.state; }
    Norwend::ObjectState::ObjectStateBase* ActiveState() const { return active_; }  // for what the server tells of it
    bool IsDead() const;

    // ---- Turning, in degrees
    float FreeRotateSpeed = 360;  // a second
    void SetFreeRotateAngle(float angle);
    void DirectRotate(float angle);  // at once
    void DelayDirectRotate(float angle, float delay);
    float GetObjectAngle() const { return freeRotateAngle_; }  // that it turns to
    bool IsRotating() const;
    bool IsChangedFreeRotateAngle() const { return isTurning_ || delayedRotation_.time >= 0; }

    // ---- Its models and its life
    void OnResetModel();
    void OnModelSwitch();
    void HideStateCharacter(bool isHide);
    void OnRecycleState();   // it is put away
    virtual void Restart();  // and comes again, as somebody else
    virtual void OnFinishOfDeadState() {}

protected:
    void OnWake() override;
    void OnFirstFrame() override { PostStart(); }
    void OnFrame() override;
    virtual void PostStart();
    Ref<NorwendObjectData> objectData_;

private:
    struct Request {
        OBJECT_STATE state{};
        ObjectStateExtend extend{};
    };
    void UpdateState();
    void UpdateFreeRotate(float seconds);

    std::map<OBJECT_STATE, std::unique_ptr<Norwend::ObjectState::ObjectStateBase>> states_;
    Norwend::ObjectState::ObjectStateBase* active_ = nullptr;
    Request request_;
    float freeRotateAngle_ = 0;
    bool isTurning_ = false;  // there
    struct {
        float angle = 0, time = -1;
    } delayedRotation_;
    bool isRestarted_ = false;
};

// In the field.
class FieldObjectStateController : public ObjectStateController {
public:
    void OnFinishOfDeadState() override;
};
