#pragma once
#include "ui/windows/WindowBase.h"

// Lotteries are open to the player from now on.
class UILotteryUnlockWindow : public WindowBase {
public:
    // To a lottery, or to the place on board where its facility is still missing.
    static void GoToLottery(std::uint64_t lotteryCode = 0);

private:
    void OnClickOpenLottery();
    void OnClose() { Close(); }
    Handler onClickOpenLottery_{"OnClickOpenLottery", this, &UILotteryUnlockWindow::OnClickOpenLottery};
    BackHandler onClose_{"OnClose", this, &UILotteryUnlockWindow::OnClose};
};
