#include "UIEquipmentSkillDetailWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/lookups/Items.h"

COMPONENT(UIEquipmentSkillDetailWindow);

using Norwend::Zoz::ItemTableHelper;

void UIEquipmentSkillDetailWindow::SetUp(std::uint64_t itemCode) {
    Show(ItemTableHelper::GetItemData(itemCode));
}
