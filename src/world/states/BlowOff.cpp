/*
 * Plays a blow that throws the fighter: a Push carries the body along an arc while two clocks,
 * rigidTime and then downTime, choose the motion. Flight and motion run side by side, and the
 * state ends when the fighter has landed, the down time is used up and the push is over.
 */
#include "world/states/ObjectStateBase.h"
#include "world/states/Push.h"

namespace Norwend::ObjectState {

// Thrown through the air, landing, lying there and getting up.
class BlowOff : public ObjectStateBase {
    // The highest point lies behind the middle of the way.
    static float HeightAt(float part) {
        constexpr float kJumpCenterRate = 0.666f;
        // Two half parabolas that meet at the top. A part of 0 gives 0, 0.333 gives 0.75, 0.666
        // gives 1, and 1 gives 0 again.
        const float fromTop =
            part <= kJumpCenterRate ? 1 - part / kJumpCenterRate : (part - kJumpCenterRate) / (1 - kJumpCenterRate);
        return 1 - fromTop * fromTop;
    }

    Routine Run(ObjectStateExtend extend) override {
        constexpr float kLandMotionAdvanceTime = 0.8f;
        const auto* given = std::get_if<BlowOffExtend>(&extend);
        const BlowOffExtend hit = given ? *given : BlowOffExtend();
        const bool isBack = hit.side == DAMAGE_SIDE::BACK;
        const float jumpHeight = isBack ? 1.0f : 0.5f;
        // Added to the front ids below, so front and back ids must lie equally far apart for each
        // motion used here.
        const std::uint32_t back = isBack ? ACTION_ID::B_BLOW_ST_B - ACTION_ID::B_BLOW_ST_F : 0;
        const float standUpTime = Actions() ? Actions()->GetMotionTime(ACTION_ID::B_DOWN_ED_F) : 0;
        Push push(Owner().GetObject(), hit.way, hit.moveTime);
        float rigidTime = hit.rigidTime, downTime = hit.downTime;

        PlayAction(ACTION_ID::B_BLOW_ST_F + back);
        for (bool hasLanded = false; !hasLanded || downTime > 0 || !push.IsOver();) {
            co_await NextFrame();
            const float seconds = Time::SmoothDelta();
            if (!push.IsOver()) {
                push.Step(seconds);
                push.Move(push.Part(), HeightAt(push.Part()) * jumpHeight);
            }
            if (hasLanded) {
                downTime -= seconds;
                // Getting up starts early enough to be finished in time: with a downTime of 2 and
                // a motion of 1.2 seconds it begins after 0.8.
                if (downTime <= standUpTime)
                    PlayNext(ACTION_ID::B_DOWN_ED_F + back);
                else if (!IsPlayingAction())
                    PlayNext(ACTION_ID::B_DOWN_LP_F + back);
            } else {
                rigidTime -= seconds;
                hasLanded = rigidTime <= 0;
                // The landing motion likewise starts 0.8 seconds before the landing counts; a
                // rigidTime of 2 starts it after 1.2.
                if (rigidTime < kLandMotionAdvanceTime)
                    PlayNext(ACTION_ID::B_DOWN_ST_F + back);
                else if (!IsPlayingAction())
                    PlayNext(ACTION_ID::B_BLOW_LP_F + back);
            }
        }
    }
};
OBJECT_STATE_CLASS(BlowOff)

}  // namespace Norwend::ObjectState
