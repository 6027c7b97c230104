/*
 * Sends the two requests that change a card and ties each to its answer through AskFor.
 */
#include "CardRequests.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/card_struct.h"

namespace Norwend::Models {

CardRequests::Changed CardRequests::Refine(std::uint32_t serial, const std::vector<std::uint32_t>& materials) {
    // The lambda borrows both arguments by reference, so it has to run before this call returns.
    return AskFor(&DispatcherClient::A2C_response_card_refine,
                  [&](SenderClient& sender) { sender.C2A_request_card_refine(serial, materials); });
}
CardRequests::Changed CardRequests::RaiseRarity(std::uint32_t serial) {
    return AskFor(&DispatcherClient::A2C_response_card_rarity_up,
                  [=](SenderClient& sender) { sender.C2A_request_card_rarity_up(serial); });
}

}  // namespace Norwend::Models
