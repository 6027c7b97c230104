#include "UIColosseumTeamFormation.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIColosseumTeamFormation);

void UIColosseumTeamFormation::Setup(UIColosseumTeamFormationCharacterList&, std::uint64_t, MenuType, Mode,
                                     const Characters&) {
    NOT_BUILT("UIColosseumTeamFormation::Setup");
}
void UIColosseumTeamFormation::SetupColosseumNpcId(std::uint32_t) {
    NOT_BUILT("UIColosseumTeamFormation::SetupColosseumNpcId");
}
void UIColosseumTeamFormation::EndEdit() {
    NOT_BUILT("UIColosseumTeamFormation::EndEdit");
}
