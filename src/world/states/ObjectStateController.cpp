#include "ObjectStateController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(ObjectStateController);

ObjectStateController::OBJECT_STATE ObjectStateController::GetActiveState() const {
    return NOT_BUILT("ObjectStateController::GetActiveState");
}
