#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"

// Dresses a character, or lets the player see how it would look.
class UICharacterOutfit : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Callback<> OnDisabledOutfitWindow;  // it is hidden, with whatever was tried on
    bool IsDressingRoom = false;        // the character wears what it doesn't own
    void SetUp(const Shared<Character>& charaInfo,
               const Callback<const Shared<Character>&, std::uint64_t>& onChangeCharacterModelView,
               bool isFromLibrary);  // the character in that costume
    void OnChangedCostume(const Shared<Character>& charaInfo, std::uint64_t costumeCode);
    void SelectPremiumCostumeCell(std::uint64_t itemCode);
    void CloseClear();
};
