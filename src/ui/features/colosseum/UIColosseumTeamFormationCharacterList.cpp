#include "UIColosseumTeamFormationCharacterList.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIColosseumTeamFormationCharacterList);

void UIColosseumTeamFormationCharacterList::UpdateCellsShowStatus(eIconDisp) {
    NOT_BUILT("UIColosseumTeamFormationCharacterList::UpdateCellsShowStatus");
}
