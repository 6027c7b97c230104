#pragma once
#include "engine/Callback.h"
#include "models/accessory/AccessoryInventoryInfo.h"

namespace Norwend::Models {

// What the player does with accessories. Each request reports once; where the inventory changes, only when it has.
// Without a connection it fails at once. Slots of a character count from 0 here, from 1 on the server.
struct AccessoryRequestHelper {
    using RequestEquipResponse = Callback<std::uint32_t>;                                           // enum_result_state
    using RequestEnhanceResponse = Callback<std::uint32_t, const Shared<AccessoryInventoryInfo>&>;  // null: it failed
    using RequestCompositeResponse = RequestEnhanceResponse;
    using ResponseFavoriteInventoryAccessory = Callback<bool, std::uint32_t, bool>;  // success, slot id, favourite
    using ResponseFavoriteEquipmentAccessory =
        Callback<bool, std::uint32_t, std::uint32_t, bool>;  // success, character, its slot from 1, favourite

    static void RequestEquip(std::uint32_t characterSerial, std::uint32_t slotIndex, std::uint32_t inventorySlotId,
                             const RequestEquipResponse& onCompleted);
    static void RequestSwapEquip(std::uint32_t characterSerial1, std::uint32_t slotIndex1,
                                 std::uint32_t characterSerial2, std::uint32_t slotIndex2,
                                 const RequestEquipResponse& onCompleted);
    static void RequestEnhance(std::uint32_t baseInventorySlotId,
                               const std::vector<std::uint32_t>& materialInventorySlotIds,
                               const RequestEnhanceResponse& onCompleted);
    // `useItemCode` protects the abilities to keep; 0 for none.
    static void RequestComposite(
        std::uint32_t baseInventorySlotId, std::uint32_t materialInventorySlotId, std::uint64_t useItemCode,
        const std::vector<Network::mission_protocol::keep_accessory_ability_struct>& keepAbilityArray,
        const RequestCompositeResponse& onCompleted);
    static void RequestFavoriteInventoryAccessory(std::uint32_t baseInventorySlotId, bool isFavorite,
                                                  const ResponseFavoriteInventoryAccessory& onCompleted);
    static void RequestFavoriteEquipmentAccessory(std::uint32_t caracterSerial, std::uint32_t equipSlot,
                                                  bool isFavorite,
                                                  const ResponseFavoriteEquipmentAccessory& onCompleted);
};

}  // namespace Norwend::Models
