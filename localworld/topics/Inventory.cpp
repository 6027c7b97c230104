/*
 * Tells the client what a player owns, in two separate lists, and turns bought products into
 * things. Purchases wait with the accounts until the client asks for its purchase points: OnStones
 * fetches them, Deliver puts them into the belongings, and the reply then carries the new number
 * of stones. Give and Take change the belongings of connected players by command.
 */
#include <algorithm>

#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/PaymentData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What the player is told of his things when he comes.
class Inventory : public Topic {
public:
    explicit Inventory(Players& players) : Topic(players, "inventory") {
        On(&DispatcherServer::C2A_request_inventory, &Inventory::OnInventory);
        On(&DispatcherServer::C2A_request_animalist, &Inventory::OnAnima);
        On(&DispatcherServer::C2A_request_update_purchase_point, &Inventory::OnStones);
        LineForConnected("give CODE [COUNT]", "everybody gets something", &Inventory::Give);
        LineForConnected("take CODE [COUNT]", "and loses it again", &Inventory::Take);
    }

private:
    // The kind is read from the item code itself. OnInventory and OnAnima use this one test in
    // opposite ways, so an item can't turn up in both lists.
    static bool IsAnima(const stack_item_struct& item) {
        return Norwend::Zoz::DataUtility::ToCodeToken(item.itemcode) == enum_item_code_token::anima;
    }

    void OnInventory(Player& player, std::uint32_t flag) {
        // A copy, since the entries erased below must stay in the player's belongings.
        auto inventory = player.belongings.inventory;
        inventory.flag = flag;
        std::erase_if(inventory.stackitem.stackitems, [](const auto& item) { return !item.count || IsAnima(item); });
        player.sender.A2C_response_inventory(inventory);
    }
    void OnAnima(Player& player) {
        auto anima = player.belongings.inventory.stackitem.stackitems;
        std::erase_if(anima, [](const auto& item) { return !IsAnima(item); });
        player.sender.A2C_request_animalist(anima);
    }

    // The store sells stones, and whatever a shop has for real money.
    void Deliver(Player& player, const std::string& productId) {
        constexpr int kPriceOfAStone = 120;
        // Shop offers go first, and a match ends the search, so such a product brings its item and
        // no stones. An offer with a count of 0 still gives one.
        for (const auto& [code, offer] : WorldTables().ShopTabLineUpItemTable)
            if (offer->productIdAndroid == std::string_view(productId)) {
                GiveRewards(player, {{offer->itemCode, std::max(offer->itemCount, 1u)}});
                ++player.bought[code];
                return;
            }
        // Stones follow from the price, rounded down: 1,200 gives 10, and so does 1,300.
        for (const auto& payment : WorldTables().PaymentTable)
            if (payment.productId == std::string_view(productId))
                player.belongings.Give(kPaidStone, static_cast<std::uint32_t>(payment.price / kPriceOfAStone));
    }
    void OnStones(Player& player) {
        // A player whose id is 0 has no purchases to fetch, but still gets his numbers below.
        const auto products = player.id ? players.accounts.TakeProducts(player.id) : std::vector<std::string>();
        for (const std::string& productId : products)
            Deliver(player, productId);
        if (!products.empty())
            player.Store();  // nobody gives him them again
        player.TellChanges();
        const std::uint32_t paid = player.belongings.CountOf(kPaidStone);
        // The code just below kPaidStone must count paid and free stones together, as the paid
        // ones are subtracted from it: 50 there and 20 paid are reported as 20 and 30.
        player.sender.A2C_response_update_purchase_point(paid, player.belongings.CountOf(kPaidStone - 1) - paid);
    }
    static constexpr std::uint64_t kPaidStone = 13'000'000'001;

    // Here and in Take a count of 0 means one piece.
    void Give(Player& player, std::uint64_t code, std::uint32_t count) {
        player.belongings.Give(code, std::max(count, 1u));
    }
    void Take(Player& player, std::uint64_t code, std::uint32_t count) {
        player.belongings.Take(code, std::max(count, 1u));
    }
};
TOPIC(Inventory);

}  // namespace LocalWorld
