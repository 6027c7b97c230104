#include "UILotteryUnlockWindow.h"

#include "UILotteryWindow.h"
#include "engine/ComponentType.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryUnlockWindow);

void UILotteryUnlockWindow::GoToLottery(std::uint64_t lotteryCode) {
    if (Norwend::Models::NorwendFacilityInstallModel::Get().Granted().IsLotteryFacility)
        UILotteryWindow::OpenNorwendLotteryWindow(lotteryCode);
    else
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
}
void UILotteryUnlockWindow::OnClickOpenLottery() {
    Close();
    GoToLottery();
}
