/*
 * Declares a view of two hands that is filled once by Initialize and afterwards changed by private
 * event handlers alone.
 */
#pragma once
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "core/NorwendBehaviour.h"

class UIColosseumCard;

// Both hands of a card battle, for whoever only watches.
class UIColosseumReplayDecks : public NorwendBehaviour {
public:
    void Initialize();

private:
    using Card = Norwend::Network::mission_protocol::colosseum_deck_struct;
    using Deck = Norwend::Zoz::ColosseumIDAndFlag::Deck;
    using Cards = BoundList<UIColosseumCard>;
    const Cards& SideOf(std::uint32_t teamId) const;
    // Places beyond the end of the deck get slot id 0.
    void Deal(const Cards& cards, std::uint32_t teamId, const Deck& deck);
    // Does nothing when the hand has no card at that index.
    void Show(const Cards& cards, std::uint32_t index, std::uint32_t slotId) const;
    void OnAddDeckCharacter(std::uint32_t teamId, const Card& card);
    void OnSetCharacter(std::uint32_t teamId, std::uint32_t index, const Card& next);
    void OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t index, const Card& next);
    void RefreshCostColor();

    Cards leftCards{"leftCards", 5}, rightCards{"rightCards", 5};
    // Set in Initialize before the deal, since each SetCardData call passes it on.
    bool isBlindCard_ = false;
};
