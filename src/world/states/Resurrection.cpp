/*
 * Clears the face, plays the rising action if there is one, and then goes over to IDLE.
 */
#include "characters/parts/CharacterFaceController.h"
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// Gets up again.
class Resurrection : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        if (Owner().FaceCtrl)
            Owner().FaceCtrl->RemoveAll();
        if (ExistAction(ACTION_ID::B_DEATH_ED))
            co_await PlayToEnd(ACTION_ID::B_DEATH_ED);
        else
            PlayAction(ACTION_ID::B_IDLE);
        // Forced, because this state is still running and could otherwise refuse a weaker IDLE.
        Ctrl().ForceChangeState(OBJECT_STATE::IDLE);
    }
};
OBJECT_STATE_CLASS(Resurrection)

}  // namespace Norwend::ObjectState
