#pragma once
#include "engine/Ref.h"
#include "masterdata/DataUtility.h"

namespace Norwend::Models {

// One entry of what the player owns. Every kind of thing has a class of its own.
class ItemInventoryInfo : public Tracked {
public:
    std::uint32_t Serial = 0;  // 0 for kinds that have none
    std::uint64_t ItemCode = 0;
    std::uint64_t EvolutionExpirdAt = 0;  // by the server's clock; 0 while none runs

    ItemInventoryInfo() = default;
    ItemInventoryInfo(std::uint32_t serial, std::uint64_t itemCode)
        : Serial(serial), ItemCode(itemCode), token_(Zoz::DataUtility::ToCodeToken(itemCode)) {}
    virtual ~ItemInventoryInfo() = default;

    virtual std::int32_t ItemCodeToken() const { return token_; }  // enum_item_code_token

private:
    std::int32_t token_ = 0;
};

}  // namespace Norwend::Models
