/*
 * Sends the request to break an equipment limit and works out which pieces a character could spend
 * on it. The answer's result and updates of the inventory are raised as separate events, so that
 * windows can react to each. The spendable list is built afresh from the item tables and the owned
 * counts; the possession count sums that list, and the badge type rests on the sum.
 */
#include "EquipmentLimitBreakModel.h"

#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using BadgeType = UINotificationBadgeBadgeType;

EquipmentLimitBreakModel::EquipmentLimitBreakModel() {
    On(&DispatcherClient::A2C_response_equipment_limitbreak_with_item, &EquipmentLimitBreakModel::OnResponseLimitBreak);
    // Not the message itself: what it brings would not be in the inventory yet.
    ItemInventoryModel::Get().OnInventoryUpdated.Add(this, &EquipmentLimitBreakModel::OnInventoryUpdated);
}

AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t,
         const Network::mission_protocol::equip_item_struct&>
EquipmentLimitBreakModel::RequestEquipmentLimitBreak(std::uint32_t serial, std::uint32_t slot,
                                                     std::uint64_t costItemCode, std::uint64_t optionItemCode,
                                                     std::uint32_t campaignCode) {
    return AskFor(
        &DispatcherClient::A2C_response_equipment_limitbreak_with_item,
        [=](SenderClient& sender) {
            sender.C2A_request_equipment_limitbreak_with_item(serial, slot, costItemCode, optionItemCode, campaignCode);
        },
        serial, slot);
}
// The result goes out unjudged, so listeners have to tell success from failure themselves.
void EquipmentLimitBreakModel::OnResponseLimitBreak(std::uint32_t result) {
    OnRecvResultEquipmentLimitBreak.Raise(result);
}
void EquipmentLimitBreakModel::OnInventoryUpdated() {
    OnRecvUpdateInventory.Raise();
}

// ---- What can be spent

EquipmentLimitBreakModel::Equipments EquipmentLimitBreakModel::GetCharacterEquipmentList(
    const NorwendData::CharacterData& charaData) {
    const auto& inventory = ItemInventoryModel::Get();
    Equipments equipments;
    // Only items flagged with isVisibleLimitBreakIcon enter the list, so the total and the badge
    // ignore other equippable ones.
    for (const auto& item : Zoz::ItemTableHelper::GetCharacterEquippableItems(charaData.baseCharacterCode))
        if (item->isVisibleLimitBreakIcon)
            equipments.push_back(
                std::make_shared<EquipmentInventoryInfo>(item->code, inventory.EquipmentCountOf(item->code)));
    return equipments;
}
std::uint32_t EquipmentLimitBreakModel::GetCharacterEquipmentPossessionCount(
    const NorwendData::CharacterData& charaData) {
    // Copies are counted, not kinds: three pieces with counts of 2, 0 and 3 make 5.
    std::uint32_t total = 0;
    for (const auto& equipment : GetCharacterEquipmentList(charaData))
        total += equipment->Count;
    return total;
}
// Missing character data gives no badge, and that test has to precede the dereference; otherwise
// one owned piece is enough.
BadgeType EquipmentLimitBreakModel::CreateEquipLimitBreakBadgeType(const CharacterInventoryInfo& info) {
    return info.Data && GetCharacterEquipmentPossessionCount(*info.Data) ? BadgeType::Normal : BadgeType::None;
}

}  // namespace Norwend::Models
