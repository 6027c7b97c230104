/*
 * Groups stateless queries over the player's equipment and over what a given character wears. The
 * lists hold shared entries of the inventory, so a change made through them shows there too.
 */
#pragma once
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// Which of the player's equipment serves for what, and who wears it.
struct OwnedEquipment {
    using List = ItemInventoryModel::List<EquipmentInventoryInfo>;

    // The items must be in stock, and exceptEquiping also drops those the character wears in other
    // slots.
    static List GetCharacterSelectableEquipment(const CharacterInventoryInfo& character, std::uint8_t slot,
                                                bool exceptEquiping);
    // For one of its slots or for any.
    static List GetCharacterSelectableAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                         std::optional<std::uint8_t> slot = {});
    // Leaves out entries with a count of 0.
    static List GetEquipItemInventoryInfoListByGroupId(std::uint64_t groupId);
    static List GetConversionEquioments();
    static bool HaveEquipmentByModelID(std::uint64_t baseCharacterCode, std::uint32_t modelID);
    static std::int32_t GetEquipedCountFromCharacter(const CharacterInventoryInfo& character, std::uint64_t itemCode);
    // Null if the slot lies beyond the worn list.
    static Shared<EquipmentInventoryInfo> GetCharacterEquipedItem(const CharacterInventoryInfo& character,
                                                                  std::size_t slot);
    static bool IsEquippedWithAuxiliaryEquipment(const CharacterInventoryInfo& character, std::uint32_t modelID);
};

}  // namespace Norwend::Models
