/*
 * Turns the sale of one inventory item into a single request and returns the pending answer to it.
 */
#include "Sales.h"

#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::enum_request_sell_state;

Answer AskToSell(const ItemInventoryInfo& item, std::uint32_t count) {
    const std::uint32_t state = enum_request_sell_state::sell;
    const auto send = [&](SenderClient& sender) {
        // A serial marks a single piece, so it is sold whole and count is ignored. Without one,
        // code and count say how much leaves the stack.
        if (item.Serial)
            sender.C2A_request_sellitem(state, {{item.ItemCode, item.Serial}}, {});
        else
            sender.C2A_request_sellitem(state, {}, {{item.ItemCode, count}});
    };
    return AskFor(&DispatcherClient::A2C_response_sellitem, send, state);
}

}  // namespace Norwend::Models
