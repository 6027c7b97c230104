#include "UICardSellConfirmWindow.h"

#include "UICardSell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIConfirmSellGoldOverflowDialog.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardSellConfirmWindow);

using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;

void UICardSellConfirmWindow::Setup(const Cards& sellInfos) {
    sellCardInfos_ = sellInfos;
    table->Show(sellInfos);
    const std::uint64_t price = UICardSell::PriceOf(sellInfos), gold = ItemInventoryModel::Get().GetGoldCount(),
                        limit = ItemInventoryModel::GoldLimit();
    const std::uint64_t room = limit - std::min(gold, limit);
    goldOverflowCount_ = static_cast<std::uint32_t>(price - std::min(price, room));
    sellPriceLabel->text = FormatText("{0:#,0}", price);
    sellPriceLabel->color = goldOverflowCount_ ? overflowSellPriceLabelColor : normalSellPriceLabelColor;
}

void UICardSellConfirmWindow::OnShown() {
    Follow(InventoryRequests::Get().OnRecvSellItem, &UICardSellConfirmWindow::OnRecvSellItem);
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

// The cards go once: what is asked again is refused by the overlay of the first time.
void UICardSellConfirmWindow::Sell() {
    if (!sellCardInfos_.empty())
        InventoryRequests::Get().SendSellItem(sellCardInfos_);
}

void UICardSellConfirmWindow::OnRecvSellItem(std::uint32_t result) {
    if (result)
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("PACKAGESELL_ERRORDIALOG"));
    Close();
}
