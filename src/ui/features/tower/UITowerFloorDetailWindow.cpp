#include "UITowerFloorDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UITowerFloorDetailWindow);

void UITowerFloorDetailWindow::SetUp(Ptr<const NorwendData::TowerFloorData>, const std::vector<float>&) {
    NOT_BUILT("UITowerFloorDetailWindow::SetUp");
}
