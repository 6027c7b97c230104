#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// What somebody gets for the item code of a reward: the thing itself, or all that is in a pack, in its order and each
// code once. Nothing for 0 and for packs without a row.
std::vector<NorwendData::ItemCountData> RewardItems(std::uint64_t itemCode, std::uint32_t count = 1,
                                                    const NorwendData::NorwendDatabase& tables = Tables());

}  // namespace Norwend::Zoz
