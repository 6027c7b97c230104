/*
 * Holds the saved looks of the player's Norwend and keeps them in step with the server. Requests
 * go out without touching the local list; the handlers registered in the constructor change it
 * when an answer arrives and then raise the events. A full answer rebuilds the list, while an
 * accepted save or renaming changes the slot object in place, so whoever shares that slot sees the
 * new values. Serials in a record are turned into codes through the item inventory, which
 * therefore has to be filled before the records are read.
 */
#include "NorwendExteriorSlotModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "masterdata/GameSettings.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/NorwendTableData.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/norwend_exterior_slot_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

// ---- One slot

NorwendExteriorSlotInfo::NorwendExteriorSlotInfo(const Record& record) : SlotNo(record.slot) {
    UpdateSlotInfo(record);
}

// Serves both a new slot and an accepted save. A record with body 0 falls back to the first body
// in the inventory; if the inventory has none either, the former serial stays, which is 0 in a new
// slot.
void NorwendExteriorSlotInfo::UpdateSlotInfo(const Record& record) {
    const auto& owned = ItemInventoryModel::Get();
    if (record.body)
        EquipBodySerial = record.body;
    else if (!owned.NorwendBodyInventoryDic.empty())
        EquipBodySerial = owned.NorwendBodyInventoryDic.begin()->first;
    // The code changes only if the body is owned and its row is known. Otherwise the former code
    // stays.
    if (const auto body = owned.FindNorwendBody(EquipBodySerial); body && body->Data)
        EquipBodyCode = body->Data->code;
    Description = record.description;
    EquipCoverCode = record.cover;
    EquipNorwendParts = record.parts;
    // Codes of parts are looked up by serial, because CreateSlotInfoStruct sends them as 0. A part
    // that isn't in the inventory keeps the code the record came with.
    for (auto& part : EquipNorwendParts)
        if (const auto* info = owned.NorwendPartsInventoryDic.Find(part.serial); info && (*info)->Data)
            part.code = (*info)->Data->code;
}

// ---- Requests

NorwendExteriorSlotModel::NorwendExteriorSlotModel() {
    On(&DispatcherClient::A2C_response_get_norwend_exterior, &NorwendExteriorSlotModel::OnSlots);
    On(&DispatcherClient::A2C_response_set_norwend_exterior, &NorwendExteriorSlotModel::OnSaved);
    On(&DispatcherClient::A2C_response_change_norwend_exterior_description,
       &NorwendExteriorSlotModel::OnDescriptionChanged);
}

void NorwendExteriorSlotModel::SendRequestGetNorwendExterior() {
    Send([](SenderClient& sender) { sender.C2A_request_get_norwend_exterior(0); });
}

// Mixes two sources: number and description come from the slot, but body, cover and parts come
// from what the Norwend wears now. The looks stored in the slot itself are not sent.
static NorwendExteriorSlotInfo::Record CreateSlotInfoStruct(
    const NorwendExteriorSlotInfo& slot, const Network::mission_protocol::field_self_norwend_information_struct& own) {
    NorwendExteriorSlotInfo::Record record;
    record.slot = slot.SlotNo;
    record.description = slot.Description;
    record.body = own.main_body_serial;
    record.cover = own.main_cover_code;
    record.parts = own.equipparts;
    // Works on the copy in the record, so the codes of the worn parts stay as they are.
    for (auto& part : record.parts)
        part.code = 0;  // the server knows it
    return record;
}
void NorwendExteriorSlotModel::SendRequestSaveNorwendExterior(const NorwendExteriorSlotInfo& slot) {
    // Without the player's own field object there is no look to save, and nothing is sent.
    if (const auto self = TheField::Self())
        Send([&](SenderClient& sender) {
            sender.C2A_request_set_norwend_exterior(CreateSlotInfoStruct(slot, self->NorwendInfo));
        });
}
void NorwendExteriorSlotModel::SendRequestChangeNorwendExteriorDescription(std::uint32_t slotNo,
                                                                           const std::string& description) {
    Send([&](SenderClient& sender) { sender.C2A_request_change_norwend_exterior_description(slotNo, description); });
}

// ---- Answers. What the server has refused changes nothing.

NorwendExteriorSlotModel::Slot NorwendExteriorSlotModel::Find(std::uint32_t slotNo) const {
    // Searches by number, since a slot's place in the list need not match its SlotNo.
    const auto found = std::find_if(ExterilorSlotInfoList.begin(), ExterilorSlotInfoList.end(),
                                    [=](const Slot& slot) { return slot->SlotNo == slotNo; });
    return found == ExterilorSlotInfoList.end() ? nullptr : *found;
}

void NorwendExteriorSlotModel::OnSlots(const std::vector<Record>& slots) {
    // The slots are made anew, so one that a caller kept from before gets no further updates from
    // here.
    ExterilorSlotInfoList.clear();
    for (const Record& record : slots)
        ExterilorSlotInfoList.push_back(Slot::Make(record));
    OnRecvNorwendExteriorSlot.Raise(ExterilorSlotInfoList);
}
void NorwendExteriorSlotModel::OnSaved(std::uint32_t result, const Record& record) {
    if (TellRefusal(result))
        return;
    // A record for an unknown slot adds nothing to the list, yet the event below is still raised.
    if (const Slot slot = Find(record.slot))
        slot->UpdateSlotInfo(record);
    OnRecvNorwendExteriorSlot.Raise(ExterilorSlotInfoList);
}

// Changes the local copy without telling the server or raising an event; OnDescriptionChanged does
// the latter.
NorwendExteriorSlotModel::Slot NorwendExteriorSlotModel::UpdateInfoDescription(std::uint32_t slotNo,
                                                                               const std::string& description) {
    const Slot slot = Find(slotNo);
    if (slot)
        slot->UpdateDescription(description);
    return slot;
}
void NorwendExteriorSlotModel::OnDescriptionChanged(std::uint32_t result, std::uint32_t slotNo,
                                                    const std::string& description) {
    if (TellRefusal(result))
        return;
    // Listeners are told only if the slot was found, so they don't receive a null slot from here.
    if (const Slot slot = UpdateInfoDescription(slotNo, description))
        OnRecvChangeNorwendExteriorDescription.Raise(slot);
}

// ---- Sets of parts for duels

Ptr<UserFlagCategory> NorwendExteriorSlotModel::DuelPartsSetCategory() {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryDuelPartsSet);
}
std::uint64_t NorwendExteriorSlotModel::DuelPartsSetIndex() {
    return Zoz::GameSettings::Get<std::uint64_t>(UserFlagKey::CategoryDuelPartsSet, 1, "0");
}
void NorwendExteriorSlotModel::SendDuelNorwendParts(std::int64_t slotNo) {
    // The flag isn't changed locally. The new value is sent first, and then the category is
    // requested from UserFlagModel.
    Send([&](SenderClient& sender) {
        sender.C2A_request_setflag(DuelPartsSetCategory()->Category, DuelPartsSetIndex(), slotNo);
    });
    UserFlagModel::Get().Request(UserFlagKey::CategoryDuelPartsSet);
}

}  // namespace Norwend::Models
