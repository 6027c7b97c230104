#include "UITowerRestrictedFloorDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UITowerRestrictedFloorDetailWindow);

void UITowerRestrictedFloorDetailWindow::SetUp(Ptr<const NorwendData::TowerFloorData>, const std::vector<float>&,
                                               bool) {
    NOT_BUILT("UITowerRestrictedFloorDetailWindow::SetUp");
}
