/*
 * Turns a team record of the server into slots in order, and looks up who stands in them. Slots
 * keep only a serial, so the character and its table data are fetched from the inventory at each
 * call and follow what the player owns at that moment.
 */
#include "BattleFormation.h"

#include "models/ItemInventoryModel.h"

namespace Norwend::Models {

Shared<CharacterInventoryInfo> BattleFormationSlot::InventoryInfo() const {
    // An empty slot and a serial that the inventory doesn't know both give null, so callers need
    // one check only.
    const auto* owned = ItemInventoryModel::Get().CharacterInventoryInfoDic.Find(Serial);
    return IsEmpty() || !owned ? nullptr : *owned;
}

Ptr<const NorwendData::CharacterData> BattleFormationSlot::CharacterData() const {
    const auto info = InventoryInfo();
    return info ? info->Data : nullptr;
}

BattleFormationTeam::BattleFormationTeam(const Network::mission_protocol::battleformation_struct& record)
    : FormationId(record.formation_id),
      FormationCode(record.formation_code),
      LeaderSerial(record.leader_serial),
      CardDeckID(record.formation_id),
      MainCardSerial(record.formation_card.main_card_serial),
      SubCardSerialList(record.formation_card.sub_card_serials) {
    for (const auto& slot : record.slots)
        FormationSlots.emplace_back(slot.formation_id, slot.slot, slot.serial);
    // The places 3, 1, 2 of a record become 1, 2, 3; slots with an equal number keep the record's
    // order.
    std::stable_sort(FormationSlots.begin(), FormationSlots.end(),
                     [](const auto& a, const auto& b) { return a.Slot < b.Slot; });
}

// Counts by serial alone, so a character that is no longer owned still fills its slot.
std::uint32_t BattleFormationTeam::FilledSlotCount() const {
    return static_cast<std::uint32_t>(
        std::count_if(FormationSlots.begin(), FormationSlots.end(), [](const auto& slot) { return !slot.IsEmpty(); }));
}

}  // namespace Norwend::Models
