#pragma once
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/Forward.h"

// What the player's Norwend can be built of.

namespace Norwend::Models {

class NorwendBodyInventoryInfo : public ItemInventoryInfo {
public:
    explicit NorwendBodyInventoryInfo(const Network::mission_protocol::item_struct& item);
    std::int32_t ItemCodeToken() const override { return 20; }

    Ptr<const NorwendData::NorwendTableData> Data;
    bool IsEquip = false;  // in use, when that was last looked up
};

class NorwendCoverInventoryInfo : public ItemInventoryInfo {
public:
    explicit NorwendCoverInventoryInfo(const NorwendData::NorwendCoverData& row);
    std::int32_t ItemCodeToken() const override { return 23; }

    Ptr<const NorwendData::NorwendCoverData> Data;
    bool IsEquip = false;
};

class NorwendPartsInventoryInfo : public ItemInventoryInfo {
public:
    explicit NorwendPartsInventoryInfo(const Network::mission_protocol::norwend_parts_struct& parts) { Set(parts); }
    void Set(const Network::mission_protocol::norwend_parts_struct& parts);
    std::int32_t ItemCodeToken() const override { return 21; }

    Ptr<const NorwendData::NorwendPartsData> Data;
    bool IsFavorite = false;
    bool IsEquip = false, IsEquipKVB = false;  // on the Norwend; in a preset of the battle between Norwends
    std::int32_t Count = 0;                    // of all owned parts that look like it
};

}  // namespace Norwend::Models
