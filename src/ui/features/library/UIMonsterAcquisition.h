#pragma once
#include "ui/features/card/UICardLibraryDetailWindow.h"

// Where a beast lives, which differs by its rarity.
class UIMonsterAcquisition : public UICardAcquisition {
public:
    Bound<Label> rarityLabel{"rarityLabel"};
    void Set(std::uint64_t code, std::uint32_t rarity);
};
