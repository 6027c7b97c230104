/*
 * Weighs the price of an offer against what the player owns and decides what the pay button does.
 * Setup and UpdateItemTotalCost store the price and count and then run Refresh, which also runs on
 * inventory updates. Refresh stores the stock in owned_, and the click and GetMaxPurchasesCount
 * work from that stored number. A covered total calls OnSelectedBuyItem; a short one leads to more
 * of the currency or does nothing.
 */
#include "UIPurchaseConfirmButtons.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/widgets/UICostView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIPurchaseConfirmButtons);

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// What the player can get more of on the spot.
struct UIPurchaseConfirmButtons::Currency {
    std::int32_t token;
    const char* name;
    bool isAskedFor;  // before the way leads elsewhere
    // Gold passes the missing amount on, the entry for stones ignores it.
    void (*obtain)(std::uint64_t missing);
};
// The match is on the token, so different codes with the same token share an entry. The table is
// static, so the pointer stays valid for a dialog that is answered later.
const UIPurchaseConfirmButtons::Currency* UIPurchaseConfirmButtons::ObtainableCurrency() const {
    static constexpr Currency kCurrencies[] = {
        {Token::stone, "DIC_CMN_STONE", true,
         [](std::uint64_t) { UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone); }},
        {Token::gold, "DIC_CMN_GOLD", false, UISellGoldItemWindow::OpenSellGoldItemWindow}};
    for (const Currency& currency : kCurrencies)
        if (currency.token == DataUtility::ToCodeToken(costItem_.Code))
            return &currency;
    return nullptr;
}

void UIPurchaseConfirmButtons::Setup(std::uint64_t costItemCode, std::uint32_t itemCost) {
    costItem_ = ItemTableHelper::GetItemData(costItemCode, true);
    itemCost_ = itemCost;
    count_ = 1;
    Refresh();
}
void UIPurchaseConfirmButtons::OnShown() {
    Follow(Model::Get().OnInventoryUpdated, &UIPurchaseConfirmButtons::Refresh);
}
void UIPurchaseConfirmButtons::UpdateItemTotalCost(std::uint32_t count) {
    count_ = count;
    Refresh();
}

std::optional<std::uint32_t> UIPurchaseConfirmButtons::GetMaxPurchasesCount() const {
    // Keeps the division below from dividing by zero. It rounds down: 250 owned at a price of 100
    // give 2.
    if (!itemCost_)
        return {};
    return static_cast<std::uint32_t>(owned_ / itemCost_);
}

// What is sold for paid stones alone can't be had for others.
void UIPurchaseConfirmButtons::Refresh() {
    const auto& inventory = Model::Get();
    const bool isPaid = DataUtility::IsPaymentStone(costItem_.Code);
    const bool isStone = DataUtility::ToCodeToken(costItem_.Code) == Token::stone;
    // A negative count has to become 0 before the cast, or it would turn into a huge unsigned
    // stock that covers any price.
    owned_ = isPaid ? inventory.GetPaymentStoneCount()
                    : static_cast<std::uint64_t>(std::max(inventory.GetPossessionCount(costItem_.Code), 0));
    costView->SetCostIcon(costItem_.Icon, isPaid);
    costView->SetPossessionIcon(costItem_.Icon, isPaid);
    costView->SetPossessionNum(static_cast<std::int64_t>(owned_));
    costView->SetCostNum(static_cast<std::int64_t>(Total()));
    UIUtility::SetActive(currencyLabel, itemCost_ && !ObtainableCurrency());
    currencyLabel->text = FormatText(TextOf("DIC_CMN_ITEM_MEANS"), costItem_.Name.Str(), costItem_.Description.Str());

    // The subtraction below is used only when this holds, so it can't wrap. With 250 owned, a
    // price of 100 and a count of 3, the total is 300 and 50 are missing.
    const bool isShort = owned_ < Total();
    const auto* obtainable = isShort ? ObtainableCurrency() : nullptr;
    confirmLabel->text = isShort ? FormatText(TextOf("DIC_PURCHASE_CONFIRM_NOT_HAVE_FORMAT"), Total() - owned_)
                                 : TextOf("DIC_PURCHASE_CONFIRM_HAVE");
    buyItemButtonLabel->text = TextOf(obtainable ? obtainable->name : "DIC_CMN_OK");
    // When short, the button works only as the way to more. Otherwise a count of 0 turns it off,
    // since any stock covers a total of 0.
    UIUtility::EnableButton(buyItemButton, isShort ? obtainable != nullptr : count_ > 0);

    UIUtility::SetActive(classificationLabel, isStone && !isPaid);
    classificationLabel->text = inventory.GetStoneClassificationText();
    UIUtility::SetActive(usePriorityLabel, isStone);
    usePriorityLabel->text = TextOf(isPaid ? "DIC_PURCHASE_PAYMENT_STONE_DESCRIPTION" : "DIC_PURCHASE_SUB_DESCRIPTION");
}

void UIPurchaseConfirmButtons::OnClickBuyItemButton() {
    if (owned_ >= Total())
        return OnSelectedBuyItem();
    const auto* currency = ObtainableCurrency();
    if (!currency)
        return;
    // Worked out now and copied into the callback, so the answer uses the amount at the time of
    // the click even if Refresh changes owned_ meanwhile.
    const std::uint64_t missing = Total() - owned_;
    if (!currency->isAskedFor)
        return currency->obtain(missing);
    // The texts take different numbers: with 250 of 300 the first gets 250 and 300, the second 250
    // and 50.
    const std::string text = DataUtility::IsPaymentStone(costItem_.Code)
                                 ? FormatText(TextOf("DIC_CMN_PAYMENT_STONE_NOT_ENOUGH_FORMAT"), owned_, Total())
                                 : FormatText(TextOf("DIC_SHOP_NOT_ENOUGH_CURRENCY_MESSAGE_FORMAT"),
                                              TextOf(currency->name), owned_, missing);
    CommonDialogManager::Open_OkCancel(text, {this, [=] { currency->obtain(missing); }});
}
