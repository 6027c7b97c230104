/*
 * Keeps the list of subscriptions in step with the server's answers and offers those that have run
 * out in a pop-up. ExpiredSubScriptionPopup collects candidates in expired_ and asks for the
 * subscription shop; OnShopOpened recognises the answer and either goes on to ShowPopup or puts
 * the candidates into notOnSale_. CountAsOffered then writes flags to the device's preferences,
 * which keep the same subscriptions from being collected again. isAskingShop_ ties request and
 * answer together, so it has to be set before the request goes out.
 */
#include "SubscriptionModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/MyPlayerPrefs.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Offers.h"
#include "masterdata/lookups/Shops.h"
#include "models/shop/ShopModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/shop_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;

SubscriptionModel::SubscriptionModel() {
    On(&DispatcherClient::A2C_response_subscription_list, &SubscriptionModel::OnList);
    On(&DispatcherClient::A2C_response_buy_subscription, &SubscriptionModel::OnBought);
    On(&DispatcherClient::A2C_notify_update_boost, &SubscriptionModel::OnBoosts);
    On(&DispatcherClient::A2C_response_open_shop, &SubscriptionModel::OnShopOpened);
}

void SubscriptionModel::SendRequestSubscriptionList() {
    Send([](SenderClient& sender) { sender.C2A_request_subscription_list(0); });
}
AnswerOf<std::uint32_t, std::uint64_t, const subscription_data_struct&> SubscriptionModel::Buy(
    std::uint32_t shopItemCode) {
    return AskFor(&DispatcherClient::A2C_response_buy_subscription,
                  [=](SenderClient& sender) { sender.C2A_request_buy_subscription(shopItemCode); });
}
void SubscriptionModel::OnBought(std::uint32_t result, std::uint64_t code, const Subscription& data) {
    Answered();
    if (result == enum_result_state::success) {
        // The list keeps one entry for a code: buying again overwrites the old entry with the new
        // times. The event below is raised after this, so listeners find the list up to date, and
        // it is raised for failures too.
        const auto owned = std::find_if(Subscriptions.begin(), Subscriptions.end(),
                                        [&](const Subscription& other) { return other.code == data.code; });
        if (owned == Subscriptions.end())
            Subscriptions.push_back(data);
        else
            *owned = data;
    }
    OnRecvBuySubScription.Raise(result, code, data);
}

// ---- What this device remembers of each subscription: one bit, thirty to a number

namespace {

constexpr const char* PopupFlagKey = "SUBSCRIPTION_POPUP_FLAGS_";                 // it was offered
constexpr const char* AlreadyPopupFlagKey = "SUBSCRIPTION_ALREADY_POPUP_FLAGS_";  // the player has had it, or could
constexpr const char* RepurchasableFlagKey = "SUBSCRIPTION_REPURCHASABLE_VISIBLE_BADGE";
// Code 65 is kept in word 65 / 30 = 2, at bit 65 % 30 = 5. Another value here would make flags
// already saved on a device be read for the wrong codes.
constexpr std::uint64_t SeparationCount = 30;

std::string WordOf(const char* key, std::uint64_t code) {
    return key + std::to_string(code / SeparationCount);
}
bool LoadPrefs(const char* key, std::uint64_t code) {
    // The remainder is taken first, then the shift, then the mask, so this needs no brackets.
    return MyPlayerPrefs::GetLong(WordOf(key, code)) >> code % SeparationCount & 1;
}
void SavePrefs(const char* key, std::uint64_t code, bool value) {
    const std::int64_t bit = std::int64_t{1} << code % SeparationCount;
    // The whole word is read and written back, because it also holds the flags of the neighbouring
    // codes.
    const std::int64_t word = MyPlayerPrefs::GetLong(WordOf(key, code));
    MyPlayerPrefs::SetLong(WordOf(key, code), value ? word | bit : word & ~bit);
}

}  // namespace

void SubscriptionModel::SavePopupPrefs(std::uint64_t subscriptionCode, bool value) {
    SavePrefs(PopupFlagKey, subscriptionCode, value);
}
bool SubscriptionModel::IsRePurchasableVisibleBadge() {
    return MyPlayerPrefs::GetInt(RepurchasableFlagKey) > 0;
}
void SubscriptionModel::SetIsRePurchasableVisibleBadge(bool isVisible) {
    if (isVisible != IsRePurchasableVisibleBadge())
        MyPlayerPrefs::SetInt(RepurchasableFlagKey, isVisible);
}

// ---- Offers

static bool IsActivated(const SubscriptionModel::Subscription& subscription, std::uint64_t now) {
    // The start is exclusive and the end inclusive: activated at 100 with the next activation at
    // 200, it is active from 101 to 200. An entry without a code doesn't count as active.
    return subscription.code && subscription.activated_at < now && subscription.nextactivated_at >= now;
}

