#pragma once
#include "models/library/CharacterLibraryModel.h"
#include "ui/features/inventory/ItemDetailWindow.h"

class UICharacterLibraryDetailWindow : public ItemDetailWindow {
public:
    enum class Tab { Attribute, Ability, Skill, Habitat, ColosseumOperation, Equipments, Outfit };
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    void SetUp(const Entry& entry, std::uint32_t rarity);
    // The same, with the way back to the player's own character.
    void SetUpWithSwitchCharacterWindow(const Entry& entry, std::uint32_t rarity) { SetUp(entry, rarity); }
    void ToggleToTab(Tab tab);
};
