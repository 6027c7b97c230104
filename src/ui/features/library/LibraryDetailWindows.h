#pragma once
#include "masterdata/Views.h"
#include "models/CharacterLibraryModel.h"
#include "ui/framework/PlainWindow.h"

// What the collection tells of one thing. Icons open them, too.

class UIEquipmentLibraryDetailWindow : public PlainWindow {
public:
    void SetUp(Ptr<const NorwendData::ItemData> item, bool isOwned);
};

class UIMaterialLibraryDetailWindow : public PlainWindow {
public:
    void SetUpByStackItemId(std::uint64_t code, bool isAcquirable, bool showsPossession);
    void SetupByAnimaData(const NorwendData::INorwendItemData& item);
    void SetupByAnima2Data(const NorwendData::INorwendItemData& item);
};

class UICharacterLibraryDetailWindow : public PlainWindow {
public:
    enum class Tab { Attribute };
    void SetUp(const Norwend::Models::CharacterLibraryModel::Entry& entry, std::uint32_t rarity);
    void ToggleToTab(Tab tab);
};

class UIEquipmentSkillDetailWindow : public PlainWindow {
public:
    void SetUp(std::uint64_t itemCode);
};
