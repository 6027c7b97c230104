#pragma once
#include "models/library/CharacterLibraryModel.h"
#include "ui/features/inventory/ItemDetailWindow.h"

class UICharacterLibraryDetailWindow : public ItemDetailWindow {
public:
    enum class Tab { Attribute };
    void SetUp(const Norwend::Models::CharacterLibraryModel::Entry& entry, std::uint32_t rarity);
    void ToggleToTab(Tab tab);
};
