/*
 * Carries the trade of characters between windows and the server. The request methods send a
 * message, and the constructor's registrations route the five answers to private handlers, which
 * note the answer and raise the matching event. No offers or results are stored here, so a window
 * must listen for the event before it asks.
 */
#include "CharacterTradeModel.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

CharacterTradeModel::CharacterTradeModel() {
    // Ties each response to its handler; without its line here an answer would raise no event.
    On(&DispatcherClient::A2C_response_eventtrade_information, &CharacterTradeModel::OnInformationTold);
    On(&DispatcherClient::A2C_response_eventtrade_exhibit_list, &CharacterTradeModel::OnOffersTold);
    On(&DispatcherClient::A2C_response_eventtrade_exhibit_character, &CharacterTradeModel::OnExhibitAnswered);
    On(&DispatcherClient::A2C_response_eventtrade_bid_character, &CharacterTradeModel::OnBidAnswered);
    On(&DispatcherClient::A2C_response_eventtrade_history, &CharacterTradeModel::OnHistoryTold);
}

void CharacterTradeModel::RequestInformation() {
    Ask([](SenderClient& sender) { sender.C2A_request_eventtrade_information(0); });
}
void CharacterTradeModel::RequestOffers(std::uint64_t characterCode) {
    Ask([=](SenderClient& sender) { sender.C2A_request_eventtrade_exhibit_list(characterCode); });
}
void CharacterTradeModel::Exhibit(std::uint32_t serial, std::uint64_t characterCode) {
    // Goes through AskOnce, as Bid does, while the lookups use Ask. Withdraw comes here too, with
    // 0 for both arguments.
    AskOnce([=](SenderClient& sender) { sender.C2A_request_eventtrade_exhibit_character(serial, characterCode); });
}
void CharacterTradeModel::Bid(std::uint32_t offerId, std::uint32_t serial) {
    AskOnce([=](SenderClient& sender) { sender.C2A_request_eventtrade_bid_character(offerId, serial); });
}
void CharacterTradeModel::RequestHistory() {
    Ask([](SenderClient& sender) { sender.C2A_request_eventtrade_history(0); });
}

void CharacterTradeModel::OnInformationTold(const Information& information) {
    // Comes before the event in each handler, so a listener that sends a new request does so after
    // this call.
    Answered();
    OnInformation.Raise(information);
}
void CharacterTradeModel::OnOffersTold(const std::vector<Offer>& offers) {
    Answered();
    // The event passes a reference, so a listener that needs the offers later has to copy them.
    OnOffers.Raise(offers);
}
void CharacterTradeModel::OnExhibitAnswered(std::uint32_t result) {
    Answered();
    OnExhibited.Raise(result);
}
void CharacterTradeModel::OnBidAnswered(std::uint32_t result) {
    Answered();
    OnBid.Raise(result);
}
void CharacterTradeModel::OnHistoryTold(const std::vector<Deal>& deals) {
    Answered();
    OnHistory.Raise(deals);
}

}  // namespace Norwend::Models
