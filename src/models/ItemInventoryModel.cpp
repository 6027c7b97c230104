/*
 * Finds characters, cards and equipment in the maps that ItemInventoryModel holds, and sends the
 * requests that change auxiliary equipment. Lookups by a map's own key go through Find, while
 * those by base code or species walk the map. What isn't owned comes back as null, zero or an
 * empty list, so callers have to test for it. The requests leave the maps as they are.
 */
#include "ItemInventoryModel.h"

#include "engine/NotBuilt.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/NorwendFacilityInstallModel.h"

namespace Norwend::Models {

// The map is keyed by serial and several characters can share a base code, so this walks it and
// returns the first in the map's order. Characters without a table row are passed over before the
// row is read.
Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromBase(std::uint64_t baseCharacterCode) const {
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (character->Data && character->Data->baseCharacterCode == baseCharacterCode)
            return character;
    return nullptr;
}

// Without a species the first avatar of any kind will do. Because the argument is optional, a
// species of 0 is still a condition and not a missing one.
Shared<CharacterInventoryInfo> ItemInventoryModel::GetAvatar(std::optional<std::int32_t> species) const {
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (Zoz::CharacterTableHelper::IsAvatar(character->Data) && (!species || character->Data->species == *species))
            return character;
    return nullptr;
}

// Unlike GetCharacterFromBase this goes through the whole map and keeps its order; no match gives
// an empty list.
std::vector<Shared<CharacterInventoryInfo>> ItemInventoryModel::GetCharactersFromBase(
    std::uint64_t baseCharacterCode) const {
    std::vector<Shared<CharacterInventoryInfo>> characters;
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        if (character->Data && character->Data->baseCharacterCode == baseCharacterCode)
            characters.push_back(character);
    return characters;
}

void ItemInventoryModel::UpdateAllNorwendEquipmentStatuses() {
    NOT_BUILT("ItemInventoryModel::UpdateAllNorwendEquipmentStatuses");
}
std::string ItemInventoryModel::GetStoneClassificationText() const {
    return NOT_BUILT("ItemInventoryModel::GetStoneClassificationText");
}
std::uint32_t ItemInventoryModel::GetCurrentStyleCharacterSerial(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::GetCurrentStyleCharacterSerial");
}

bool ItemInventoryModel::IsReinForceNorwendParts(std::uint32_t serial) const {
    const auto* item = OtherItemInventoryInfoDic.Find(serial);
    // The time is only tested for being set and not compared with the clock, so the answer stays
    // true until the field is cleared.
    return item && (*item)->EvolutionExpirdAt;
}

std::uint32_t ItemInventoryModel::GetAnimaCount(std::uint64_t) const {
    return NOT_BUILT("ItemInventoryModel::GetAnimaCount");
}

// ---- Equipment

Shared<EquipmentInventoryInfo> ItemInventoryModel::FindEquipment(std::uint64_t itemCode) const {
    // Find gives a pointer to the map's own entry. Returning a copy of the shared pointer keeps
    // the equipment alive for the caller even if the map drops it.
    const auto* equipment = EquipmentInventoryInfoDic.Find(itemCode);
    return equipment ? *equipment : nullptr;
}
std::uint32_t ItemInventoryModel::EquipmentCountOf(std::uint64_t itemCode) const {
    const auto equipment = FindEquipment(itemCode);
    return equipment ? equipment->Count : 0;
}
std::uint32_t ItemInventoryModel::EquipmentCount() const {
    std::uint32_t count = 0;
    // Pieces are added up, not kinds: 3 of one code and 2 of another give 5.
    for (const auto& [code, equipment] : EquipmentInventoryInfoDic)
        count += equipment->Count;
    return count;
}
std::uint32_t ItemInventoryModel::EquipmentLimit() {
    return Zoz::GameSettingsHelper::DefaultLimitWeapon() +
           NorwendFacilityInstallModel::Get().Granted().WeaponWarehousExpansion;
}
ItemInventoryModel::List<EquipmentInventoryInfo> ItemInventoryModel::GetCharacterSelectableAuxiliaryEquipment(
    const CharacterInventoryInfo& character, std::optional<std::uint8_t> slot) const {
    List<EquipmentInventoryInfo> selectable;
    // Entries with a Count of 0 are left out. The slot is tested for being given, not for its
    // value, so slot 0 asks about that slot and not about any.
    for (const auto& [code, equipment] : EquipmentInventoryInfoDic)
        if (equipment->Count &&
            (slot ? equipment->IsEquippableItem(character.Data, *slot) : equipment->IsEquippableItem(character.Data)))
            selectable.push_back(equipment);
    return selectable;
}
bool ItemInventoryModel::SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                       std::uint32_t index, std::uint64_t itemCode) {
    // The lambda captures the parameters by reference, so it has to run before this method
    // returns.
    return Send(
        [&](SenderClient& sender) { sender.C2A_request_change_aux_equipment(characterSerial, slot, index, itemCode); });
}
bool ItemInventoryModel::SendMultiUnlockAuxiliaryEquipmentIndexRequest(
    std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks) {
    // All the unlocks of one character go out in a single message.
    return Send([&](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment_multi(characterSerial, unlocks); });
}

// ---- By serial

Shared<CharacterInventoryInfo> ItemInventoryModel::GetCharacterFromSerial(std::uint32_t serial) const {
    // The serial is the key, so no walk is needed here, unlike with a base code.
    const auto* character = CharacterInventoryInfoDic.Find(serial);
    return character ? *character : nullptr;
}
Shared<CardInventoryInfo> ItemInventoryModel::GetCardInfo(std::uint32_t serial) const {
    const auto* card = CardInventoryDic.Find(serial);
    return card ? *card : nullptr;
}

std::uint32_t ItemInventoryModel::GetPossessionCountByRarity(std::uint32_t /*rarity*/) const {
    return NOT_BUILT("ItemInventoryModel::GetPossessionCountByRarity");
}
std::uint32_t ItemInventoryModel::GetCumulativeItemCount(std::uint64_t /*itemCode*/) const {
    return NOT_BUILT("ItemInventoryModel::GetCumulativeItemCount");
}

}  // namespace Norwend::Models
