/*
 * Decides which equipment a filtered list keeps: an item stays when none of the rarity, race and
 * weapon type filters hides it.
 */
#include "EquipmentFilterModel.h"

#include "masterdata/ItemData.h"

namespace Norwend::Models {

bool EquipmentFilterModel::FilterLibraryDatas(const NorwendData::ItemData& item,
                                              const InventoryFilterModel::EquipmentFilter& filter) {
    return !InventoryFilterModel::IsFilteringRarity(filter.RarityFilter, item.rarity) &&
           !InventoryFilterModel::IsFilteringRace(filter.RaceFilter, item.species) &&
           !IsFilteringWeaponType(filter.EquipTypeFilter, item.equipSlot);
}
bool EquipmentFilterModel::IsFilteringWeaponType(std::int32_t weaponTypeFilter, std::int32_t weaponType) {
    // The filter is a mask with one bit for each weapon type, and a zero mask hides nothing. Mask
    // 6, binary 110, keeps types 1 and 2 and hides type 0.
    return weaponTypeFilter && !(static_cast<std::uint32_t>(weaponTypeFilter) >> (weaponType & 31) & 1);
}
bool EquipmentFilterModel::IsFilteringAcquisitionType(bool acquisitionFilter,
                                                      CharacterLibraryModel::LibraryDataStatus status) {
    return acquisitionFilter && status != CharacterLibraryModel::LibraryDataStatus::Open;
}

}  // namespace Norwend::Models
