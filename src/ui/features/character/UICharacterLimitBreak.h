#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

// Raises the highest level that a character can reach.
class UICharacterLimitBreak : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void SetUp(const Shared<Character>& characterInfo);
};
