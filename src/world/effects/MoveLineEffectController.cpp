#include "MoveLineEffectController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void MoveLineEffectController::Set(UseType, const std::vector<Vector3>&, bool) {
    NOT_BUILT("MoveLineEffectController::Set");
}
void MoveLineEffectController::Clear(UseType) {
    NOT_BUILT("MoveLineEffectController::Clear");
}

}  // namespace Norwend::Zoz

COMPONENT(Norwend::Zoz::MoveLineEffectController);
