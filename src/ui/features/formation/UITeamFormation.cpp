#include "UITeamFormation.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UITeamFormation);

void UITeamFormation::Refresh() {
    NOT_BUILT("UITeamFormation::Refresh");
}
void UITeamFormation::SetUp(UITeamFormationCharacterList&, const Task&) {
    NOT_BUILT("UITeamFormation::SetUp");
}
void UITeamFormation::EndEdit() {
    NOT_BUILT("UITeamFormation::EndEdit");
}
std::uint32_t UITeamFormation::RegularTeamFormationBattleId() const {
    return NOT_BUILT("UITeamFormation::RegularTeamFormationBattleId");
}
