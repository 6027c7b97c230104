#pragma once
#include <optional>

#include "models/ItemInventoryInfo.h"
#include "models/Model.h"

namespace Norwend::Models {

// The facilities that the player has built into the Norwend.
class NorwendFacilityInstallModel : public Model<NorwendFacilityInstallModel> {
public:
    // Levels of what is installed; none without it.
    std::optional<std::uint32_t> AccessoryFactoryLevel() const;
    std::optional<std::uint32_t> EquipmentProductFacilityLevel() const;
    std::vector<std::uint32_t> GetInstalledFacilitySerial(std::int32_t type) const;  // enum_norwendfacility_effect_type
    Shared<const ItemInventoryInfo> GetFacilityInfo(std::uint32_t serial) const;
};

}  // namespace Norwend::Models
