#include <algorithm>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/CardData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_result_state.h"
#include "protocol/serial_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Whatever the player sells goes for the price that the tables say.
class Sales : public Topic {
public:
    explicit Sales(Players& players) : Topic(players) { On(&DispatcherServer::C2A_request_sellitem, &Sales::OnSell); }

private:
    template <class T>
    static std::uint64_t PriceIn(const NorwendData::List<T>& rows, std::uint64_t code) {
        for (const T& row : rows)
            if (row.code == code)
                return row.salePrice;
        return 0;
    }
    static std::uint64_t PriceOf(std::uint64_t code) {
        const auto& tables = WorldTables();
        if (const auto item = tables.StackedItemTable.Find(code))
            return item->salePrice;
        if (const auto item = tables.ItemTable.Find(code))
            return item->salePrice;
        if (const auto part = tables.NorwendPartsTable.Find(code))
            return part->sellingPrice;
        if (const auto accessory = tables.PartialData->AccessoryEquipmentTable.Find(code))
            return static_cast<std::uint32_t>(accessory->salePrice);
        return PriceIn(tables.PartialData2->CardTable, code);
    }

    void OnSell(Player& player, std::uint32_t state, const std::vector<serial_item_struct>& things,
                const std::vector<stack_item_struct>& items) {
        std::uint64_t gold = 0;
        std::size_t sold = 0;
        for (const auto& thing : things)
            if (player.belongings.Remove(thing.itemcode, thing.serial)) {
                gold += PriceOf(thing.itemcode);
                ++sold;
            }
        for (const auto& item : items)
            if (player.belongings.Take(item.itemcode, item.count)) {
                gold += PriceOf(item.itemcode) * item.count;
                ++sold;
            }
        if (!sold)
            return player.sender.A2C_response_sellitem(enum_result_state::error_invalid, state, things, items, {});
        const std::uint64_t owned = player.belongings.CountOf(kGold), most = WorldSetting("DEFAULT_LIMIT_GOLD");
        gold = std::min(gold, most - std::min(most, owned));  // the rest is lost
        player.belongings.Give(kGold, static_cast<std::uint32_t>(gold));
        player.sender.A2C_response_sellitem(0, state, things, items, {{kGold, static_cast<std::uint32_t>(gold)}});
    }
};
TOPIC(Sales);

}  // namespace LocalWorld
