#pragma once
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/item_struct.h"

namespace Norwend::Models {

// A thing with a serial of its own that has no kind to itself: a facility, a packed item.
class OtherItemInventoryInfo : public ItemInventoryInfo {
public:
    explicit OtherItemInventoryInfo(const Network::mission_protocol::item_struct& item) { Set(item); }
    void Set(const Network::mission_protocol::item_struct& item);
    std::int32_t ItemCodeToken() const override { return Zoz::DataUtility::ToCodeToken(ItemCode); }

    std::uint32_t Count = 0;
    NorwendData::INorwendItemData Data() const;
};

}  // namespace Norwend::Models
