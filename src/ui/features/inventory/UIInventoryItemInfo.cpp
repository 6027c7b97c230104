/*
 * Shows one thing of the inventory and sells a chosen number of it. SetUp keeps the item and its
 * data, starts the count at what can be sold without losing gold, and shows the price; each later
 * change of the count comes back to ShowPrice. A click on the sell button asks first, and then
 * Sell sends the request and closes the window if it worked.
 */
#include "UIInventoryItemInfo.h"

#include "SaleQuestions.h"
#include "UIInventoryCellBase.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::Answer;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;

COMPONENT(UIInventoryItemInfo);

void UIInventoryItemInfo::SetUp(const ItemInfo& item, std::uint32_t count) {
    const auto parameter = UIInventoryCellBase::ParameterOf(item);
    itemInventoryInfo_ = item;
    itemData_ = parameter.Data;
    // The window closes before any label is filled, but both fields are already overwritten by
    // then.
    if (!itemData_)
        return Close();
    // A thing with a serial shows how many of its code are owned; with serial 0 the given count is
    // shown.
    const bool isSingle = item->Serial != 0;
    itemNameLabel->text = itemData_.Name.Str();
    itemDescriptionLabel->text = itemData_.Description.Str();
    itemCountLabel->text =
        AmountText(isSingle ? ItemInventoryModel::Get().GetPossessionCount(item->ItemCode) : static_cast<int>(count));
    itemIcon->ShowLevel = parameter.Level.has_value();
    itemIcon->SetupWithLevel(itemData_, static_cast<int>(parameter.Level.value_or(0)));

    // As many as there is room for their gold.
    const std::int64_t price = itemData_.SalePrice;
    // A negative price counts as 0; otherwise the cast to unsigned would turn it into a huge sum.
    const auto all = static_cast<std::uint64_t>(std::max<std::int64_t>(price, 0) * count);
    const std::uint64_t lost = SaleQuestions::LostGold(all);
    const int most = static_cast<int>(count);
    // With a price of 100, a count of 10 and 250 gold lost, the start is (1000 - 250) / 100 = 7.
    // The division is reached only when gold would be lost.
    sellCount->Setup(0, most, lost ? static_cast<int>((all - lost) / static_cast<std::uint64_t>(price)) : most);
    // The direct call below shows the price for the start value.
    sellCount->OnChange = {this, [this](int) { ShowPrice(); }};
    ShowPrice();
}

std::uint64_t UIInventoryItemInfo::Price() const {
    return static_cast<std::uint64_t>(std::max<std::int64_t>(itemData_.SalePrice, 0) * sellCount->Count());
}
void UIInventoryItemInfo::ShowPrice() {
    // Losing gold is shown by colour and caution but doesn't stop the sale; the button depends on
    // the count alone.
    const bool isTooMuch = SaleQuestions::LostGold(Price()) != 0;
    sellPriceLabel->text = AmountText(Price());
    UIUtility::SetLabelColor(sellPriceLabel, isTooMuch ? maxColor : normalColor);
    UIUtility::SetActive(overLimitCautionLabel, isTooMuch);
    UIUtility::EnableButton(sellItemButton, sellCount->Count() > 0);
}

// ---- Selling

void UIInventoryItemInfo::OnClickSell() {
    if (sellCount->Count())
        SaleQuestions::Confirm(*itemInventoryInfo_, itemData_.Rarity, Price(), {this, [this] { Start(Sell()); }});
}
Routine UIInventoryItemInfo::Sell() {
    const Answer answer =
        InventoryRequests::SendSellItem(*itemInventoryInfo_, static_cast<std::uint32_t>(sellCount->Count()));
    // If the request is refused the window stays open with its count.
    co_await answer;
    if (answer.Worked())
        Close();
}
