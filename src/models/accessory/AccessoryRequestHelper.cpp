/*
 * Sends the player's accessory actions to the server, each by naming the response it awaits and a
 * function that sends the request, both handed to AskFor. Character slots are raised by one on the
 * way out, while serials, inventory slot ids and marks go unchanged. Where a request concerns one
 * inventory slot or one worn slot, AskFor also gets that place, in the server's numbering.
 */
#include "AccessoryRequestHelper.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/accessory_item_struct.h"
#include "protocol/keep_accessory_ability_struct.h"

namespace Norwend::Models {

using Helper = AccessoryRequestHelper;
using Server = DispatcherClient;

Answer Helper::RequestEquip(std::uint32_t characterSerial, std::uint32_t slotIndex, std::uint32_t inventorySlotId) {
    // Slot 0 becomes 1. The value that EquippedSlotId gives for nowhere would wrap round to 0, so
    // callers have to rule it out first.
    const std::uint32_t slot = slotIndex + 1;
    // The raised slot goes both into the request and to AskFor; passing slotIndex to one of them
    // would make the two speak of different slots.
    return AskFor(
        &Server::A2C_response_accessory_equipment,
        [=](SenderClient& sender) { sender.C2A_request_accessory_equipment(characterSerial, slot, inventorySlotId); },
        characterSerial, slot);
}
Answer Helper::RequestSwapEquip(std::uint32_t characterSerial1, std::uint32_t slotIndex1,
                                std::uint32_t characterSerial2, std::uint32_t slotIndex2) {
    // Both sides are converted, but only the first one is given to AskFor, so the order of the two
    // characters matters to the caller.
    const std::uint32_t slot = slotIndex1 + 1, theirs = slotIndex2 + 1;
    return AskFor(
        &Server::A2C_response_swap_equipment_accessory,
        [=](SenderClient& sender) {
            sender.C2A_request_swap_equipment_accessory(characterSerial1, slot, characterSerial2, theirs);
        },
        characterSerial1, slot);
}

// ---- What makes a new accessory

Helper::RequestEnhanceResponse Helper::RequestEnhance(std::uint32_t baseInventorySlotId,
                                                      const std::vector<std::uint32_t>& materialInventorySlotIds) {
    // No place is passed to AskFor here or for a composition. The function captures by reference,
    // which spares a copy of the list but means that it must run while the caller's arguments
    // still exist; the others capture by value.
    return AskFor(&Server::A2C_response_accessory_enhancement, [&](SenderClient& sender) {
        sender.C2A_request_accessory_enhancement(baseInventorySlotId, materialInventorySlotIds);
    });
}
Helper::RequestCompositeResponse Helper::RequestComposite(
    std::uint32_t baseInventorySlotId, std::uint32_t materialInventorySlotId, std::uint64_t useItemCode,
    const std::vector<Network::mission_protocol::keep_accessory_ability_struct>& keepAbilityArray) {
    // The same rule on lifetime holds for keepAbilityArray.
    return AskFor(&Server::A2C_response_accessory_composite, [&](SenderClient& sender) {
        sender.C2A_request_accessory_composite(baseInventorySlotId, materialInventorySlotId, useItemCode,
                                               keepAbilityArray);
    });
}

// ---- Kept and marked ones

Answer Helper::RequestFavoriteInventoryAccessory(std::uint32_t baseInventorySlotId, bool isFavorite) {
    // An inventory slot id is enough to name an accessory in the inventory, and it isn't a
    // character slot, so nothing is added to it.
    return AskFor(
        &Server::A2C_response_favorite_inventory_accessory,
        [=](SenderClient& sender) { sender.C2A_request_favorite_inventory_accessory(baseInventorySlotId, isFavorite); },
        baseInventorySlotId);
}
Answer Helper::RequestFavoriteEquipmentAccessory(std::uint32_t caracterSerial, std::uint32_t equipSlot,
                                                 bool isFavorite) {
    // A worn accessory is named by its wearer and slot instead, with the slot raised as for
    // equipping.
    const std::uint32_t slot = equipSlot + 1;
    return AskFor(
        &Server::A2C_response_favorite_equipment_accessory,
        [=](SenderClient& sender) {
            sender.C2A_request_favorite_equipment_accessory(caracterSerial, slot, isFavorite);
        },
        caracterSerial, slot);
}
// The mark is passed on as it is, without a check of its range.
Answer Helper::RequestMarkInventoryAccessory(std::uint32_t baseInventorySlotId, std::uint32_t mark) {
    return AskFor(
        &Server::A2C_response_mark_inventory_accessory,
        [=](SenderClient& sender) { sender.C2A_request_mark_inventory_accessory(baseInventorySlotId, mark); },
        baseInventorySlotId);
}
Answer Helper::RequestMarkEquipmentAccessory(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                             std::uint32_t mark) {
    // Has to be raised before the lambda copies it, so that the request and AskFor get the same
    // number.
    const std::uint32_t slot = equipSlot + 1;
    return AskFor(
        &Server::A2C_response_mark_equipment_accessory,
        [=](SenderClient& sender) { sender.C2A_request_mark_equipment_accessory(characterSerial, slot, mark); },
        characterSerial, slot);
}

}  // namespace Norwend::Models
