#include <algorithm>

#include "localworld/Chapters.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/Facilities.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
#include "protocol/shop_struct.h"
#include "protocol/shopbuylineupitem_result_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Offer = NorwendData::ShopTabLineUpItemData;

// What is on sale: everything that the tables have for a shop, and the salesman's goods. Players buy it.
class Shops : public Topic {
public:
    explicit Shops(Players& players) : Topic(players, "shop") {
        On(&DispatcherServer::C2A_request_open_shop, &Shops::OnShop);
        On(&DispatcherServer::C2A_request_open_listingshop, &Shops::OnSalesman);
        On(&DispatcherServer::C2A_request_buy_shopitem, &Shops::OnBuy);
        On(&DispatcherServer::C2A_request_buy_shopitems, &Shops::OnBuySeveral);
        On(&DispatcherServer::C2A_request_buy_listingshop, &Shops::OnBuyFromSalesman);
        On(&DispatcherServer::debugcommand, &Shops::OnCommand);
        Line("special", "shops also have what they announce, or no longer", &Shops::Announce);
        Line("close", "the salesman goes, or comes again", &Shops::Close);
    }

private:
    std::vector<shopitem_struct> LineUp(const Player& player, std::uint32_t code) const {
        std::vector<Ptr<const Offer>> rows;
        for (const auto& [key, row] : WorldTables().ShopTabLineUpItemTable)
            if (row->tabCode == code && (!row->isFlagShopItem || isSpecial_) && IsFor(player, *row))
                rows.push_back(row);
        std::stable_sort(rows.begin(), rows.end(),
                         [](const auto& a, const auto& b) { return a->orderInList < b->orderInList; });
        std::vector<shopitem_struct> items;
        for (const auto& row : rows)
            items.push_back({row->shopItemCode, row->shopHistoryCode, Bought(player, *row), row->unsellable,
                             row->activateAt, row->expiredAt ? EndOfSeason() / 1000 : 0});
        return items;
    }
    void OnShop(Player& player, std::uint32_t code) {
        shop_struct shop;
        for (const auto& [category, tab] : WorldTables().ShopTabLineUpTable.Find(code))
            shop.tabs.push_back({category, LineUp(player, tab->shoplineupCode)});
        player.sender.A2C_response_open_shop(shop.tabs.empty() ? enum_result_state::error_shop_open_error : 0, shop);
    }

    // He stays for some hours, and some hours later he comes again with new goods.
    static std::int64_t& SalesmanLeaves(Player& player) { return player.belongings.flags[OwnFlags::kSalesman][0]; }
    bool IsSalesmanHere(Player& player) const {
        return !isClosed_ && static_cast<std::int64_t>(NowInSeconds()) < SalesmanLeaves(player);
    }
    static void LetSalesmanCome(Player& player, std::uint32_t shop) {
        constexpr std::int64_t kHour = 3600, kStays = 3 * kHour, kIsAway = 2 * kHour;
        const auto now = static_cast<std::int64_t>(NowInSeconds());
        auto& leaves = SalesmanLeaves(player);
        if (now < leaves + kIsAway)
            return;
        leaves = now + kStays;
        for (const auto& [key, offer] : WorldTables().ShopTabLineUpItemTable)
            if (offer->tabCode == shop)
                player.bought.erase(CountedAs(*offer));
    }
    // He names the shop by its code, which is that of its goods as well.
    void OnSalesman(Player& player) {
        const auto& shops = WorldTables().PartialData->ListingShopTable;
        const std::uint32_t code = shops.empty() ? 0 : shops.begin()->key;
        if (code && !isClosed_)
            LetSalesmanCome(player, code);
        if (!code || !IsSalesmanHere(player))
            return player.sender.A2C_response_open_listingshop(0, 0, {});
        const auto end = static_cast<std::uint64_t>(SalesmanLeaves(player));
        auto items = LineUp(player, code);
        for (auto& item : items)
            item.expired_at = end;
        player.sender.A2C_response_open_listingshop(code, end, items);
    }

    // ---- Purchases

