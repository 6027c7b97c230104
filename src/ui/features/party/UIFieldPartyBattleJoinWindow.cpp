#include "UIFieldPartyBattleJoinWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFieldPartyBattleJoinWindow::SetupPartyBattleJoinWindow(std::uint32_t, std::uint32_t, std::uint32_t,
                                                              std::uint64_t) {
    NOT_BUILT("UIFieldPartyBattleJoinWindow::SetupPartyBattleJoinWindow");
}

COMPONENT(UIFieldPartyBattleJoinWindow);
