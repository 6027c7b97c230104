/*
 * Picks equipment from the player's inventory for a character, a group or a model, and looks at
 * what a character wears. Stock comes from ItemInventoryModel's equipment dictionary, while what
 * is worn comes from the character passed in. Nothing is changed or kept here, and the lists share
 * their entries with the inventory.
 */
#include "OwnedEquipment.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"

namespace Norwend::Models {

using EquipmentList = OwnedEquipment::List;
using Zoz::ItemTableHelper;
using Zoz::OrEmpty;

static const ItemInventoryModel& Owned() {
    return ItemInventoryModel::Get();
}

// ---- What lies in the warehouse

EquipmentList OwnedEquipment::GetCharacterSelectableEquipment(const CharacterInventoryInfo& character,
                                                              std::uint8_t slot, bool exceptEquiping) {
    // Walks the items this character can equip in the slot, so the result follows the order of
    // that table. With exceptEquiping, an item worn in any slot is left out, not just one worn in
    // this slot.
    EquipmentList selectable;
    for (const auto& item :
         ItemTableHelper::GetCharacterEquippableItems(OrEmpty(character.Data).baseCharacterCode, slot))
        if (Owned().EquipmentCountOf(item->code) &&
            !(exceptEquiping && GetEquipedCountFromCharacter(character, item->code)))
            selectable.push_back(Owned().FindEquipment(item->code));
    return selectable;
}
EquipmentList OwnedEquipment::GetCharacterSelectableAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                                       std::optional<std::uint8_t> slot) {
    // An entry can stay in the dictionary with a count of 0, so the count is tested as well.
    return Owned().EquipmentInventoryInfoDic.Select([&](const auto& equipment) {
        return equipment->Count && (slot ? equipment->IsEquippableItem(character.Data, *slot)
                                         : equipment->IsEquippableItem(character.Data));
    });
}
EquipmentList OwnedEquipment::GetEquipItemInventoryInfoListByGroupId(std::uint64_t groupId) {
    return Owned().EquipmentInventoryInfoDic.Select(
        [=](const auto& equipment) { return equipment->Count && OrEmpty(equipment->Data).groupId == groupId; });
}
EquipmentList OwnedEquipment::GetConversionEquioments() {
    return Owned().EquipmentInventoryInfoDic.Select(
        [](const auto& equipment) { return OrEmpty(equipment->Data).conversionEquipmentId != 0; });
}
// Needs both the model and the character it is made for. Generic equipment with the same model
// doesn't match unless the base code agrees.
bool OwnedEquipment::HaveEquipmentByModelID(std::uint64_t baseCharacterCode, std::uint32_t modelID) {
    return Owned().EquipmentInventoryInfoDic.First([=](const auto& equipment) {
        const auto& data = OrEmpty(equipment->Data);
        return data.equipBaseCharacterCode == baseCharacterCode && data.modelId == modelID;
    }) != nullptr;
}

// ---- What is worn

std::int32_t OwnedEquipment::GetEquipedCountFromCharacter(const CharacterInventoryInfo& character,
                                                          std::uint64_t itemCode) {
    // Counts places, not kinds: the same code worn in two slots gives 2.
    return static_cast<std::int32_t>(std::count_if(character.Equipments.begin(), character.Equipments.end(),
                                                   [=](const auto& worn) { return worn.itemcode == itemCode; }));
}
Shared<EquipmentInventoryInfo> OwnedEquipment::GetCharacterEquipedItem(const CharacterInventoryInfo& character,
                                                                       std::size_t slot) {
    // A slot past the end gives null instead of reading outside the list.
    const auto& worn = character.EquipmentInventoryInfos();
    return slot < worn.size() ? worn[slot] : nullptr;
}
bool OwnedEquipment::IsEquippedWithAuxiliaryEquipment(const CharacterInventoryInfo& character, std::uint32_t modelID) {
    // A model id can belong to several items, so each equippable item with that model is compared
    // by code with the auxiliary equipment in every worn slot. An item this character can't equip
    // isn't considered, even if its model matches.
    for (const auto& item : ItemTableHelper::GetCharacterEquippableItems(OrEmpty(character.Data).baseCharacterCode))
        if (item->modelId == modelID)
            for (const auto& worn : character.Equipments)
                for (const auto& auxiliary : worn.aux_equipment)
                    if (auxiliary.itemcode == item->code)
                        return true;
    return false;
}

}  // namespace Norwend::Models
