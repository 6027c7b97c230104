#include <algorithm>

#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipboardslot_struct.h"
#include "ui/windows/CommonDialogManager.h"

// Equipment that lies in the warehouse, and what is asked of the server for equipment that is worn.

namespace Norwend::Models {

using EquipmentList = ItemInventoryModel::List<EquipmentInventoryInfo>;
using Network::mission_protocol::enum_result_state;
using Zoz::ItemTableHelper;
using Zoz::OrEmpty;

// ---- What there is

Shared<EquipmentInventoryInfo> ItemInventoryModel::FindEquipment(std::uint64_t itemCode) const {
    return EquipmentInventoryInfoDic.Get(itemCode);
}
std::uint32_t ItemInventoryModel::EquipmentCountOf(std::uint64_t itemCode) const {
    const auto equipment = FindEquipment(itemCode);
    return equipment ? equipment->Count : 0;
}
std::uint32_t ItemInventoryModel::EquipmentCount() const {
    std::uint32_t count = 0;
    for (const auto& [code, equipment] : EquipmentInventoryInfoDic)
        count += equipment->Count;
    return count;
}
std::uint32_t ItemInventoryModel::EquipmentLimit() {
    return Zoz::GameSettingsHelper::DefaultLimitWeapon() +
           NorwendFacilityInstallModel::Get().Granted().WeaponWarehousExpansion;
}

EquipmentList ItemInventoryModel::GetCharacterSelectableEquipment(const CharacterInventoryInfo& character,
                                                                  std::uint8_t slot, bool exceptEquiping) const {
    EquipmentList selectable;
    for (const auto& item :
         ItemTableHelper::GetCharacterEquippableItems(OrEmpty(character.Data).baseCharacterCode, slot))
        if (EquipmentCountOf(item->code) && !(exceptEquiping && GetEquipedCountFromCharacter(character, item->code)))
            selectable.push_back(FindEquipment(item->code));
    return selectable;
}
EquipmentList ItemInventoryModel::GetCharacterSelectableAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                                           std::optional<std::uint8_t> slot) const {
    return EquipmentInventoryInfoDic.Select([&](const auto& equipment) {
        return equipment->Count && (slot ? equipment->IsEquippableItem(character.Data, *slot)
                                         : equipment->IsEquippableItem(character.Data));
    });
}
EquipmentList ItemInventoryModel::GetEquipItemInventoryInfoListByGroupId(std::uint64_t groupId) const {
    return EquipmentInventoryInfoDic.Select(
        [=](const auto& equipment) { return equipment->Count && OrEmpty(equipment->Data).groupId == groupId; });
}
EquipmentList ItemInventoryModel::GetConversionEquioments() const {
    return EquipmentInventoryInfoDic.Select(
        [](const auto& equipment) { return OrEmpty(equipment->Data).conversionEquipmentId != 0; });
}
bool ItemInventoryModel::HaveEquipmentByModelID(std::uint64_t baseCharacterCode, std::uint32_t modelID) const {
    return EquipmentInventoryInfoDic.First([=](const auto& equipment) {
        const auto& data = OrEmpty(equipment->Data);
        return data.equipBaseCharacterCode == baseCharacterCode && data.modelId == modelID;
    }) != nullptr;
}

// ---- What is worn

std::int32_t ItemInventoryModel::GetEquipedCountFromCharacter(const CharacterInventoryInfo& character,
                                                              std::uint64_t itemCode) {
    return static_cast<std::int32_t>(std::count_if(character.Equipments.begin(), character.Equipments.end(),
                                                   [=](const auto& worn) { return worn.itemcode == itemCode; }));
}
Shared<EquipmentInventoryInfo> ItemInventoryModel::GetCharacterEquipedItem(const CharacterInventoryInfo& character,
                                                                           std::size_t slot) {
    const auto& worn = character.EquipmentInventoryInfos();
    return slot < worn.size() ? worn[slot] : nullptr;
}
bool ItemInventoryModel::IsEquippedWithAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                          std::uint32_t modelID) {
    for (const auto& item : ItemTableHelper::GetCharacterEquippableItems(OrEmpty(character.Data).baseCharacterCode))
        if (item->modelId == modelID)
            for (const auto& worn : character.Equipments)
                for (const auto& auxiliary : worn.aux_equipment)
                    if (auxiliary.itemcode == item->code)
                        return true;
    return false;
}

// ---- Wearing

