#include "UIFlagGachaAnnounceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIFlagGachaAnnounceWindow);

void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Network::mission_protocol::preparation_lottery_pack&) {
    NOT_BUILT("UIFlagGachaAnnounceWindow::SetUp");
}
void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Models::ShopModel::Item&, std::uint32_t) {
    NOT_BUILT("UIFlagGachaAnnounceWindow::SetUp");
}
