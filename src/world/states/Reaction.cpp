/*
 * Plays a start action, then perhaps a loop or a held last pose, and otherwise goes back to IDLE.
 * The request is kept in reaction_, so that a change of model can start the whole thing again.
 */
#include <algorithm>

#include "characters/actions/MotionController.h"
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// An emotion or a gesture, whose movements are loaded when it is asked for.
class Reaction : public ObjectStateBase {
    Routine Run(ObjectStateExtend extend) override {
        const auto* given = std::get_if<ReactionExtend>(&extend);
        reaction_ = given ? *given : ReactionExtend();
        const std::uint32_t start = reaction_.startActionId, loop = reaction_.loopActionId.value_or(start);
        // A loop action that the object lacks is replaced by the start action.
        const std::uint32_t last = ExistAction(loop) ? loop : start;
        if (ExistAction(start)) {
            const std::vector<MOTION_ID> motions{Actions()->MotionOf(start), Actions()->MotionOf(last)};
            if (Owner().MotionCtrl)
                co_await Owner().MotionCtrl->LoadMotions(motions);
            const auto canDo = [this](MOTION_ID id) { return Owner().MotionCtrl->RegisterMotion(id); };
            const bool isAble = !Owner().MotionCtrl || std::ranges::all_of(motions, canDo);
            co_await PlayToEnd(start);
            // Keep never ends, so holding the pose below is only reached without a loop. If a
            // motion cannot be registered, the start action is still tried but nothing follows it.
            if (isAble && reaction_.loopActionId)
                co_await Keep(last);
            if (isAble && reaction_.KeepActionEndStatusFlg)
                co_await Forever();
        }
        Ctrl().RequestState(OBJECT_STATE::IDLE);
    }

    void OnResetModel() override {
        Restart(reaction_);
        Update();
        // The restarted routine may still be waiting for its motions after this first step, so the
        // idle action fills the gap.
        if (!IsPlayingAction())  // meanwhile
            PlayAction(Owner().IdleActionID);
    }
    void OnModelSwitch() override { Restart(reaction_); }
    void OnEnd(std::optional<OBJECT_STATE> next) override {
        if (!next)
            Ctrl().RequestState(OBJECT_STATE::IDLE);
    }

    ReactionExtend reaction_;
};
OBJECT_STATE_CLASS(Reaction)

}  // namespace Norwend::ObjectState
