#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

class UILevelUpMaterialInfoCell;

// Items become a character's experience.
class UILevelUp : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void SetUp(const Shared<Character>& characterInfo, bool isInParty);
    void ResetCellsCount();  // nothing is chosen any more
    UILevelUpMaterialInfoCell* GetUILevelUpMaterialCell(int index) const;
};
