#include "UICardSell.h"

#include "UICardSellConfirmWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CardData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardSell);

std::uint64_t UICardSell::PriceOf(const Cards& cards) {
    std::uint64_t price = 0;
    for (const auto& card : cards)
        price += NorwendData::OrEmpty(card->Data).salePrice;
    return price;
}

void UICardSell::Setup(const Cards& cards) {
    cards_ = cards;
    table->Show(cards);
    const std::uint64_t price = PriceOf(cards);
    sellPriceLabel->text = AmountText(price);
    sellPriceLabel->color = Norwend::Models::ItemInventoryModel::Get().IsSellable(price) ? normalSellPriceLabelColor
                                                                                         : overflowSellPriceLabelColor;
    UIUtility::EnableButton(sellButton, !cards.empty());
}

void UICardSell::OnTapSell() {
    if (!cards_.empty())
        WindowManager::CreateAndOpen<UICardSellConfirmWindow>(
            [cards = cards_](UICardSellConfirmWindow& window) { window.Setup(cards); });
}
