#include "UITeamFormationViewWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UITeamFormationViewWindow::Setup(const std::vector<Norwend::Models::BattleFormationTeam>& /*teams*/,
                                      const std::vector<Norwend::Zoz::FormationCharacterHpData>& /*hpData*/,
                                      const std::vector<std::uint32_t>& /*bpList*/) {
    NOT_BUILT("UITeamFormationViewWindow::Setup");
}
void UITeamFormationViewWindow::SetupCharaCountLabel(bool /*active*/, std::uint32_t /*current*/,
                                                     std::uint32_t /*max*/) {
    NOT_BUILT("UITeamFormationViewWindow::SetupCharaCountLabel");
}

COMPONENT(UITeamFormationViewWindow);
