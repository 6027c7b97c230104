#pragma once
#include "masterdata/ItemConvertData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Which item turns into which. A kind of window limits the search to its own rows.
struct ItemConvertTableHelper {
    using Data = NorwendData::ItemConvertData;
    using UiType = std::optional<Data::eUIType>;
    static Ptr<const Data> GetItemConvertData(std::uint64_t srcCode, std::uint64_t dstCode, UiType uiType = {});
    static bool CanConvertItem(UiType type, std::uint64_t srcCode, std::uint64_t destCode, std::uint32_t srcCount);
    static bool HasConvertItem(UiType uiType, std::uint64_t characterCode);  // from its second anima
};

}  // namespace Norwend::Zoz
