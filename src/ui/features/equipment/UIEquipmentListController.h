#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

// What a character wears, and what it could wear.
class UIEquipmentListController : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Initialize(const Shared<Character>& characterInfo, bool isOperability);  // false: only to look at
};
