#include "UISubscriptionInfoWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/SubscriptionBoostData.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/SubscriptionDistributeData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Offers.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UISubscriptionInfoWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

static std::uint64_t Now() {
    return Norwend::GameTime::Now().ConvertToServerTime() / 1000;
}

void UISubscriptionInfoWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
}

// ---- What the player has

const UISubscriptionInfoWindow::Subscription* UISubscriptionInfoWindow::FromCache(std::uint64_t code) const {
    const auto found = std::find_if(cache_.begin(), cache_.end(), [=](const auto& one) { return one.code == code; });
    return found == cache_.end() ? nullptr : &*found;
}
bool UISubscriptionInfoWindow::IsSubscribing(const NorwendData::SubscriptionData& data) const {
    const auto* own = FromCache(data.code);
    return own && own->activated_at <= Now() && Now() <= own->ended_at;
}
bool UISubscriptionInfoWindow::IsPurchaseablePeriod(const NorwendData::SubscriptionData& data) const {
    if (!data.shopItem)
        return false;
    const std::uint64_t from = data.shopItem->activateAt, until = data.shopItem->expiredAt;
    const auto* own = FromCache(data.code);
    return (!from && !until) || (own && from <= Now() && Now() <= until && own->nextactivated_at <= Now());
}

void UISubscriptionInfoWindow::Setup(const Subscriptions& subscriptions, const Offers& purchasable) {
    cache_ = subscriptions;
    std::erase_if(cache_, [](const auto& one) { return !SubscriptionTableHelper::GetSubscriptionData(one.code); });
    purchasable_ = purchasable;
    if (cache_.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_NOT_PURCHASABLE_SUBSCRIPTION_PACK"), {this, &Me::Close});
    const auto first = std::find_if(cache_.begin(), cache_.end(),
                                    [](const auto& one) { return one.activated_at < one.nextactivated_at; });
    current_ = SubscriptionTableHelper::GetSubscriptionData(first == cache_.end() ? cache_.front().code : first->code);
    ShowTabs();
    ShowSubscriptionData();
    BadgeManager::SaveSubscriptionHash();
}

void UISubscriptionInfoWindow::ShowTabs() {
    std::vector<Data> packs;
    for (const auto& own : cache_) {
        const auto data = SubscriptionTableHelper::GetSubscriptionData(own.code);
        const bool isOffered =
            data->shopItem && std::any_of(purchasable_.begin(), purchasable_.end(), [&](const auto& offer) {
                return offer->shopItemCode == data->shopItem->shopItemCode;
            });
        if (data->shopItem && (own.activated_at < own.nextactivated_at || isOffered) &&
            (IsSubscribing(*data) || IsPurchaseablePeriod(*data)))
            packs.push_back(data);
    }
    tabs_.Show(tabGrid, tabTemplate, packs, [this](UISubscriptionInfoTab& tab, Data data) {
        using State = SubscriptionModel::TabState;
        tab.Setup(IsSubscribing(*data) ? State::Subscribing : State::Purchasable, data, data == current_,
                  {this, &Me::OnClickTabCell});
    });
}
void UISubscriptionInfoWindow::OnClickTabCell(Data data) {
    if (data == current_)
        return;
    current_ = data;
    ShowTabs();
    ShowSubscriptionData();
}

// ---- One of them

void UISubscriptionInfoWindow::ShowSubscriptionData() {
    const bool isActive = IsSubscribing(*current_);
    const auto boosts = SubscriptionTableHelper::GetSubscriptionBoostsData(current_->code);
    UIUtility::SetActive(activeRoot, isActive);
    UIUtility::SetActive(purchasableRoot, !isActive);
    buffHeaderLabel->text =
        TextOf(isActive ? "DIC_SUBSCRIPTION_ACTIVE_BUFF_HEADER" : "DIC_SUBSCRIPTION_PURCHASABLE_PACK_HEADER");
    UIUtility::SetActive(packDescriptionLabel, !isActive);
    packDescriptionLabel->text = OrEmpty(current_->shopItem).description.Str();
    UIUtility::SetActive(noActiveBuffMessage, isActive && boosts.empty());
    buffs_.Show(buffGrid, buffTemplate, boosts,
                [](UISubscriptionActiveBuffCell& cell, const auto& boost) { cell.Setup(boost); });
    UIUtility::SetActive(remainingTime, !boosts.empty());  // it is theirs
    if (isActive)
        remainingTime->Set(FromCache(current_->code)->ended_at);
    else
        ShowPrice();
    ShowCurrency();
    ShowDistributionDays();
}

void UISubscriptionInfoWindow::ShowPrice() {
    const auto& offer = OrEmpty(current_->shopItem);
    packIcon->Setup(offer);
    priceLabel->text = AmountText(offer.priceCount);
    priceIcon->Set(OrEmpty(StackedItemTableHelper::GetStackItem(offer.priceCode)).icon);
    UIUtility::SetActive(paymentStoneMark, DataUtility::IsPaymentStone(offer.priceCode));
}
// Gold and stones are always told, with the way to more of them.
void UISubscriptionInfoWindow::ShowCurrency() {
    const std::uint64_t code = current_ ? OrEmpty(current_->shopItem).priceCode : 0;
    const std::int32_t token = DataUtility::ToCodeToken(code);
    UIUtility::SetActive(currencyRoot, code && token != Token::stone && token != Token::gold);
    currencyCountLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(code));
    currencyIcon->Set(OrEmpty(StackedItemTableHelper::GetStackItem(code)).icon);
}

