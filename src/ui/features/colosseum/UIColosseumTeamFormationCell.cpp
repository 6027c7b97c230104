#include "UIColosseumTeamFormationCell.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIColosseumTeamFormationCell);

void UIColosseumTeamFormationCell::SetUp(int, const Norwend::Models::ColosseumFormationSlot&, const Options&) {
    NOT_BUILT("UIColosseumTeamFormationCell::SetUp");
}
