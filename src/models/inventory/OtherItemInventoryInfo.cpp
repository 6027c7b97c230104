/*
 * Copies an item_struct into the entry, overwriting the four fields on every Set, and looks the
 * table row up afresh by ItemCode on each Data call.
 */
#include "OtherItemInventoryInfo.h"

#include "masterdata/lookups/Items.h"

namespace Norwend::Models {

void OtherItemInventoryInfo::Set(const Network::mission_protocol::item_struct& item) {
    Serial = item.serial;
    ItemCode = item.itemcode;
    Count = item.count;
    EvolutionExpirdAt = item.evolution_expird_at;
}
NorwendData::INorwendItemData OtherItemInventoryInfo::Data() const {
    return Zoz::ItemTableHelper::GetItemData(ItemCode, true);
}

}  // namespace Norwend::Models
