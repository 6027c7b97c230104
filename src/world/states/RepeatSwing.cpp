/*
 * Alternates between a fighting stance of 2 to 4 seconds and a run of strokes, for as long as the
 * state lasts. Outside the field it only waits.
 */
#include "engine/Random.h"
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// Is seen fighting in the field: three strokes, then a pause.
class RepeatSwing : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        if (!Owner().IsFieldData())
            co_await Forever();
        for (;;) {
            for (float pause = Random::Range(2.0f, 4.0f); pause > 0; pause -= Time::Delta()) {
                if (!IsPlayingAction(ACTION_ID::F_ATK_IDLE) && ExistAction(ACTION_ID::F_ATK_IDLE))
                    PlayAction(ACTION_ID::F_ATK_IDLE);
                co_await NextFrame();
            }
            std::uint32_t stroke = ACTION_ID::F_ATK_1;
            // Counts on the ids of the strokes following one another. The first missing stroke
            // ends the run; with none at all the loop still yields, in the pause.
            while (stroke <= ACTION_ID::F_ATK_3 && ExistAction(stroke)) {
                co_await PlayToEnd(stroke);
                ++stroke;
            }
        }
    }
};
OBJECT_STATE_CLASS(RepeatSwing)

}  // namespace Norwend::ObjectState
