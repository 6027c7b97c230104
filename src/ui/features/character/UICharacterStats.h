#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

// What a character is worth: its values, level, experience, stamina and anima.
class UICharacterStats : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class AbilityCharacterType {
        PartyCharacter,
        NewCharacter,
        LibraryCharacter
    };  // owned, just won, of the collection
    using Characters = std::vector<Shared<Character>>;
    void SetUp(const Shared<Character>& characterInfo, AbilityCharacterType characterType, bool editable,
               bool isLibraryCharacter, const Characters& characterInfos = {});
    void SetBeastButtonsEnabled(bool enabled);  // those that let a beast go
};
