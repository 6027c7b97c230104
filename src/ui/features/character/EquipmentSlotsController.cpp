#include "EquipmentSlotsController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(EquipmentSlotsController);

void EquipmentSlotsController::Initialize(const Shared<Character>&, NorwendObjectData&) {
    NOT_BUILT("EquipmentSlotsController::Initialize");
}
