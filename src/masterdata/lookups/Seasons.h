#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// The decorations of a time of the year: the first season that covers the date.
struct LocalSeasonTableHelper {
    static Ptr<const NorwendData::LocalSeasonData> GetSeasonData(DateTime targetDateTime);
};

struct LocalSeasonLoadingTableHelper {
    static Ptr<const NorwendData::LocalSeasonLoadingData> GetSeasonData(DateTime targetDateTime);
};

}  // namespace Norwend::Zoz
