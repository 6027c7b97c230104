/*
 * Sends the player's shop requests and turns the server's answers into state, events and calls to
 * whoever bought. The constructor ties each answer to its handler. A purchase goes out through
 * AskOnce(), and once that accepts it, `purchase_` remembers the buyer until the answer comes; the
 * handler then ends the wait and tells the listeners first and the buyer last. Package and normal
 * purchases share OnBought(), while the listing shop has its own path and keeps its own line-up.
 * End times from opened shops and from the listing shop meet in one map, which goes before the
 * tables.
 */
#include "ShopModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Shops.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/shop_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::ShopTabLineUpItemTableHelper;

// Null when the table has no such item; callers leave those out.
static Ptr<const ShopModel::Item> RowOf(const shopitem_struct& item) {
    return ShopTabLineUpItemTableHelper::Get(static_cast<std::uint32_t>(item.shopitemcode));
}

std::optional<std::uint32_t> ShopTabLineUpItemInfo::CountLeft() const {
    if (!Data->sellLimit)
        return {};
    // Capped at the limit, so that more purchases than allowed give 0 instead of wrapping round:
    // limit 3 with 5 bought leaves 0.
    return Data->sellLimit - std::min(BuyCount, Data->sellLimit);
}
bool ShopTabLineUpItemInfo::IsVisible() const {
    return !Data->hideIfSoldout || !IsSoldOut();
}
bool ShopTabLineUpItemInfo::CanBoughtItem() const {
    // The flag counts only for an item that has a forerunner.
    return !(IsDeactivated && Data->stepShopCode) && !IsSoldOut();
}
Ptr<const NorwendData::ListingShopData> ListingShopInfo::MasterData() const {
    return Zoz::ListingShopTableHelper::GetShopData(Code);
}

ShopModel::ShopModel() {
    On(&DispatcherClient::A2C_response_open_shop, &ShopModel::OnOpened);
    On(&DispatcherClient::A2C_response_buy_shopitems, &ShopModel::OnBought);
    On(&DispatcherClient::A2C_response_buy_shopitem, &ShopModel::OnBuyRefused);
    On(&DispatcherClient::A2C_response_open_listingshop, &ShopModel::OnListingShop);
    On(&DispatcherClient::A2C_response_buy_listingshop, &ShopModel::OnBoughtFromListingShop);
}

// ---- Shops

void ShopModel::RequestOpenShop(std::uint32_t shopCode) {
    // Set when asking, not when answered, so SyncShop() won't ask again for this shop even if
    // opening it was refused.
    CurrentShopCode = shopCode;
    Send([=](SenderClient& sender) { sender.C2A_request_open_shop(shopCode); });
}
void ShopModel::OnOpened(std::uint32_t result, const Shop& lineup) {
    // Comes before the result is checked, so a refused opening also triggers the waiting
    // announcement. It is taken out first, so it is made once.
    if (const auto item = std::exchange(announceShopItemData_, nullptr))
        Announce(*item);
    if (result != enum_result_state::success)
        return;
    // The ends are noted before the event, so that listeners who ask ExpiredAt() get the new ones.
    for (const auto& tab : lineup.tabs)
        for (const auto& item : tab.items)
            NoteEnd(item);
    OnResponcedOpen.Raise(lineup);
}
// What was bought outside counts at once.
void ShopModel::RequestPurchasePoint() {
    Send([](SenderClient& sender) { sender.C2A_request_update_purchase_point(0); });
}
void ShopModel::SyncShop(std::uint32_t shopCode) {
    if (shopCode != CurrentShopCode)
        RequestOpenShop(shopCode);
}

// Judges each tab by its first item. A tab that is empty, begins with an unknown item or is itself
// unknown to the tables speaks against no shop, so a line-up without tabs fits every shop.
bool ShopModel::IsOf(const Shop& lineup, std::uint32_t shopCode) {
    using Tabs = Zoz::ShopTabLineUpTableHelper;
    return std::all_of(lineup.tabs.begin(), lineup.tabs.end(), [=](const auto& tab) {
        const auto row = tab.items.empty() ? nullptr : RowOf(tab.items.front());
        return !row || Tabs::GetShopTabLineUpDataByShopCode(shopCode, row->tabCode) ||
               !Tabs::GetShopTabLineUpData(row->tabCode);
    });
}
ShopModel::Goods ShopModel::GoodsOf(const Shop& lineup) {
    Goods goods;
    for (const auto& tab : lineup.tabs) {
        // Creates the category even if nothing in it is known, and joins tabs that share one.
        auto& ofTab = goods[tab.tab_category];
        for (const auto& item : tab.items)
            if (const auto row = RowOf(item))
                ofTab.push_back(Shared<ShopTabLineUpItemInfo>::Make(ShopTabLineUpItemInfo{row, item.buy_count}));
    }
    return goods;
}

