#include "EffectTargetController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(EffectTargetController);

void EffectTargetController::AttachSource(ObjectOrNull) {
    NOT_BUILT("EffectTargetController::AttachSource");
}
void EffectTargetController::AttachTarget(ObjectOrNull) {
    NOT_BUILT("EffectTargetController::AttachTarget");
}
bool EffectTargetController::IsTargetsValid() const {
    return NOT_BUILT("EffectTargetController::IsTargetsValid");
}
bool EffectTargetController::IsMyEffectSource(const SceneObject&) const {
    return NOT_BUILT("EffectTargetController::IsMyEffectSource");
}
void EffectTargetController::OnDormancy() {
    NOT_BUILT("EffectTargetController::OnDormancy");
}