static const NorwendData::IconData& AnnounceIconOf(const NorwendData::SubscriptionData& row) {
    return OrEmpty(OrEmpty(row.shopItem).announceIcon);
}
// All that are due count as offered with the first one that has a picture, but only once that is shown.
void SubscriptionModel::ExpiredSubScriptionPopup() {
    // Divided by 1000 to bring the clock to the scale of activated_at and nextactivated_at.
    const std::uint64_t now = GameTime::Now().ConvertToServerTime() / 1000;
    expired_.clear();
    for (const Subscription& subscription : Subscriptions) {
        const std::uint64_t code = subscription.code;
        // Active ones and those already offered are passed over, but marked as known, so that a
        // later offer shows their own picture instead of the one for a new line-up. The offered
        // flag holds until SavePopupPrefs clears it.
        if (IsActivated(subscription, now) || LoadPrefs(PopupFlagKey, code)) {
            SavePrefs(AlreadyPopupFlagKey, code, true);
            continue;
        }
        const auto row = SubscriptionTableHelper::GetSubscriptionData(code);
        // The first entry must have a picture, because ShowPopup draws that one; those without can
        // only follow it. Of A without, B with and C without a picture, the list becomes B, C.
        if (row && !notOnSale_.contains(code) && (!expired_.empty() || !AnnounceIconOf(*row).IsEmpty()))
            expired_.push_back(code);
    }
    if (expired_.empty())
        return;
    isAskingShop_ = true;
    ShopModel::Get().RequestOpenShop(GameSettingsHelper::SubScriptionShopCode());
}

// The answer may be that of another shop which was opened meanwhile. One that names nothing is of the last one.
static bool IsOfSubscriptionShop(const NorwendData::ShopTabLineUpItemData& item) {
    return OrEmpty(ShopTabLineUpTableHelper::GetShopTabLineUpData(item.tabCode)).shopCode ==
           GameSettingsHelper::SubScriptionShopCode();
}
void SubscriptionModel::OnShopOpened(std::uint32_t result, const Shop& shop) {
    if (!isAskingShop_)
        return;
    Purchasable purchasable;
    bool isOfSubscriptionShop = false, isOfAnother = false;
    for (const auto& tab : shop.tabs)
        for (const auto& item : tab.items) {
            // Items without a row in the tables tell nothing about which shop this is, so they
            // count for neither side.
            const auto row = ShopTabLineUpItemTableHelper::Get(static_cast<std::uint32_t>(item.shopitemcode));
            if (!row)
                continue;
            if (!IsOfSubscriptionShop(*row)) {
                isOfAnother = true;
                continue;
            }
            isOfSubscriptionShop = true;
            // An item is left out only when it has a limit, is to be hidden once sold out, and the
            // limit is reached. With a limit of 1 and one bought it goes; without hideIfSoldout it
            // stays, and a limit of 0 means there is none.
            if (!row->hideIfSoldout || !row->sellLimit || item.buy_count < row->sellLimit)
                purchasable.push_back(row);
        }
    const bool isOfLast = ShopModel::Get().CurrentShopCode == GameSettingsHelper::SubScriptionShopCode();
    // Leaves isAskingShop_ set, so the model goes on waiting for the right answer. An answer
    // without known items is accepted only if the current shop is the subscription shop.
    if (!isOfSubscriptionShop && (isOfAnother || !isOfLast))
        return;
    isAskingShop_ = false;
    // If the request failed or the shop listed none of its items, the candidates are barred in
    // memory only. Sold-out items still count as listed, so ShowPopup may get an empty list.
    if (isOfSubscriptionShop && result == enum_result_state::success)
        ShowPopup(purchasable);
    else
        notOnSale_.insert(expired_.begin(), expired_.end());
}

void SubscriptionModel::CountAsOffered() {
    // The exchange empties expired_ first, so a second call writes nothing.
    for (const std::uint64_t code : std::exchange(expired_, {})) {
        SavePrefs(PopupFlagKey, code, true);
        SavePrefs(AlreadyPopupFlagKey, code, true);
    }
}

void SubscriptionModel::ShowPopup(const Purchasable& purchasable) {
    // expired_ may have been emptied by CountAsOffered, or its first code may have no row; then no
    // pop-up opens.
    const auto row = expired_.empty() ? nullptr : SubscriptionTableHelper::GetSubscriptionData(expired_.front());
    if (!row)
        return;
    const bool isKnown = LoadPrefs(AlreadyPopupFlagKey, row->code);
    // A copy, so that the type and code set below don't change the table's own icon.
    popupIcon_ = OrEmpty(row->popupIcon);
    popupIcon_.type = isKnown ? AnnounceIconOf(*row).type : GameSettingsHelper::SubscriptionNewLineupPopupIconType();
    popupIcon_.code = isKnown ? AnnounceIconOf(*row).code : GameSettingsHelper::SubscriptionNewLineupPopupIconCode();
    expiredSubScriptionPopupData_ = *row;
    // Must follow the copy of the row, which brings the table's pointer with it. The data now
    // points into this model and is valid only as long as popupIcon_ is.
    expiredSubScriptionPopupData_.popupIcon = &popupIcon_;
    SetIsRePurchasableVisibleBadge(true);
    UpdateBadge();
    OpenPopup(purchasable);
}

}  // namespace Norwend::Models
