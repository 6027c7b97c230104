/*
 * Turns a drag on the card into a character on the map. OnDrag asks the battle for one and moves
 * it with the finger, and the end of the drag locks the card. Refresh then sets the character
 * going, unlocks the card and takes the next type.
 */
#include "UIClosseumCharacterDragItem.h"

#include "battle/colosseum/ColosseumOfflineAI.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "ui/features/colosseum/battle/UIDragAndDrop.h"
#include "ui/features/colosseum/offline/UIColosseumBattleMain.h"

COMPONENT(UIClosseumCharacterDragItem);

void UIClosseumCharacterDragItem::Initialize(UIColosseumBattleMain& battle) {
    battle_ = battle;
    rootCharacter_ = nullptr;
    isDrop_ = false;
    SetCardColor(type);
}

void UIClosseumCharacterDragItem::OnDrag(Vector2) {
    const auto point = UIDragAndDrop::TouchPosition3D();
    if (isDrop_ || !battle_ || !point)
        return;
    // This stays null when the elixir doesn't suffice; each further move then asks again.
    if (!rootCharacter_)
        rootCharacter_ = battle_->CreateCharacter(type, *point);
    if (!rootCharacter_)
        return;
    rootCharacter_->GetObject().SetPosition(*point);
    rootCard->color = Color::Gray();
}

void UIClosseumCharacterDragItem::Refresh() {
    isDrop_ = false;
    const auto character = std::exchange(rootCharacter_, nullptr);
    // A card that brought nobody keeps its type.
    if (!character)
        return;
    character->BornInitialize(true, ColosseumOfflineAI::DynamicallyState::Search);
    character->SetCardOpen();
    type = battle_->GetNextCard().GetNextData();
    SetCardColor(type);
}
