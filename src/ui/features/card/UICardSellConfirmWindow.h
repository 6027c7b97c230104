#pragma once
#include "UICardGrid.h"
#include "ui/windows/WindowBase.h"

// Sells cards, once the player has seen them again and knows of gold that he can't hold.
class UICardSellConfirmWindow : public WindowBase {
public:
    using Cards = UICardGrid::Cards;
    Bound<UICardGrid> table{"table"};
    Bound<Label> sellPriceLabel{"sellPriceLabel"};
    Setting<Color> normalSellPriceLabelColor{"normalSellPriceLabelColor"},
        overflowSellPriceLabelColor{"overflowSellPriceLabelColor", {1, 0, 0, 1}};

    void Setup(const Cards& sellInfos);

private:
    void OnHidden() override;
    void OnClickConfirm();
    void OnClickClose() { Close(); }
    void Sell();
    Routine SellRoutine();
    Handler onClickConfirm_{"OnClickConfirm", this, &UICardSellConfirmWindow::OnClickConfirm};
    BackHandler onClickClose_{"OnClickClose", this, &UICardSellConfirmWindow::OnClickClose};
    Cards sellCardInfos_;
    std::uint32_t goldOverflowCount_ = 0;  // what the player can't hold any more
};