// ---- Day by day: what is still to come stands first

std::vector<UISubscriptionInfoWindow::Day> UISubscriptionInfoWindow::DaysOf(
    const NorwendData::SubscriptionData& data) const {
    const auto* own = FromCache(data.code);
    const bool isActive = IsSubscribing(data);
    std::vector<Day> days;
    for (const auto& row : SubscriptionTableHelper::GetSubscriptionDistributesData(data.code)) {
        auto day = std::find_if(days.begin(), days.end(), [&](const Day& one) { return one.day == row.day; });
        if (day == days.end())
            day = days.insert(day, {.day = row.day,
                                    .isNextReceive = own && row.day == own->nowday + (isActive ? 1 : 0),
                                    .isReceived = isActive && own->nowday >= row.day});
        day->items.push_back(row);
    }
    std::stable_sort(days.begin(), days.end(), [](const Day& a, const Day& b) {
        return std::pair(a.isReceived, a.day) < std::pair(b.isReceived, b.day);
    });
    return days;
}
void UISubscriptionInfoWindow::ShowDistributionDays() {
    const auto days = DaysOf(*current_);
    UIUtility::SetActive(noDistributionMessage, days.empty());
    days_.Show(
        *distributionTable, distributionTemplate, days,
        [](UISubscriptionDistributeCell& cell, const Day& day) { cell.Setup(day); }, ListOf(current_->code));
}

// ---- Buying

void UISubscriptionInfoWindow::OnClickBuyButton() {
    if (!current_)
        return;
    if (!IsPurchaseablePeriod(*current_))
        return CommonDialogManager::Open_Ok(TextOf("DIC_SUBSCRIPTION_BUY_ERROR_2"), {this, &Me::Close});
    WindowManager::CreateAndOpen<UIPurchaseConfirmDialog>(
        WindowIndex::PurchaseConfirmDialog1, {},
        {this, [this, data = current_](UIPurchaseConfirmDialog& dialog) {
             dialog.SetUp(*data);
             dialog.confirmCallback = {this, [this, data](int) { Start(Buy(data->shopItem->shopItemCode)); }};
         }});
}
Routine UISubscriptionInfoWindow::Buy(std::uint32_t shopItemCode) {
    const auto answer = SubscriptionModel::Buy(shopItemCode);
    co_await answer;
    if (!answer.Worked({}, "DIC_SUBSCRIPTION_BUY_ERROR_1")) {
        co_await Until([] { return !CommonDialogManager::IsCommonDialogOpened(); });
        if (answer.HasCome())
            Close();
        co_return;
    }
    const Subscription& data = std::get<2>(*answer);
    const auto bought = SubscriptionTableHelper::GetSubscriptionData(data.code);
    if (!bought)
        co_return;
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_SUBSCRIPTION_BUY_CONFIRM"), OrEmpty(bought->shopItem).name.Str()));
    SubscriptionModel::SavePopupPrefs(data.code, false);
    const auto own = std::find_if(cache_.begin(), cache_.end(), [&](const auto& one) { return one.code == data.code; });
    if (own == cache_.end())
        cache_.push_back(data);
    else
        *own = data;
    current_ = bought;
    ShowTabs();
    ShowSubscriptionData();
}

void UISubscriptionInfoWindow::OnClickHelpPage() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(url));
}
