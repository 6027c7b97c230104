#include "NorwendPartsController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(NorwendPartsController);

void NorwendPartsController::OnAttackAction(SceneObject&) {
    NOT_BUILT("NorwendPartsController::OnAttackAction");
}
