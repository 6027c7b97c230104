#include <algorithm>
#include <ctime>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/Enums.h"
#include "protocol/shop_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What is on sale: everything that the tables have for a shop, and the salesman's goods.
class Shops : public Topic {
public:
    explicit Shops(Players& players) : Topic(players, "shop") {
        On(&DispatcherServer::C2A_request_open_shop, &Shops::OnShop);
        On(&DispatcherServer::C2A_request_open_listingshop, &Shops::OnSalesman);
        Line("special", "shops also have what they announce, or no longer", &Shops::Announce);
        Line("close", "the salesman goes, or comes again", &Shops::Close);
    }

private:
    static std::uint64_t Now() { return static_cast<std::uint64_t>(std::time(nullptr)); }

    std::vector<shopitem_struct> LineUp(std::uint32_t code) const {
        std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>> rows;
        for (const auto& [key, row] : WorldTables().ShopTabLineUpItemTable)
            if (row->tabCode == code && (!row->isFlagShopItem || isSpecial_))
                rows.push_back(row);
        std::stable_sort(rows.begin(), rows.end(),
                         [](const auto& a, const auto& b) { return a->orderInList < b->orderInList; });
        std::vector<shopitem_struct> items;
        for (const auto& row : rows)
            items.push_back(
                {row->shopItemCode, row->shopHistoryCode, 0, row->unsellable, row->activateAt, row->expiredAt});
        return items;
    }
    void OnShop(Player& player, std::uint32_t code) {
        shop_struct shop;
        for (const auto& [category, tab] : WorldTables().ShopTabLineUpTable.Find(code))
            shop.tabs.push_back({category, LineUp(tab->shoplineupCode)});
        player.sender.A2C_response_open_shop(shop.tabs.empty() ? enum_result_state::error_shop_open_error : 0, shop);
    }

    // He names the shop by its code, which is that of its goods as well.
    void OnSalesman(Player& player, std::uint32_t) {
        constexpr std::uint64_t kHours = 3;
        const auto& shops = WorldTables().PartialData->ListingShopTable;
        if (shops.empty() || isClosed_)
            return player.sender.A2C_response_open_listingshop(0, 0, {});
        const std::uint32_t code = shops.begin()->key;
        const std::uint64_t end = Now() + kHours * 3600;
        auto items = LineUp(code);
        for (auto& item : items)
            item.expired_at = end;
        player.sender.A2C_response_open_listingshop(code, end, items);
    }

    void Announce(std::istream&) { isSpecial_ = !isSpecial_; }
    void Close(std::istream&) { isClosed_ = !isClosed_; }

    bool isSpecial_ = false, isClosed_ = false;
};
TOPIC(Shops);

}  // namespace LocalWorld
