#include "UIEquipSmithingTopMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIEquipSmithingTopMenuCell::SetUpCell(Ptr<const NorwendData::CharacterData>, const Items&, const SerialItems&,
                                           std::uint32_t) {
    NOT_BUILT("UIEquipSmithingTopMenuCell::SetUpCell");
}

void UIEquipSmithingTopMenu::SetUp(bool) {
    NOT_BUILT("UIEquipSmithingTopMenu::SetUp");
}
Ref<UIEquipSmithingTopMenuCell> UIEquipSmithingTopMenu::FirstEmptyCell() const {
    return NOT_BUILT("UIEquipSmithingTopMenu::FirstEmptyCell");
}
void UIEquipSmithingTopMenu::UpdateCostTime() {
    NOT_BUILT("UIEquipSmithingTopMenu::UpdateCostTime");
}
void UIEquipSmithingTopMenu::SetupDuplicateEquip(const std::vector<Norwend::Models::SmithingProductQueueInfo>&) {
    NOT_BUILT("UIEquipSmithingTopMenu::SetupDuplicateEquip");
}

COMPONENT(UIEquipSmithingTopMenuCell);
COMPONENT(UIEquipSmithingTopMenu);
