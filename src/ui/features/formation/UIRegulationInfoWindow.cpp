#include "UIRegulationInfoWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIRegulationInfoWindow);

void UIRegulationInfoWindow::SetUp(Ptr<const NorwendData::BattleTableData>, const std::string&, bool) {
    NOT_BUILT("UIRegulationInfoWindow::SetUp");
}
