/*
 * Builds the inventory entries for a Norwend's body, cover and parts, each joining what identifies
 * the item with its master data row.
 */
#include "NorwendInventoryInfos.h"

#include "masterdata/NorwendCoverData.h"
#include "masterdata/lookups/Norwend.h"
#include "protocol/item_struct.h"
#include "protocol/norwend_parts_struct.h"

namespace Norwend::Models {

NorwendBodyInventoryInfo::NorwendBodyInventoryInfo(const Network::mission_protocol::item_struct& item)
    : ItemInventoryInfo(item.serial, item.itemcode),
      Data(Zoz::NorwendTableHelper::GetNorwendTableData(item.itemcode)) {}

// Covers have no serial, hence the 0; Data keeps the address of the row, which must outlive this
// entry.
NorwendCoverInventoryInfo::NorwendCoverInventoryInfo(const NorwendData::NorwendCoverData& row)
    : ItemInventoryInfo(0, row.code), Data(&row) {}

// IsEquip, IsEquipKVB and Count keep their values when an entry is filled again.
void NorwendPartsInventoryInfo::Set(const Network::mission_protocol::norwend_parts_struct& parts) {
    Serial = parts.serial;
    ItemCode = parts.code;
    EvolutionExpirdAt = parts.evolution_expird_at;
    IsFavorite = parts.favorite != 0;
    Data = Zoz::NorwendPartsTableHelper::GetItem(parts.code);
}

}  // namespace Norwend::Models
