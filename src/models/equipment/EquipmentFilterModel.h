/*
 * Offers the stateless tests by which a list of equipment is filtered.
 */
#pragma once
#include "models/inventory/InventoryFilterModel.h"
#include "models/library/CharacterLibraryModel.h"

namespace Norwend::Models {

struct EquipmentFilterModel {
    enum class eAcquisitionType { None, Done };

    // True: it stays in the list.
    static bool FilterLibraryDatas(const NorwendData::ItemData& item,
                                   const InventoryFilterModel::EquipmentFilter& filter);
    // True: hidden.
    static bool IsFilteringWeaponType(std::int32_t weaponTypeFilter, std::int32_t weaponType);
    // While the filter is off nothing is hidden; while it is on, only the status Open escapes
    // hiding.
    static bool IsFilteringAcquisitionType(bool acquisitionFilter, CharacterLibraryModel::LibraryDataStatus status);
};

}  // namespace Norwend::Models
