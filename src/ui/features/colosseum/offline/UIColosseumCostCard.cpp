#include "UIColosseumCostCard.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

COMPONENT(UIColosseumCostCard);
COMPONENT(UIColosseumNextCard);

Color UIColosseumCostCard::ColorOf(int cost) {
    constexpr Color kColors[] = {{1, 0, 0, 1}, {0, 0, 1, 1}, {0, 1, 0, 1}, {1, 0.92156863f, 0.015686275f, 1}};
    return cost >= 1 && cost <= kMost ? kColors[cost - 1] : Color::White();
}
void UIColosseumCostCard::SetCardColor(int cost) {
    rootCard->color = ColorOf(cost);
    rootCardLabel->text = std::to_string(cost);
}
void UIColosseumCostCard::SetSeen(bool isSeen) {
    rootCard->GetObject().SetActive(isSeen);
}

void UIColosseumNextCard::OnWake() {
    if (characterCounter < 1 || characterCounter > kMost)
        characterCounter = 1;
    SetCardColor(characterCounter);
}
int UIColosseumNextCard::GetNextData() {
    const int now = characterCounter;
    characterCounter = now % kMost + 1;
    SetCardColor(characterCounter);
    return now;
}
