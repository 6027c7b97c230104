#include "AccessoryRequestHelper.h"

#include "models/PendingAnswer.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/accessory_item_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/keep_accessory_ability_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::accessory_item_struct;
using Network::mission_protocol::enum_result_state;
using Zoz::NetworkManager;

static constexpr std::uint32_t kSuccess = enum_result_state::success;
static constexpr std::uint32_t kNotSent = PendingAnswer::kNotSent;

// Nobody is asked about an accessory that has no place any more.
static bool CanAsk(std::uint32_t slotIndex) {
    return NetworkManager::ExistSender() && slotIndex != ~0u;
}
static SenderClient& Sender() {
    return *NetworkManager::GetInstance()->GetSender();
}

// Once the characters show what they wear now.
static void ReportWorn(std::uint32_t result, const AccessoryRequestHelper::RequestEquipResponse& onCompleted) {
    if (result != kSuccess)
        return onCompleted(result);
    PendingAnswer::ReportAfter(ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo,
                               [onCompleted] { onCompleted(kSuccess); });
}

void AccessoryRequestHelper::RequestEquip(std::uint32_t characterSerial, std::uint32_t slotIndex,
                                          std::uint32_t inventorySlotId, const RequestEquipResponse& onCompleted) {
    if (!CanAsk(slotIndex))
        return onCompleted(kNotSent);
    PendingAnswer::Expect(
        &DispatcherClient::A2C_response_accessory_equipment,
        [onCompleted](std::uint32_t result, std::uint32_t, std::uint32_t, std::uint32_t) {
            ReportWorn(result, onCompleted);
        },
        characterSerial, slotIndex + 1);
    Sender().C2A_request_accessory_equipment(characterSerial, slotIndex + 1, inventorySlotId);
}

void AccessoryRequestHelper::RequestSwapEquip(std::uint32_t characterSerial1, std::uint32_t slotIndex1,
                                              std::uint32_t characterSerial2, std::uint32_t slotIndex2,
                                              const RequestEquipResponse& onCompleted) {
    if (!CanAsk(slotIndex1) || !CanAsk(slotIndex2))
        return onCompleted(kNotSent);
    PendingAnswer::Expect(
        &DispatcherClient::A2C_response_swap_equipment_accessory,
        [onCompleted](std::uint32_t result, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t) {
            ReportWorn(result, onCompleted);
        },
        characterSerial1, slotIndex1 + 1);
    Sender().C2A_request_swap_equipment_accessory(characterSerial1, slotIndex1 + 1, characterSerial2, slotIndex2 + 1);
}

// ---- What makes a new accessory

static void Report(std::uint32_t result, const accessory_item_struct& accessory,
                   const AccessoryRequestHelper::RequestEnhanceResponse& onCompleted) {
    if (result != kSuccess)
        return onCompleted(result, nullptr);
    PendingAnswer::ReportAfter(ItemInventoryModel::Get().OnUpdateAccessoryInventoryInfo, [accessory, onCompleted] {
        onCompleted(kSuccess, std::make_shared<AccessoryInventoryInfo>(accessory));
    });
}

void AccessoryRequestHelper::RequestEnhance(std::uint32_t baseInventorySlotId,
                                            const std::vector<std::uint32_t>& materialInventorySlotIds,
                                            const RequestEnhanceResponse& onCompleted) {
    if (!NetworkManager::ExistSender())
        return onCompleted(kNotSent, nullptr);
    PendingAnswer::Expect(&DispatcherClient::A2C_response_accessory_enhancement,
                          [onCompleted](std::uint32_t result, const accessory_item_struct& accessory, std::uint32_t,
                                        const std::vector<std::uint32_t>&) { Report(result, accessory, onCompleted); });
    Sender().C2A_request_accessory_enhancement(baseInventorySlotId, materialInventorySlotIds);
}

void AccessoryRequestHelper::RequestComposite(
    std::uint32_t baseInventorySlotId, std::uint32_t materialInventorySlotId, std::uint64_t useItemCode,
    const std::vector<Network::mission_protocol::keep_accessory_ability_struct>& keepAbilityArray,
    const RequestCompositeResponse& onCompleted) {
    if (!NetworkManager::ExistSender())
        return onCompleted(kNotSent, nullptr);
    PendingAnswer::Expect(&DispatcherClient::A2C_response_accessory_composite,
                          [onCompleted](std::uint32_t result, const accessory_item_struct& accessory, std::uint32_t,
                                        std::uint32_t) { Report(result, accessory, onCompleted); });
    Sender().C2A_request_accessory_composite(baseInventorySlotId, materialInventorySlotId, useItemCode,
                                             keepAbilityArray);
}

// ---- Favourites

void AccessoryRequestHelper::RequestFavoriteInventoryAccessory(std::uint32_t baseInventorySlotId, bool isFavorite,
                                                               const ResponseFavoriteInventoryAccessory& onCompleted) {
    if (!NetworkManager::ExistSender())
        return onCompleted(false, baseInventorySlotId, isFavorite);
    PendingAnswer::Expect(
        &DispatcherClient::A2C_response_favorite_inventory_accessory,
        [onCompleted](std::uint32_t result, std::uint32_t slotId, std::uint32_t mode) {
            onCompleted(result == kSuccess, slotId, mode != 0);
        },
        baseInventorySlotId, std::uint32_t{isFavorite});
    Sender().C2A_request_favorite_inventory_accessory(baseInventorySlotId, isFavorite);
}

void AccessoryRequestHelper::RequestFavoriteEquipmentAccessory(std::uint32_t caracterSerial, std::uint32_t equipSlot,
                                                               bool isFavorite,
                                                               const ResponseFavoriteEquipmentAccessory& onCompleted) {
    if (!CanAsk(equipSlot))
        return onCompleted(false, caracterSerial, equipSlot + 1, isFavorite);
    PendingAnswer::Expect(
        &DispatcherClient::A2C_response_favorite_equipment_accessory,
        [onCompleted](std::uint32_t result, std::uint32_t character, std::uint32_t slot, std::uint32_t mode) {
            onCompleted(result == kSuccess, character, slot, mode != 0);
        },
        caracterSerial, equipSlot + 1, std::uint32_t{isFavorite});
    Sender().C2A_request_favorite_equipment_accessory(caracterSerial, equipSlot + 1, isFavorite);
}

}  // namespace Norwend::Models
