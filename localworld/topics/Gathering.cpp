/*
 * Gives a player the material at a place he touches, once, until the places of that area are
 * forgotten. A touch arrives through players.OnPlace; it is checked against what he has gathered
 * and what he can carry, then noted, paid out and the place switched off for him. The typed line
 * uses the same payout but skips those checks.
 */
#include "localworld/Blocks.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/Gathered.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/FieldMaterialRewardData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventlocation_activa_struct.h"
#include "protocol/material_bonus_value_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What grows in the field: whoever touches it has it.
class Gathering : public Topic {
public:
    explicit Gathering(Players& players) : Topic(players, "field") {
        On(&DispatcherServer::debugcommand, &Gathering::OnCommand);
        players.OnPlace.Add(this, &Gathering::OnPlace);
        LineForAll("gather CODE COUNT", "everybody gathers so many of these", &Gathering::Give);
    }

private:
    void OnPlace(Player& player, const Blocks::BlockEventData& place) {
        const Spot& here = players.whereabouts.Of(player);
        const auto placeId = static_cast<std::uint32_t>(place.UniqueID);
        // Other kinds of places come through here too, and they are passed over without an answer,
        // as are those he has already emptied.
        if (place.EventType != enum_event_type::material || Gathered::Has(player, here, placeId))
            return;
        const auto row =
            WorldTables().PartialData2->FieldMaterialRewardTable.Find(static_cast<std::uint32_t>(place.TableID));
        if (!row)
            return;
        // The yield is the row's upper bound each time; nothing is drawn at random.
        const std::uint32_t count = row->itemCountMax;
        const auto item = WorldTables().StackedItemTable.Find(row->itemCode);
        // All or nothing: with a maximum of 99 and a yield of 3, 96 in the bag still fits, but 97
        // is refused. This precedes Note, so a refused place can be touched again later. An item
        // without a row in StackedItemTable has no limit here.
        if (item && player.belongings.CountOf(row->itemCode) + count > static_cast<std::uint32_t>(item->maxCount))
            return player.sender.A2C_failure_get_field_material(enum_result_state::error_inventory_limit_over, placeId);
        Gathered::Note(player, here, placeId);
        Give(player, row->itemCode, count);
        player.sender.A2C_block_eventlocation_active({{placeId, false}});
    }
    // Only the belongings and the client's notice are dealt with here; limit and place are
    // OnPlace's business.
    void Give(Player& player, std::uint64_t code, std::uint32_t count) {
        player.belongings.Give(code, count);
        player.sender.A2C_get_field_material(0, code, {count, 0});
    }
    // Developers let things grow again: "material reset AREA".
    void OnCommand(Player& player, const std::string& text) {
        // Other commands arrive at this handler as well, and whatever isn't this one is ignored.
        if (const DeveloperCommand command(text); command.Is("material reset", 1))
            Gathered::Forget(player, command.Number(0));
    }
};
TOPIC(Gathering);

}  // namespace LocalWorld
