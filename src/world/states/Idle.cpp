#include "characters/actions/MotionController.h"
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// Stands there; its movement goes on by itself.
class Idle : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        OnResetModel();
        return Forever();
    }
    void OnResetModel() override { PlayAction(Owner().IdleActionID); }
};
OBJECT_STATE_CLASS(Idle)

// Is moved by somebody else: only its legs are of concern here.
class MoveRemote : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        for (OnResetModel();;) {
            co_await NextFrame();
            const auto& motion = Owner().MotionCtrl;
            const bool isSteppingDown = motion && motion->IsNowPlayingMotion(MOTION_ID::F_STEP_DOWN_LP);
            if (motion && !isSteppingDown && !IsPlayingAction(Owner().MoveActionID))
                OnResetModel();
        }
    }
    void OnResetModel() override { PlayAction(Owner().MoveActionID); }
};
OBJECT_STATE_CLASS(MoveRemote)

// Turns on the spot, until its controller has turned it.
class RotationRemote : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        for (OnResetModel();;) {
            co_await NextFrame();
            if (!IsPlayingAction(Owner().RotationActionID))
                OnResetModel();
        }
    }
    void OnResetModel() override { PlayAction(Owner().RotationActionID); }
};
OBJECT_STATE_CLASS(RotationRemote)

}  // namespace Norwend::ObjectState
