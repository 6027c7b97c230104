/*
 * Declares the panel that previews a character's battle power while sliders change its level,
 * rarity and equipment. SetUp has to run first, as the other methods work on the copies it makes.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

class Label;
class UIAbilityList;
class UICharacterStatsCell;
class UIItemDataIcon;

// What a character of the collection would be worth at any level and rarity, with any equipment.
class UICharacterCheckStats : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
    using Items = Norwend::Zoz::Rows<NorwendData::ItemData>;

    Bound<UIItemDataIcon> characterDataIcon{"characterDataIcon"}, mainEquipmentDataIcon{"mainEquipmentDataIcon"},
        subEquipmentDataIcon{"subEquipmentDataIcon"};
    Bound<UICharacterStatsCell> levelSliderCell{"levelSliderCell"},
        characterRaritySliderCell{"characterRaritySliderCell"}, mainEquipmentSliderCell{"mainEquipmentSliderCell"},
        subEquipmentSliderCell{"subEquipmentSliderCell"};
    Bound<Label> checkStatsMaxLevel{"checkStatsMaxLevel"}, checkStatsBattlePowerLabel{"checkStatsBattlePowerLabel"};
    Bound<UIAbilityList> abilityList{"abilityList"};

    void SetUp(const Characters& characters);  // at each rarity; they stay as they are

private:
    void SetUpEquipment(CharacterStats::EquipmentType type);
    // A rarity for which there is no piece changes nothing.
    void Wear(CharacterStats::EquipmentType type, int rarity);
    void ChooseLevel(int level);
    void ChooseRarity(int rarity);
    void ResetCheckStatsScreen();

    // Clones, in the order SetUp was given, so the sliders never touch the originals.
    Characters characterInventoryInfos_;
    // One of the copies above, shared with the list: what is set through the list shows here as
    // well.
    Shared<Character> current_;
};
