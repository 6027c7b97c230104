#include "MoveLineEffectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(Norwend::Zoz::MoveLineEffectController);

namespace Norwend::Zoz {

void MoveLineEffectController::Set(UseType, const Points&, Vector3, bool) {
    NOT_BUILT("MoveLineEffectController::Set");
}
void MoveLineEffectController::Clear(UseType) {
    NOT_BUILT("MoveLineEffectController::Clear");
}
const MoveLineEffectController::Points* MoveLineEffectController::GetPoints(UseType) const {
    return NOT_BUILT("MoveLineEffectController::GetPoints");
}

}  // namespace Norwend::Zoz
