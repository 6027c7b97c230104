/*
 * Declares detail windows that add no state to ItemDetailWindow and differ in the key that they
 * accept.
 */
#pragma once
#include "models/library/CharacterLibraryModel.h"
#include "ui/features/library/ItemDetailWindow.h"

// What the collection tells of one thing. Icons open them, too.

class UIEquipmentLibraryDetailWindow : public ItemDetailWindow {
public:
    // A null item is allowed and changes nothing.
    void SetUp(Ptr<const NorwendData::ItemData> item, bool isFromWindowClose);
};

class UIMaterialLibraryDetailWindow : public ItemDetailWindow {
public:
    // The code must be that of a stack item, or nothing is shown.
    void SetUpByStackItemId(std::uint64_t code, bool isAcquirable, bool isEnableBottomButton);
    // Accepts only items whose code carries the anima token; SetupByAnima2Data does the same for
    // anima2.
    void SetupByAnimaData(const NorwendData::INorwendItemData& item);
    void SetupByAnima2Data(const NorwendData::INorwendItemData& item);
};

class UICharacterLibraryDetailWindow : public ItemDetailWindow {
public:
    enum class Tab { Attribute };
    void SetUp(const Norwend::Models::CharacterLibraryModel::Entry& entry, std::uint32_t rarity);
    void ToggleToTab(Tab tab);
};

class UIEquipmentSkillDetailWindow : public ItemDetailWindow {
public:
    void SetUp(std::uint64_t itemCode);
};
