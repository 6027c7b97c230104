#include "UICardSellConfirmWindow.h"

#include "UICardSell.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIConfirmSellGoldOverflowDialog.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardSellConfirmWindow);

using Norwend::Models::Answer;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;

void UICardSellConfirmWindow::Setup(const Cards& sellInfos) {
    sellCardInfos_ = sellInfos;
    table->Show(sellInfos);
    const std::uint64_t price = UICardSell::PriceOf(sellInfos), gold = ItemInventoryModel::Get().GetGoldCount(),
                        limit = ItemInventoryModel::GoldLimit();
    const std::uint64_t room = limit - std::min(gold, limit);
    goldOverflowCount_ = static_cast<std::uint32_t>(price - std::min(price, room));
    sellPriceLabel->text = AmountText(price);
    sellPriceLabel->color = goldOverflowCount_ ? overflowSellPriceLabelColor : normalSellPriceLabelColor;
}

void UICardSellConfirmWindow::OnHidden() {
    sellCardInfos_.clear();
}

void UICardSellConfirmWindow::OnClickConfirm() {
    if (!goldOverflowCount_)
        return Sell();
    WindowManager::CreateAndOpen<
        UIConfirmSellGoldOverflowDialog>(WindowManager::WindowAction<
                                         UIConfirmSellGoldOverflowDialog>(this, [this](UIConfirmSellGoldOverflowDialog&
                                                                                           dialog) {
        dialog.Setup({this, &UICardSellConfirmWindow::Sell}, {}, ItemInventoryModel::GoldLimit(), goldOverflowCount_);
    }));
}

void UICardSellConfirmWindow::Sell() {
    if (!sellCardInfos_.empty())
        Start(SellRoutine());
}
Routine UICardSellConfirmWindow::SellRoutine() {
    const Answer answer = InventoryRequests::SendSellItem(sellCardInfos_);
    co_await answer;
    answer.Worked({}, "PACKAGESELL_ERRORDIALOG");
    Close();
}
