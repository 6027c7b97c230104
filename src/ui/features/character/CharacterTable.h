#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/FittingTable.h"

// A list of characters.
class CharacterTable : public FittingTable<Shared<Norwend::Models::CharacterInventoryInfo>> {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
};
