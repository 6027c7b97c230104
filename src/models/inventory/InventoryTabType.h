#pragma once

namespace Norwend::Models {

// The pages of the inventory.
enum class InventoryTabType {
    None,
    NorwendFacility,
    NorwendParts,
    NorwendBody,
    Equipment,
    Materials,
    Evolution,
    ConsumableItems,
    Anima,
    Others,
    Rune,
    NorwendCover,
    Accessory,
};

}  // namespace Norwend::Models
