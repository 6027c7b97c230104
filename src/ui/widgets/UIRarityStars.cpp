/*
 * Shows as many stars as the rarity says and hides the others, by their place in the list or among
 * the children.
 */
#include "UIRarityStars.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UIRarityStarsTable);
COMPONENT(UIRarityStarsGrid);

void UIRarityStarsTable::SetRarity(int rarity) {
    // A rarity of 3 shows places 0, 1 and 2; 0 hides all.
    for (std::size_t i = 0; i < raritySprites.size(); ++i)
        UIUtility::SetActive(raritySprites.Get(i), static_cast<int>(i) < rarity);
}
void UIRarityStarsTable::SetDepth(int startDepth) {
    for (Sprite& sprite : raritySprites)
        sprite.depth = startDepth++;
}

void UIRarityStarsGrid::SetRarity(int rarity) {
    rarity_ = rarity;
    const auto& stars = GetObject().Children();
    for (std::size_t i = 0; i < stars.size(); ++i)
        stars[i]->SetActive(static_cast<int>(i) < rarity);
}
