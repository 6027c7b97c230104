#include "UIBoxLotteryWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBoxLotteryWindow);

void UIBoxLotteryWindow::OpenFor(std::uint32_t boxCode) {
    WindowManager::CreateAndOpen<UIBoxLotteryWindow>(WindowIndex::BoxLotteryWindow, {},
                                                     [boxCode](UIBoxLotteryWindow& window) { window.Setup(boxCode); });
}

void UIBoxLotteryWindow::Setup(std::uint32_t) {
    NOT_BUILT("UIBoxLotteryWindow::Setup");
}
