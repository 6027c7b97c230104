/*
 * Sends what windows want done with characters, costumes, slots and beasts to the server and hands
 * back an answer for each. Each function pairs one A2C response with the C2A request that brings
 * it, and AskFor ties the two together. Nothing is stored here: the outcome reaches the caller
 * through the returned answer.
 */
#include "CharacterRequests.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/equipment_slot_enhance_material_struct.h"
#include "protocol/individual_value_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

Answer CharacterRequests::Wear(std::uint32_t serial, std::uint64_t costume) {
    // The serial goes to AskFor as well as into the request, as in the next three functions; those
    // further down pass none.
    return AskFor(
        &DispatcherClient::A2C_response_costume_equip,
        [=](SenderClient& sender) { sender.C2A_request_costume_equip(serial, costume); }, serial);
}
AnswerOf<std::uint32_t, std::uint64_t, std::uint64_t, const CharacterRequests::Record&> CharacterRequests::UseSphere(
    std::uint32_t serial, std::uint64_t itemCode) {
    return AskFor(
        &DispatcherClient::A2C_response_use_zuzerevova,
        [=](SenderClient& sender) { sender.C2A_request_use_zuzerevova(serial, itemCode); }, serial);
}
AnswerOf<std::uint32_t, std::uint64_t, std::uint32_t, std::uint32_t, const CharacterRequests::IndividualValue&>
CharacterRequests::DrawValues(std::uint32_t serial, std::uint64_t itemCode) {
    // The request takes the item before the serial, the reverse of this function's own parameters.
    // Both are integers, so a swap would still compile.
    return AskFor(&DispatcherClient::A2C_response_iv_lottery,
                  [=](SenderClient& sender) { sender.C2A_request_iv_lottery(itemCode, serial); });
}
Answer CharacterRequests::KeepValues(std::uint32_t serial) {
    return AskFor(
        &DispatcherClient::A2C_response_iv_fix, [=](SenderClient& sender) { sender.C2A_request_iv_fix(serial); },
        serial);
}

Answer CharacterRequests::EnhanceSlot(
    std::uint32_t serial, std::uint32_t slot, std::uint32_t level,
    const std::vector<Network::mission_protocol::equipment_slot_enhance_material_struct>& materials) {
    // The lambda holds references to the parameters, as in Recycle, so it can run only until this
    // function returns; keeping it for later would need copies.
    return AskFor(&DispatcherClient::A2C_response_equipment_slot_enhance_levelup, [&](SenderClient& sender) {
        sender.C2A_request_equipment_slot_enhance_levelup(serial, slot, level, materials, 0);
    });
}
Answer CharacterRequests::UseStaff(std::uint64_t staff, std::uint64_t character, std::uint64_t costume) {
    return AskFor(&DispatcherClient::A2C_response_use_super_change_staff,
                  [=](SenderClient& sender) { sender.C2A_request_use_super_change_staff(staff, character, costume); });
}
Answer CharacterRequests::Recycle(const std::vector<std::uint32_t>& beasts, std::uint32_t campaignCode) {
    return AskFor(&DispatcherClient::A2C_response_recyclemonsters,
                  [&](SenderClient& sender) { sender.C2A_request_recyclemonsters(beasts, campaignCode); });
}

}  // namespace Norwend::Models