void ShopModel::NoteBought(const std::vector<Shared<ShopTabLineUpItemInfo>>& goods, const Item& item,
                           std::uint32_t buyCount) {
    // The count replaces the old one rather than adding to it. A history code of 0 links nothing;
    // otherwise all goods without one would get this count.
    for (const auto& info : goods)
        if (info->Data->shopItemCode == item.shopItemCode ||
            (item.shopHistoryCode && info->Data->shopHistoryCode == item.shopHistoryCode))
            info->BuyCount = buyCount;
}

void ShopModel::NoteEnd(const shopitem_struct& item) {
    ends_[static_cast<std::uint32_t>(item.shopitemcode)] = static_cast<std::uint32_t>(item.expired_at);
}
// What the server told wins over the table, even a 0, which removes the end.
std::uint32_t ShopModel::ExpiredAt(const Item& item) const {
    const auto told = ends_.find(item.shopItemCode);
    return told == ends_.end() ? item.expiredAt : told->second;
}
bool ShopModel::IsOnSale(const Item& item) const {
    const std::uint64_t now = GameTime::UnixTimeNow(), end = ExpiredAt(item);
    // Both ends belong to the sale: it is still on in the very second in which it ends.
    return item.activateAt <= now && (!end || now <= end);
}

void ShopModel::BuyItem(std::uint32_t shopCode, std::uint32_t shopItemCode, std::int32_t count, const Buyer& buyer) {
    const auto buy = [=](SenderClient& sender) { sender.C2A_request_buy_shopitem(shopCode, shopItemCode, count); };
    // The purchase is stored only after AskOnce() has accepted it, so a request that is turned
    // down can't replace the buyer who is still waiting. In that case the new buyer isn't called.
    if (!TellIfBattleWaits() && Get().AskOnce(buy))
        Get().purchase_ = {true, buyer, NewCharacters(shopItemCode)};
}
bool ShopModel::PackagePurchaseItems(std::uint32_t shopCode, const std::vector<shopbuylineupitem_struct>& itemList,
                                     const Buyer& buyer) {
    const auto buy = [&](SenderClient& sender) { sender.C2A_request_buy_shopitems(shopCode, itemList); };
    if (TellIfBattleWaits() || !Get().AskOnce(buy))
        return false;
    Get().purchase_ = {false, buyer, {}};
    return true;
}
bool ShopModel::PackagePurchasePaymentValidation(const Item& item) {
    return PackagePurchasePaymentValidation(item.priceCode);
}
bool ShopModel::PackagePurchasePaymentValidation(std::uint64_t priceItemCode) {
    // Everything but stones can pay for a package.
    return Zoz::DataUtility::ToCodeToken(priceItemCode) != enum_item_code_token::stone;
}

// Who is refused needs not be told what.
void ShopModel::OnBought(const Results& told) {
    const Results refusal{{enum_result_state::error_shop_buy_error, {}}};
    // An empty answer to a waiting purchase becomes one error entry, so that the buyer still hears
    // of it. The wait has to be checked before Answered() ends it. An empty answer that nobody
    // waits for is dropped.
    const Results& results = told.empty() && IsAwaitingAnswer() ? refusal : told;
    Answered();
    if (results.empty())
        return;
    // Moved out before anyone is told, so that a listener can start the next purchase without its
    // data being overwritten.
    const Purchase purchase = std::exchange(purchase_, {});
    if (purchase.newCharacters.empty())
        TellBuyers(results, purchase);
    else
        GameMainObject::StartRoutineFromOutside(RoutineGetNewCharacter(results, purchase));
}
// What works is told above, also of a single thing.
void ShopModel::OnBuyRefused(std::uint32_t result, std::uint32_t item, std::uint32_t count, std::uint32_t buyCount) {
    // Wraps the refusal as a list of one and sends it the same way as other results. Errors that
    // come while no purchase waits are ignored.
    if (Zoz::NetworkManager::IsError(result) && IsAwaitingAnswer())
        OnBought({{result, {item, count, buyCount}}});
}
void ShopModel::TellBuyers(const Results& results, const Purchase& purchase) {
    // Needs at least one result; OnBought() returns early on an empty list.
    const auto& [result, item] = results.front();
    if (purchase.isSingle)
        OnResponcedBuyItem.Raise(result, item.shopitemcode, item.count, item.buy_count);
    else
        OnResponcedPackageBuyItem.Raise(results);
    purchase.buyer(results);
}

// ---- Announced items

