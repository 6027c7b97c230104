#pragma once
#include "models/Model.h"
#include "protocol/eventtrade_exhibit_charcter_struct.h"
#include "protocol/eventtrade_exhibit_information_struct.h"
#include "protocol/eventtrade_history_struct.h"

namespace Norwend::Models {

// During some events players trade beasts of the same rarity: one offers his own for another kind, somebody who has
// that takes the offer, and the server swaps the two. Nobody has more than one offer.
class CharacterTradeModel : public Model<CharacterTradeModel> {
public:
    using Information = Network::mission_protocol::eventtrade_exhibit_information_struct;  // the player's own offer
    using Offer = Network::mission_protocol::eventtrade_exhibit_charcter_struct;           // its id is its owner's
    using Deal = Network::mission_protocol::eventtrade_history_struct;

    CharacterTradeModel();

    Event<const Information&> OnInformation;
    Event<const std::vector<Offer>&> OnOffers;
    Event<std::uint32_t> OnExhibited, OnBid;  // result
    Event<const std::vector<Deal>&> OnHistory;

    void RequestInformation();
    void RequestOffers(std::uint64_t characterCode);  // of that beast
    void Exhibit(std::uint32_t serial, std::uint64_t characterCode);
    void Withdraw() { Exhibit(0, 0); }
    void Bid(std::uint32_t offerId, std::uint32_t serial);
    void RequestHistory();

private:
    void OnInformationTold(const Information& information);
    void OnOffersTold(const std::vector<Offer>& offers);
    void OnExhibitAnswered(std::uint32_t result);
    void OnBidAnswered(std::uint32_t result);
    void OnHistoryTold(const std::vector<Deal>& deals);
};

}  // namespace Norwend::Models
