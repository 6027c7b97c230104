/*
 * Plays one flinch to its end: the back action for a hit on the back, the front one otherwise,
 * also without a DamageExtend.
 */
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// A flinch.
class Damage : public ObjectStateBase {
    Routine Run(ObjectStateExtend extend) override {
        const auto* hit = std::get_if<DamageExtend>(&extend);
        return PlayToEnd(hit && hit->side == DAMAGE_SIDE::BACK ? ACTION_ID::B_DMG_B : ACTION_ID::B_DMG_F);
    }
};
OBJECT_STATE_CLASS(Damage)

}  // namespace Norwend::ObjectState