void ItemInventoryModel::SendEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                              std::uint64_t itemCode) {
    Ask([=](SenderClient& sender) { sender.C2A_request_character_equipment(characterSerial, slot, itemCode); });
}
bool ItemInventoryModel::SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                       std::uint32_t index, std::uint64_t itemCode) {
    return Send(
        [=](SenderClient& sender) { sender.C2A_request_change_aux_equipment(characterSerial, slot, index, itemCode); });
}
bool ItemInventoryModel::SendUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                                  std::uint32_t costCode) {
    return Send(
        [=](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment(characterSerial, slot, costCode); });
}
bool ItemInventoryModel::SendMultiUnlockAuxiliaryEquipmentIndexRequest(
    std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks) {
    return Send([&](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment_multi(characterSerial, unlocks); });
}

void ItemInventoryModel::OnResponseCharacterEquipment(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint64_t,
                                                      const StackRecords& returnItems) {
    Answered();
    if (result == enum_result_state::success)
        OpenRuneReductionWindow(returnItems);
}

// ---- Runes on the equipment's board

void ItemInventoryModel::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                   std::uint32_t boardSlot, bool dryRun, std::uint32_t campaignCode) {
    Send([=](SenderClient& sender) {
        sender.C2A_request_equipment_board_new(characterSerial, equipSlot, boardSlot, dryRun, campaignCode);
    });
}
void ItemInventoryModel::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                   const std::vector<std::uint32_t>& boardSlots, bool dryRun,
                                                   std::uint32_t campaignCode) {
    Send([&](SenderClient& sender) {
        sender.C2A_request_equipment_board_multiple(characterSerial, equipSlot, boardSlots, dryRun, campaignCode);
    });
}
void ItemInventoryModel::OnResponseEquipmentBoard(std::uint32_t result, std::uint32_t characterSerial) {
    const auto character = GetCharacterFromSerial(characterSerial);
    if (result == enum_result_state::success && character)
        character->ClearParameterInfoCache();
}

void ItemInventoryModel::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                               std::uint32_t boardSlot) {
    Ask([=](SenderClient& sender) {
        sender.C2A_request_equipment_board_remove(characterSerial, equipSlot, boardSlot);
    });
}
void ItemInventoryModel::OnResponseRemoveRuneIndividually(
    std::uint32_t result, std::uint32_t, std::uint32_t, const Serials&,
    const Network::mission_protocol::equipboardslot_struct& openSlots, const StackRecords& runeItems) {
    Answered();
    if (result != enum_result_state::success)
        return;
    OnRecvRemoveRuneIndividually.Raise(openSlots);
    OpenRuneReductionWindow(runeItems);
}
void ItemInventoryModel::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot) {
    Ask([=](SenderClient& sender) { sender.C2A_request_remove_rune(characterSerial, equipSlot); });
}
void ItemInventoryModel::OnResponseRemoveRune(std::uint32_t result, std::uint32_t, std::uint32_t,
                                              const StackRecords& runeItems) {
    Answered();
    if (result != enum_result_state::success)
        return;
    OnRecvRemoveRune.Raise();
    OpenRuneReductionWindow(runeItems);
}

// ---- Dismantling, of parts of the Norwend too

void ItemInventoryModel::SendRequestItemDismantle(const EquipmentInventoryInfo& equipment) {
    AskOnline([&](SenderClient& sender) { sender.C2A_request_dismantle_item({{equipment.ItemCode, 1}}); });
}
bool ItemInventoryModel::IsDismantled(std::uint32_t result, const Codes& gotten, const Serials& quantities,
                                      bool areParts) {
    Answered();
    const bool isDone = result == enum_result_state::success;
    if (!isDone)
        CommonDialogManager::Open_Ok(
            Zoz::TextOf(areParts ? "DIC_ERROR_NORWEND_PARTS_DISMANTLE" : "DIC_ERROR_EQUIPMENT_DISMANTLE"),
            {this, &ItemInventoryModel::Refresh});
    else if (!gotten.empty() && !quantities.empty())
        ShowDismantled(gotten[0], quantities[0], areParts);
    return isDone;
}
void ItemInventoryModel::OnResponceItemsDismantle(std::uint32_t result, const Codes& itemCodes,
                                                  const Serials& quantities) {
    if (IsDismantled(result, itemCodes, quantities, false))
        OnEquipmentDismantleComplete.Raise();
}

}  // namespace Norwend::Models
