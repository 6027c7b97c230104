#include "UILotteryPointShopWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

void UILotteryPointShopWindow::OpenWindow(std::uint32_t, std::uint32_t,
                                          const Norwend::Network::mission_protocol::calender_struct&,
                                          const Callback<>&) {
    NOT_BUILT("UILotteryPointShopWindow::OpenWindow");
    WindowManager::CreateAndOpen(WindowIndex::LotteryPointShopWindow);
}

COMPONENT(UILotteryPointShopWindow);
