#include <cmath>
#include <utility>

#include "localworld/Costs.h"
#include "localworld/Facilities.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/EquipProductMaterialData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendProductLevelData.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/feed_struct.h"
#include "protocol/serial_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Works as long as the tables say, and then has one piece of equipment for each order.
class Smithy : public Topic {
public:
    explicit Smithy(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_push_equipment_product_queue, &Smithy::OnStart);
        On(&DispatcherServer::C2A_request_active_equipment_product, &Smithy::OnAsk);
        On(&DispatcherServer::C2A_request_get_equipment_product, &Smithy::OnCollect);
        On(&DispatcherServer::C2A_request_cancel_equipment_product, &Smithy::OnCancel);
        On(&DispatcherServer::C2A_request_equipment_product_shortening, &Smithy::OnShorten);
        players.OnFeeds.Add(this, &Smithy::AddFeed);
        players.OnHurry.Add(this, &Smithy::TellAll);
    }

private:
    using Order = equipment_product_queue_struct;
    using Product = NorwendData::EquipProductData;

    // The best that the points of the materials are enough for. A better workbench makes more of them.
    static const Product* ProductOf(Player& player, const Order& order) {
        const auto needs = WorldTables().EquipProductMaterialTable.Find(order.characterbasecode);
        std::uint32_t points = 0;
        for (const auto& material : order.stackitems)
            if (const auto row = WorldTables().StackedItemTable.Find(material.itemcode))
                points += row->productPoint * material.count;
        const auto* bench =
            Facilities::FindKind(player.belongings, enum_norwendfacility_effect_type::product_equipment);
        const auto row = bench ? Facilities::RowOf(player.belongings, bench->serial) : nullptr;
        if (const auto level = row ? WorldTables().NorwendProductLevelTable.Find(row->level) : nullptr)
            points += static_cast<std::uint32_t>(std::nearbyint(static_cast<float>(points) * level->materialBonusRate));
        const Product* best = nullptr;
        for (const Product& product : WorldTables().EquipProductTable.Find(needs ? needs->equipGroup : 0))
            if (product.equipPoint <= points && (!best || product.equipPoint > best->equipPoint))
                best = &product;
        return best;
    }

    void OnStart(Player& player, std::uint32_t campaign, const std::vector<Order>& orders) {
        StackItems materials;
        std::uint64_t seconds = 0;
        bool isKnown = !orders.empty() && player.forge.orders.empty();
        for (const Order& order : orders) {
            const Product* product = ProductOf(player, order);
            isKnown = isKnown && product;
            seconds += product ? product->craftTime : 0;
            for (const auto& material : order.stackitems)
                AddTo(materials, material.itemcode, material.count);
        }
        if (!isKnown || !player.belongings.TakeAll(materials))
            return player.sender.A2C_response_push_equipment_product_queue(
                isKnown ? enum_result_state::error_less_item : enum_result_state::error_invalid, 0, 0, campaign, {});
        const Forge& work = player.forge = {orders, Now(), Now() + seconds * 1000};
        NotePieces(player);
        player.sender.A2C_response_push_equipment_product_queue(0, work.startAt, work.endAt, campaign, work.orders);
        player.sender.A2C_update_feed({}, {FeedOf(work, enum_feed_status::running)});
    }
    void OnAsk(Player& player) {
        const Forge& work = player.forge;
        player.sender.A2C_response_active_equipment_product(work.orders, work.startAt, work.endAt);
    }

    void OnCollect(Player& player) {
        Forge& work = player.forge;
        if (work.orders.empty() || Now() < work.endAt)
            return player.sender.A2C_response_get_equipment_product(enum_result_state::error_invalid, {});
        const feed_struct feed = FeedOf(work, enum_feed_status::deleted);
        auto& noted = player.belongings.flags[OwnFlags::kForged];
        if (noted.empty())  // an older game has only the orders
            NotePieces(player);
        work = {};
        std::vector<std::uint64_t> pieces;
        for (const auto& [order, piece] : std::exchange(noted, {})) {
            pieces.push_back(static_cast<std::uint64_t>(piece));
            player.belongings.Give(pieces.back());
        }
        player.sender.A2C_response_get_equipment_product(0, pieces);
        player.sender.A2C_update_feed({feed}, {});
    }
    // As good as the workbench makes them that stands there now.
    void NotePieces(Player& player) {
        auto& noted = player.belongings.flags[OwnFlags::kForged];
        noted.clear();
        for (const Order& order : player.forge.orders)
            if (const std::uint64_t piece = PieceOf(player, order))
                noted[noted.size()] = static_cast<std::int64_t>(piece);
    }
    std::uint64_t PieceOf(Player& player, const Order& order) {  // of the rarity that is most likely
        std::uint32_t rarity = 0, rate = 0;
        if (const Product* product = ProductOf(player, order))
            for (const auto& chance : product->rarity)
                if (chance.value > rate) {
                    rarity = chance.key;
                    rate = chance.value;
                }
        std::vector<std::uint64_t> ofRarity, any;
        for (const auto& row : WorldTables().ItemTable)
            if (row.value->equipBaseCharacterCode == order.characterbasecode && !row.value->notProducible) {
                any.push_back(row.key);
                if (static_cast<std::uint32_t>(row.value->rarity) == rarity)
                    ofRarity.push_back(row.key);
            }
        const auto& codes = ofRarity.empty() ? any : ofRarity;
        return codes.empty() ? 0 : codes[made_++ % codes.size()];
    }

    void OnCancel(Player& player) {
        Forge& work = player.forge;
        if (work.orders.empty())
            return player.sender.A2C_response_cancel_equipment_product(enum_result_state::error_invalid);
        const feed_struct feed = FeedOf(work, enum_feed_status::deleted);
        player.belongings.flags.erase(OwnFlags::kForged);
        for (const Order& order : std::exchange(work, {}).orders)
            for (const auto& material : order.stackitems)
                player.belongings.Give(material.itemcode, material.count);
        player.sender.A2C_response_cancel_equipment_product(0);
        player.sender.A2C_update_feed({feed}, {});
    }
    void OnShorten(Player& player, const std::vector<stack_item_struct>& items) {
        Forge& work = player.forge;
        std::uint64_t seconds = 0;
        for (const auto& item : items)
            seconds += SecondsSavedBy(item, enum_stackeditem_effect_type::reduction_time_equipment_product);
        const bool isPaid = seconds && !work.orders.empty() && player.belongings.TakeAll(items);
        if (isPaid)
            work.endAt = std::max(work.startAt, work.endAt - std::min(work.endAt, seconds * 1000));
        player.sender.A2C_response_equipment_product_shortening(isPaid ? 0 : enum_result_state::error_less_item,
                                                                work.startAt, work.endAt, items);
        if (isPaid)
            player.sender.A2C_update_feed({FeedOf(work, enum_feed_status::running)}, {});
    }

    // ---- What the player sees beside the view

    static feed_struct FeedOf(const Forge& work, std::uint32_t status) {
        const std::uint32_t id =
            Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::timer, enum_feed_type::equip_product, 0);
        return {{id, status}, 0, work.orders.front().characterbasecode, work.startAt, work.endAt, 0, ""};
    }
    void AddFeed(Player& player, std::vector<feed_struct>& feeds) {
        if (!player.forge.orders.empty())
            feeds.push_back(FeedOf(player.forge, enum_feed_status::running));
    }
    void TellAll(Player& player) {
        if (player.forge.orders.empty())
            return;
        OnAsk(player);
        player.sender.A2C_update_feed({FeedOf(player.forge, enum_feed_status::running)}, {});
    }

    std::size_t made_ = 0;
};
TOPIC(Smithy);

}  // namespace LocalWorld
