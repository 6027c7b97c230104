/*
 * Looks up the character by serial and walks through its equipment for the first piece whose item
 * data names the slot.
 */
#include "WornEquipment.h"

#include "masterdata/ItemData.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

Shared<EquipmentInventoryInfo> WornEquipment(std::uint32_t characterSerial, std::uint32_t slot) {
    // An unknown serial ends in null too.
    if (const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(characterSerial))
        for (const auto& piece : character->EquipmentInventoryInfos())
            if (piece->Data && piece->Data->equipSlot == slot)
                return piece;
    return nullptr;
}

}  // namespace Norwend::Models
