/*
 * Deals a hand to each of two sides and then keeps both in step with the battle through
 * ColosseumManager's events. Initialize fills the hands from the match and then subscribes; from
 * there on a changed card goes through Show, which passes the same blind flag as the deal did.
 * SideOf turns a team number into the hand that changes. A change of elixir touches no card data
 * and only refreshes the cost colours.
 */
#include "UIColosseumReplayDecks.h"

#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "ui/features/colosseum/battle/UIColosseumCard.h"

COMPONENT(UIColosseumReplayDecks);

using Norwend::Zoz::ColosseumManager;

void UIColosseumReplayDecks::Initialize() {
    const auto manager = ColosseumManager::GetInstance();
    const auto& match = *manager->IDAndFlag;
    // Only a spectator can get blind cards, and only when the lowest bit of ClOption is set.
    isBlindCard_ = manager->Role() == ColosseumManager::Viewer::Spectator && match.ClOption & 1;
    // A TeamID of 0 counts as team 1 here. The other side is 3 - left, so 1 gives 2 and 2 gives 1.
    const std::uint32_t left = match.TeamID ? match.TeamID : 1;
    Deal(leftCards, left, match.PlayerDeck);
    Deal(rightCards, 3 - left, match.EnemyDeck);
    using Me = UIColosseumReplayDecks;
    manager->OnAddDeckCharacter.Add(this, &Me::OnAddDeckCharacter);
    manager->OnEnemySetCharacter.Add(this, &Me::OnSetCharacter);
    manager->OnCreateCharacterSuccess.Add(this, &Me::OnCreateCharacterSuccess);
    manager->OnElixirUpdate.Add(this, &Me::RefreshCostColor);
}

const UIColosseumReplayDecks::Cards& UIColosseumReplayDecks::SideOf(std::uint32_t teamId) const {
    return ColosseumManager::IsNearSide(teamId) ? leftCards : rightCards;
}
void UIColosseumReplayDecks::Deal(const Cards& cards, std::uint32_t teamId, const Deck& deck) {
    // A deck shorter than the hand leaves slot id 0 in the remaining places: with three entries,
    // cards 3 and 4 get 0.
    for (std::size_t i = 0; i < cards.size(); ++i) {
        cards[i].Initialize(static_cast<int>(i), teamId, nullptr);
        cards[i].SetCardData(i < deck.size() ? deck[i].slot_id : 0, isBlindCard_);
    }
}
void UIColosseumReplayDecks::Show(const Cards& cards, std::uint32_t index, std::uint32_t slotId) const {
    if (auto* card = cards.Get(index))
        card->SetCardData(slotId, isBlindCard_);
}

void UIColosseumReplayDecks::OnAddDeckCharacter(std::uint32_t teamId, const Card& card) {
    Show(SideOf(teamId), card.index, card.slot_id);
}
// What was to come next takes the place of the card that was played.
void UIColosseumReplayDecks::OnSetCharacter(std::uint32_t teamId, std::uint32_t index, const Card& next) {
    const Cards& cards = SideOf(teamId);
    const auto* waiting = cards.Get(next.index);
    if (waiting && waiting->GetSlotID() == next.slot_id)
        return;  // somebody who still hovered has only been moved
    // With index 1 and next.index 4, the card in 4 moves to 1 and then next fills 4. The other way
    // round, next would land in both places.
    if (waiting)
        Show(cards, index, waiting->GetSlotID());
    Show(cards, next.index, next.slot_id);
}
void UIColosseumReplayDecks::OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t index, const Card& next) {
    // The event names no team, so the player's own TeamID is used. A result other than 0 leaves
    // the hand as it is.
    if (result == 0)
        OnSetCharacter(ColosseumManager::GetInstance()->IDAndFlag->TeamID, index, next);
}
void UIColosseumReplayDecks::RefreshCostColor() {
    for (const auto* cards : {&leftCards, &rightCards})
        for (auto& card : *cards)
            card.RefreshCostColor();
}
