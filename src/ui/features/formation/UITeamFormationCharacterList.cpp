#include "UITeamFormationCharacterList.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UITeamFormationCharacterList);

void UITeamFormationCharacterList::SetUp(UITeamFormation&) {
    NOT_BUILT("UITeamFormationCharacterList::SetUp");
}
void UITeamFormationCharacterList::UpdateCellsShowStatus(eIconDisp) {
    NOT_BUILT("UITeamFormationCharacterList::UpdateCellsShowStatus");
}
