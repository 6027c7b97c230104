#include "UILevelUp.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UILevelUp);

void UILevelUp::SetUp(const Shared<Character>&, bool) {
    NOT_BUILT("UILevelUp::SetUp");
}
void UILevelUp::ResetCellsCount() {
    NOT_BUILT("UILevelUp::ResetCellsCount");
}
UILevelUpMaterialInfoCell* UILevelUp::GetUILevelUpMaterialCell(int) const {
    return NOT_BUILT("UILevelUp::GetUILevelUpMaterialCell");
}
