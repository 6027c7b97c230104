#pragma once
#include "models/equipment/EquipmentInventoryInfo.h"

namespace Norwend::Models {

// What a character wears in one of its places now; null where there is nothing.
Shared<EquipmentInventoryInfo> WornEquipment(std::uint32_t characterSerial, std::uint32_t slot);

}  // namespace Norwend::Models
