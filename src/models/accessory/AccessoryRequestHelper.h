/*
 * Declares the requests that change accessories on the server, each returning an answer object for
 * the response. Enhancing and composing have answer types of their own that carry the resulting
 * record; the others share the plain Answer. Accessories in the inventory are named by inventory
 * slot id, worn ones by character serial and slot.
 */
#pragma once
#include "models/Answer.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// What the player does with accessories. Slots of a character count from 0 here, from 1 on the server.
struct AccessoryRequestHelper {
    using Record = Network::mission_protocol::accessory_item_struct;
    using RequestEnhanceResponse =
        AnswerOf<std::uint32_t, const Record&, std::uint32_t, const std::vector<std::uint32_t>&>;  // what it is now
    using RequestCompositeResponse = AnswerOf<std::uint32_t, const Record&, std::uint32_t, std::uint32_t>;

    // Mind the order of the arguments: all three are plain 32-bit numbers, so the compiler won't
    // notice a swap.
    static Answer RequestEquip(std::uint32_t characterSerial, std::uint32_t slotIndex, std::uint32_t inventorySlotId);
    static Answer RequestSwapEquip(std::uint32_t characterSerial1, std::uint32_t slotIndex1,
                                   std::uint32_t characterSerial2, std::uint32_t slotIndex2);
    // Takes a list of materials, where a composition takes exactly one.
    static RequestEnhanceResponse RequestEnhance(std::uint32_t baseInventorySlotId,
                                                 const std::vector<std::uint32_t>& materialInventorySlotIds);
    // `useItemCode` protects the abilities to keep; 0 for none.
    static RequestCompositeResponse RequestComposite(
        std::uint32_t baseInventorySlotId, std::uint32_t materialInventorySlotId, std::uint64_t useItemCode,
        const std::vector<Network::mission_protocol::keep_accessory_ability_struct>& keepAbilityArray);
    static Answer RequestFavoriteInventoryAccessory(std::uint32_t baseInventorySlotId, bool isFavorite);
    // For an accessory that a character wears; equipSlot is the position that EquippedSlotId
    // gives.
    static Answer RequestFavoriteEquipmentAccessory(std::uint32_t caracterSerial, std::uint32_t equipSlot,
                                                    bool isFavorite);
    static Answer RequestMarkInventoryAccessory(std::uint32_t baseInventorySlotId, std::uint32_t mark);
    // Takes the wearer's slot in the same numbering as RequestFavoriteEquipmentAccessory.
    static Answer RequestMarkEquipmentAccessory(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                std::uint32_t mark);
};

}  // namespace Norwend::Models
