#pragma once
#include "models/accessory/AccessoryInventoryAbilityModel.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// An accessory that the player owns, or that a character wears.
class AccessoryInventoryInfo : public ItemInventoryInfo {
public:
    using Ability = AccessoryInventoryAbilityModel;
    // Alone, an accessory judges its abilities by itself; a wearer judges them among all that it wears.
    explicit AccessoryInventoryInfo(const Network::mission_protocol::accessory_item_struct& record,
                                    Ability::OverLimitPredicator overLimitPredicate = {},
                                    Ability::AvailableEffectValueCalculator availableEffectValueCalculator = {},
                                    std::uint32_t equippedCharacterSerial = 0);
    AccessoryInventoryInfo(const AccessoryInventoryInfo&) = delete;  // its abilities ask it

    std::uint64_t GetedAt = 0;
    bool favorite = false;
    std::uint32_t mark = 0;
    std::uint32_t Exp = 0;
    Ability::List Abilities;
    std::uint32_t EquippedCharacterSerial = 0;

    std::uint32_t InventorySlotId() const { return Serial; }
    bool IsEquiped() const { return EquippedCharacterSerial != 0; }
    Ptr<const NorwendData::AccessoryEquipmentData> Data() const;
    std::int32_t Rarity() const;
    std::uint32_t Level() const;
    bool IsMaxLevel() const;
    Ability::List UnlockedAbilities() const;
    bool IsSameAccessory(const AccessoryInventoryInfo& other) const;
    std::uint32_t EquippedSlotId() const;  // of its wearer, from 0
};

}  // namespace Norwend::Models
