/*
 * Turns one stack of equipment or one part into the material that its master data row names: the
 * thing is taken from the player's belongings, the material is given, and the answer lists the
 * outcome. Both handlers refuse with error_invalid, before anything is given, unless the request
 * holds exactly one entry.
 */
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendPartsData.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwend_parts_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Equipment and parts of the Norwend are taken apart for what they are made of.
class Dismantling : public Topic {
public:
    explicit Dismantling(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_dismantle_item, &Dismantling::OnEquipment);
        On(&DispatcherServer::C2A_request_dismantle_norwendparts, &Dismantling::OnParts);
    }

private:
    void OnEquipment(Player& player, const std::vector<stack_item_struct>& pieces) {
        const auto row = pieces.size() == 1 ? WorldTables().ItemTable.Find(pieces[0].itemcode) : nullptr;
        const std::uint32_t count = row ? pieces[0].count : 0;
        // A count of 0 also stands for an unknown item or a list of another length. Take comes
        // last, so a request that fails an earlier check costs nothing.
        if (!count || !row->dismantlingCode || !player.belongings.Take(row->code, count))
            return player.sender.A2C_response_dismantle_item(enum_result_state::error_invalid, {}, {});
        // With a dismantlingQuantity of 3, a stack of 4 gives 12.
        player.belongings.Give(row->dismantlingCode, row->dismantlingQuantity * count);
        player.sender.A2C_response_dismantle_item(0, {row->dismantlingCode}, {row->dismantlingQuantity * count});
    }
    void OnParts(Player& player, const std::vector<norwend_parts_struct>& parts) {
        // The code is read from the player's own part with this serial, not from the request.
        const auto* part = parts.size() == 1 ? player.belongings.FindPart(parts[0].serial) : nullptr;
        const auto row = part ? WorldTables().NorwendPartsTable.Find(part->code) : nullptr;
        if (!row || !row->dismantlingCode || !player.belongings.Remove(part->code, part->serial))
            return player.sender.A2C_response_dismantle_norwendparts(enum_result_state::error_invalid, {}, {});
        player.belongings.Give(row->dismantlingCode, row->dismantlingQuantity);
        player.sender.A2C_response_dismantle_norwendparts(0, {row->dismantlingCode}, {row->dismantlingQuantity});
    }
};
TOPIC(Dismantling);

}  // namespace LocalWorld
