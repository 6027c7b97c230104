#include "UIEquipmentListController.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEquipmentListController);

void UIEquipmentListController::Initialize(const Shared<Character>&, bool) {
    NOT_BUILT("UIEquipmentListController::Initialize");
}
