/*
 * Moves a fighter that has been struck by stepping a Push each frame and sliding it along, for the
 * time given in the KnockbackExtend. Knockback divides that time between the drive and standing
 * up, and changes actions on the way; NoMotionKnockback uses all of it for the drive and plays
 * nothing.
 */
#include "world/states/ObjectStateBase.h"
#include "world/states/Push.h"

namespace Norwend::ObjectState {

static KnockbackExtend HitOf(const ObjectStateExtend& extend) {
    const auto* hit = std::get_if<KnockbackExtend>(&extend);
    return hit ? *hit : KnockbackExtend();
}

// Driven along the ground, then standing up again. Both lie within the time that the server gives.
class Knockback : public ObjectStateBase {
    Routine Run(ObjectStateExtend extend) override {
        constexpr float kLandMotionAdvanceTime = 0.8f;
        const KnockbackExtend hit = HitOf(extend);
        // Added to the start, loop and end ids alike, so the back actions must lie equally far
        // from the front ones in all three.
        const std::uint32_t back =
            hit.side == DAMAGE_SIDE::BACK ? ACTION_ID::B_KNOCK_ST_B - ACTION_ID::B_KNOCK_ST_F : 0;
        const float motion = Actions() ? Actions()->GetMotionTime(ACTION_ID::B_KNOCK_ED_F) : 0;
        // With a motion of 1.5, a moveTime of 2 gives 0.5 of drive and 1.5 to stand up; a moveTime
        // of 1 is too short and is split into 0.6 and 0.4.
        float standUpTime = hit.moveTime < motion ? hit.moveTime * 0.4f : motion;

        PlayAction(ACTION_ID::B_KNOCK_ST_F + back);
        for (Push push(Owner().GetObject(), hit.way, hit.moveTime - standUpTime); !push.IsOver();) {
            co_await NextFrame();
            push.Step(Time::SmoothDelta());
            push.Slide();
            // Landing starts while it still slides; a drive shorter than this skips the loop
            // action.
            if (push.Left() < kLandMotionAdvanceTime)
                PlayNext(ACTION_ID::B_KNOCK_ED_F + back);
            else if (!IsPlayingAction())
                PlayNext(ACTION_ID::B_KNOCK_LP_F + back);
        }
        // Ends with the action or with the time, whichever is first.
        while (standUpTime > 0 && IsPlayingAction()) {
            co_await NextFrame();
            standUpTime -= Time::SmoothDelta();
        }
    }
};
OBJECT_STATE_CLASS(Knockback)

// Driven without a movement of its own.
class NoMotionKnockback : public ObjectStateBase {
    Routine Run(ObjectStateExtend extend) override {
        const KnockbackExtend hit = HitOf(extend);
        for (Push push(Owner().GetObject(), hit.way, hit.moveTime); !push.IsOver();) {
            co_await NextFrame();
            push.Step(Time::SmoothDelta());
            push.Slide();
        }
    }
};
OBJECT_STATE_CLASS(NoMotionKnockback)

}  // namespace Norwend::ObjectState