    // Some offers are for whoever has a certain hero.
    static bool IsFor(const Player& player, const Offer& offer) {
        constexpr std::uint32_t kHasHero = 5;
        const auto& heroes = offer.releaseValues;
        return offer.releaseCondition != kHasHero || std::any_of(heroes.begin(), heroes.end(), [&](std::uint64_t hero) {
                   return Chapters::HasHero(player, hero);
               });
    }
    // Some offers are counted together.
    static std::uint32_t CountedAs(const Offer& offer) {
        return offer.shopHistoryCode ? offer.shopHistoryCode : offer.shopItemCode;
    }
    // A facility that came with the wagon counts as well.
    static std::uint32_t Bought(const Player& player, const Offer& offer) {
        const auto bought = player.bought.find(CountedAs(offer));
        return std::max(bought == player.bought.end() ? 0 : bought->second,
                        offer.sellLimit ? Facilities::CountAlike(player.belongings, offer.itemCode) : 0);
    }
    static bool IsSoldOut(const Player& player, const Offer& offer) {
        return offer.sellLimit && Bought(player, offer) >= offer.sellLimit;
    }
    // Neither the step before it nor a group of its tab that comes first has anything left.
    static bool IsReleased(const Player& player, const Offer& offer) {
        const auto& offers = WorldTables().ShopTabLineUpItemTable;
        return std::all_of(offers.begin(), offers.end(), [&](const auto& entry) {
            const Offer& other = *entry.value;
            const bool comesFirst = other.shopItemCode == offer.stepShopCode ||
                                    (other.tabCode == offer.tabCode && offer.lockConditionGroup > 0 &&
                                     other.lockConditionGroup < offer.lockConditionGroup);
            return !comesFirst || IsSoldOut(player, other);
        });
    }
    std::uint32_t Buy(Player& player, std::uint64_t code, std::uint32_t count) {
        using Result = enum_result_state;
        const auto offer = WorldTables().ShopTabLineUpItemTable.Find(static_cast<std::uint32_t>(code));
        if (!offer || !count || !offer->productIdAndroid.IsEmpty() || !IsFor(player, *offer))
            return Result::error_shop_no_lineup;
        if (!IsReleased(player, *offer))
            return Result::error_injustice_status;
        if (offer->sellLimit && count > offer->sellLimit - std::min(Bought(player, *offer), offer->sellLimit))
            return Result::error_shop_buy_limit_over;
        const std::uint64_t price = std::uint64_t{offer->priceCount} * count;
        if (price > player.belongings.CountOf(offer->priceCode))
            return Result::error_shop_price_less;
        player.belongings.Take(offer->priceCode, static_cast<std::uint32_t>(price));
        GiveRewards(player, {{offer->itemCode, std::max(offer->itemCount, 1u) * count}});
        if (offer->sellLimit)
            player.bought[CountedAs(*offer)] += count;
        players.OnDeed.Raise(player, quest_clear_type::shop_buy, offer->itemCode, count);
        return 0;
    }

    // Results show what the player has by then.
    void OnBuySeveral(Player& player, std::uint32_t, const std::vector<shopbuylineupitem_struct>& items) {
        std::vector<shopbuylineupitem_result_struct> results;
        for (const auto& item : items) {
            const std::uint32_t result = Buy(player, item.shopitemcode, item.count);
            const auto offer = WorldTables().ShopTabLineUpItemTable.Find(item.shopitemcode);
            results.push_back({result, {item.shopitemcode, item.count, offer ? Bought(player, *offer) : 0}});
        }
        player.TellChanges();
        player.sender.A2C_response_buy_shopitems(results);
    }
    // As if he had never bought it.
    void OnCommand(Player& player, const std::string& text) {
        const DeveloperCommand command(text);
        const auto offer =
            command.Is("shop reset", 1) ? WorldTables().ShopTabLineUpItemTable.Find(command.Number(0)) : nullptr;
        if (offer)
            player.bought.erase(CountedAs(*offer));
    }
    void OnBuy(Player& player, std::uint32_t shop, std::uint32_t code, std::uint32_t count) {
        OnBuySeveral(player, shop, {{code, count, 0}});
    }
    void OnBuyFromSalesman(Player& player, std::uint32_t shop, std::uint64_t code, std::uint32_t count) {
        const std::uint32_t result =
            IsSalesmanHere(player) ? Buy(player, code, count) : enum_result_state::error_shop_timeout;
        player.TellChanges();
        player.sender.A2C_response_buy_listingshop(result, shop, code, count);
    }

    void Announce() { isSpecial_ = !isSpecial_; }
    void Close() { isClosed_ = !isClosed_; }

    bool isSpecial_ = false, isClosed_ = false;
};
TOPIC(Shops);

}  // namespace LocalWorld