namespace {

struct FlagShopItem {
    Ptr<const ShopModel::Item> data;  // null for none
    std::uint32_t tabCategory = 0;
};
// Returns the first flagged item in the order of the tabs, or an empty result. The config's list
// of announced items matters only if `isAnnouncedToo` is false.
FlagShopItem FindFlagShopItem(const shop_struct& shop, bool isAnnouncedToo) {
    const auto& announced = Zoz::Config::GetGameConfig().FlagShopItemAnnouncedDatas.value();
    for (const auto& tab : shop.tabs)
        for (const auto& item : tab.items) {
            const auto row = RowOf(item);
            if (row && row->isFlagShopItem && (isAnnouncedToo || !announced.contains(row->shopItemCode)))
                return {row, tab.tab_category};
        }
    return {};
}

}  // namespace

bool ShopModel::HasFlagShopItem(const Shop& shop, bool ignoreAnnounced) {
    return static_cast<bool>(FindFlagShopItem(shop, ignoreAnnounced).data);
}
void ShopModel::SetFlagShopItemData(const Shop& shop, Ptr<const Item>& itemData, std::uint32_t& tabCategory,
                                    bool ignoreAnnounced) {
    // The flag is turned round here, unlike in HasFlagShopItem(). With true for both, that one may
    // find an item that this one passes over, so its yes doesn't promise that the arguments get
    // filled.
    const FlagShopItem found = FindFlagShopItem(shop, !ignoreAnnounced);
    if (!found.data)
        return;
    itemData = found.data;
    tabCategory = found.tabCategory;
}

// ---- The listing shop

void ShopModel::RequestIsOpenedListingShop() {
    // Forgets the old shop at once, so that it doesn't count as open while the answer is on its
    // way.
    Get().listingShopInfo.reset();
    Send([](SenderClient& sender) { sender.C2A_request_open_listingshop(0); });
}
void ShopModel::OnListingShop(std::uint32_t code, std::uint64_t limitTime, const std::vector<shopitem_struct>& items) {
    // Replaces the whole shop, so purchases counted locally give way to the server's numbers.
    listingShopInfo = {code, limitTime, {}};
    for (const auto& item : items)
        if (const auto row = RowOf(item)) {
            NoteEnd(item);
            listingShopInfo->LineUpList.push_back({row, item.buy_count});
        }
}

Ptr<const NorwendData::ListingShopData> ShopModel::OpendShopData() const {
    return listingShopInfo ? listingShopInfo->MasterData() : nullptr;
}
std::uint64_t ShopModel::ListingShopClosedAt() const {
    return listingShopInfo ? listingShopInfo->ClosedAtMillisec() : 0;
}
bool ShopModel::IsOpeningListingShop() const {
    // Three things are needed: a shop was told of, its time isn't over, and at least one item can
    // still be bought.
    return listingShopInfo && listingShopInfo->ClosedAt > GameTime::UnixTimeNow() &&
           std::any_of(listingShopInfo->LineUpList.begin(), listingShopInfo->LineUpList.end(),
                       [](const auto& item) { return item.CanBoughtItem(); });
}

void ShopModel::RequestBuyListingShopItem(std::uint32_t shopCode, std::uint32_t lineUpCode, std::int32_t count,
                                          const Buyer& buyer) {
    const auto buy = [=](SenderClient& sender) { sender.C2A_request_buy_listingshop(shopCode, lineUpCode, count); };
    // The list of new characters stays empty, as this path tells the buyer directly.
    if (!TellIfBattleWaits() && Get().AskOnce(buy))
        Get().purchase_ = {true, buyer, {}};
}
// Brings the local line-up up to date before anyone is told, so that listeners already see what is
// left. A refusal changes nothing in it but is still passed on.
void ShopModel::OnBoughtFromListingShop(std::uint32_t result, std::uint32_t, std::uint64_t lineUpCode,
                                        std::uint32_t count) {
    Answered();
    if (result == enum_result_state::success && listingShopInfo) {
        auto& items = listingShopInfo->LineUpList;
        const auto bought = std::find_if(items.begin(), items.end(),
                                         [=](const auto& item) { return item.Data->shopItemCode == lineUpCode; });
        if (bought != items.end()) {
            // The answer carries the number just bought, not the total, so it is added. With a
            // limit of 3 and 2 bought, one more makes 3 and the item leaves the list; without a
            // limit it stays.
            bought->BuyCount += count;
            if (bought->Data->sellLimit && bought->BuyCount >= bought->Data->sellLimit)
                items.erase(bought);
        }
    }
    OnResponcedBuyLinstingShopItem.Raise(result, lineUpCode, count);
    // The answer holds no total, so the buyer gets 0 as buy_count and shouldn't read it as the
    // number bought so far.
    CallOnce(purchase_.buyer, {{result, {static_cast<std::uint32_t>(lineUpCode), count, 0}}});
}

}  // namespace Norwend::Models
