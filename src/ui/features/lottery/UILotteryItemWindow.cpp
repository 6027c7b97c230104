#include "UILotteryItemWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UILotteryItemWindow::Setup(
    const NorwendData::INorwendItemData& /*ticket*/,
    const std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>& /*items*/,
    std::uint32_t /*count*/) {
    NOT_BUILT("UILotteryItemWindow::Setup");
}

COMPONENT(UILotteryItemWindow);
