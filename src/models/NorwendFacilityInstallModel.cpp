/*
 * Answers what is asked about the Norwend's facilities. Both levels come back as none, so callers
 * must be ready for a level that isn't there; the serials and the info are whatever NOT_BUILT
 * yields. Each call passes its own name to it.
 */
#include "NorwendFacilityInstallModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

std::optional<std::uint32_t> NorwendFacilityInstallModel::AccessoryFactoryLevel() const {
    NOT_BUILT("NorwendFacilityInstallModel::AccessoryFactoryLevel");
    return std::nullopt;
}
std::optional<std::uint32_t> NorwendFacilityInstallModel::EquipmentProductFacilityLevel() const {
    NOT_BUILT("NorwendFacilityInstallModel::EquipmentProductFacilityLevel");
    return std::nullopt;
}
std::vector<std::uint32_t> NorwendFacilityInstallModel::GetInstalledFacilitySerial(std::int32_t) const {
    return NOT_BUILT("NorwendFacilityInstallModel::GetInstalledFacilitySerial");
}
Shared<const ItemInventoryInfo> NorwendFacilityInstallModel::GetFacilityInfo(std::uint32_t) const {
    return NOT_BUILT("NorwendFacilityInstallModel::GetFacilityInfo");
}

}  // namespace Norwend::Models
