#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

// A character becomes more than it was.
class UICharacterEvolution : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    bool IsEvolving = false;        // until its scene is over
    bool IsMutationEvolve = false;  // into somebody else
    void SetUp(const Shared<Character>& characterInfo);
};
