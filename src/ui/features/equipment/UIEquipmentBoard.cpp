#include "UIEquipmentBoard.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEquipmentBoard);

void UIEquipmentBoard::Set(const Shared<Norwend::Models::EquipmentInventoryInfo>&) {
    NOT_BUILT("UIEquipmentBoard::Set");
}
