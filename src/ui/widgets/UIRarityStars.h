/*
 * Turns a rarity into visible stars, either sprites named by a layout or whatever children there
 * are.
 */
#pragma once
#include "engine/Component.h"

class Sprite;

class UIRarityStarsTable : public Component {
public:
    BoundList<Sprite> raritySprites{"raritySprites", 6};
    std::size_t RarityCount() const { return raritySprites.size(); }
    void SetRarity(int rarity);
    void SetDepth(int startDepth);
};

// The same with any children.
class UIRarityStarsGrid : public Component {
public:
    int Rarity() const { return rarity_; }
    void SetRarity(int rarity);

private:
    // As last set, even if there are fewer children.
    int rarity_ = 0;
};
