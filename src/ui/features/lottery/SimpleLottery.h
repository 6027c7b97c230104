#pragma once
#include "UILotteryChest.h"
#include "protocol/lottery_result_struct.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;

// A small draw that the server runs: this window waits for what it gives.
class UISimpleLotteryWindow : public WindowBase {
public:
    using Results = std::vector<Norwend::Network::mission_protocol::lottery_result_struct>;

private:
    void OnShown() override;
    void OnClickButton();
    void OnRecvResponcePullLottery();
    void OnRecvLotteryResult(std::uint32_t lotteryCode, std::uint32_t count, const Results& results);
    void OnClickClose();
    Handler onClickButton_{"OnClickButton", this, &UISimpleLotteryWindow::OnClickButton};
    BackHandler onClickClose_{"OnClickClose", this, &UISimpleLotteryWindow::OnClickClose};
};

// A chest over the whole screen, which waits for a tap. What was in it is told in a window; then the draw is there
// again.
class SimpleLotteryResult : public NorwendBehaviour {
public:
    void Play(const UISimpleLotteryWindow::Results& results);

private:
    void OnShown() override;
    void OnTap() { isTreasureBoxOpen_ = true; }
    Routine Show(UISimpleLotteryWindow::Results results);
    Bound<UILotteryChest> chest{"chest"};
    bool isTreasureBoxOpen_ = false;
};

class UISimpleLotteryItemCell : public NorwendBehaviour {
public:
    Bound<UIIcon> itemIcon{"itemIcon"};
    Bound<Label> itemName{"itemName"}, itemNum{"itemNum"};
};

// Up to three things that such a draw has given.
class UISimpleLotteryItemWindow : public WindowBase {
public:
    void Init(const UISimpleLotteryWindow::Results& results);

private:
    void OnClickClose();
    BoundList<UISimpleLotteryItemCell> itemCellList{"itemCellList", 3};
    BackHandler onClickClose_{"OnClickClose", this, &UISimpleLotteryItemWindow::OnClickClose};
};
