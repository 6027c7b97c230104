#pragma once
#include "models/Answer.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/StackItemInventoryInfo.h"

namespace Norwend::Models {

// A place for further equipment behind a piece that a character wears.
struct AuxiliaryEquipmentIndexModel {
    std::optional<std::uint64_t> ItemCode;  // none while it is locked, 0 while it is empty

    bool IsLock() const { return !ItemCode; }
    bool IsEmpty() const { return !ItemCode.value_or(0); }
    Ptr<const NorwendData::ItemData> ItemData() const;
    std::optional<NorwendData::ArmorParam> AuxiliaryArmorParam() const;  // what it adds to the character
};

// All places behind one piece.
class AuxiliaryEquipmentSlotModel {
public:
    explicit AuxiliaryEquipmentSlotModel(const Network::mission_protocol::equip_item_struct& equipment);
    static std::uint32_t IndexLimit();

    std::vector<AuxiliaryEquipmentIndexModel> Indexes;
    std::optional<std::uint32_t> ShouldUnlockIndex() const;  // the first locked one
    std::uint32_t UnlockedSlotsTotalNum() const;
};

// One of the prices for which places can be unlocked.
class AuxiliaryEquipmentUnlockIndexModel {
public:
    using Costs = std::vector<RequirementItemModel>;

    AuxiliaryEquipmentUnlockIndexModel(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t patternCode,
                                       std::vector<std::uint32_t> levelsFromUnlocked);

    const std::uint32_t characterSerial, slot, patternCode;
    const std::vector<std::uint32_t> levelsFromUnlocked;  // places to unlock, from 1

    Costs costs() const;      // with what the player has now
    Costs CostItems() const;  // all but the gold
    RequirementItemModel CostGold;
    void UpdateCosts() { CostGold.UpdateInventoryInfo(); }
    bool IsUnlockable() const;
    bool IsUnlockableIgnoreGold() const;

    Answer Request() const;

private:
    std::vector<NorwendData::ItemCountData> Prices() const;
};

// The auxiliary equipment of one character, as it was when this was made.
class AuxiliaryEquipmentModel {
public:
    using RequestChangeEquipmentResult =
        AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint64_t,
                 const Network::mission_protocol::aux_levelup_struct&>;  // result, character, slot, index, item, level
    using Equipments = std::vector<Shared<EquipmentInventoryInfo>>;

    explicit AuxiliaryEquipmentModel(Shared<CharacterInventoryInfo> character);

    const Shared<CharacterInventoryInfo> character;
    std::vector<AuxiliaryEquipmentSlotModel> SlotModels;  // by CharacterStats::EquipmentType

    // Of the locked places up to and with `endIndex`.
    std::uint32_t GetUnlockIndexCount(std::uint32_t slot, std::uint32_t endIndex) const;
    std::vector<AuxiliaryEquipmentUnlockIndexModel> CreateUnlockIndexModels(std::uint32_t slot,
                                                                            std::uint32_t endIndex) const;
    std::optional<NorwendData::ArmorParam> GetCurrentEquipmentAuxiliaryArmorParam(std::uint32_t slot,
                                                                                  std::uint32_t index) const;
    Equipments GetSelectableEquipment(std::optional<std::uint8_t> slot = {}) const;

    // Null empties the place.
    RequestChangeEquipmentResult RequestChangeEquipment(std::uint32_t slot, std::uint32_t index,
                                                        Ptr<const EquipmentInventoryInfo> info) const;

private:
    std::vector<std::uint32_t> LockedLevels(std::uint32_t slot, std::uint32_t endIndex) const;
};

}  // namespace Norwend::Models
