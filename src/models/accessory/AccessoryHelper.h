#pragma once
#include <cstdint>

namespace Norwend::Models {
class AccessoryInventoryInfo;
}

// What the accessory factory on the player's Norwend can work on, and which accessories aren't given away lightly.
struct AccessoryHelper {
    static bool IsInstalledFacility();
    static bool IsSatisfiedFacilityLevel(std::int32_t rarity);
    static bool ValidateFacilityFunction(const Norwend::Models::AccessoryInventoryInfo& info, bool isShowDialog);
    static bool ShouldRarityWarning(std::int32_t rarity);
};
