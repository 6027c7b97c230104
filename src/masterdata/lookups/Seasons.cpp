#include "Seasons.h"

namespace Norwend::Zoz {

Ptr<const NorwendData::LocalSeasonData> LocalSeasonTableHelper::GetSeasonData(DateTime targetDateTime) {
    return FirstRow(OrEmpty(Tables().PartialData).LocalSeasonTable,
                    [=](const auto& season) { return season.IsBetween(targetDateTime); });
}

Ptr<const NorwendData::LocalSeasonLoadingData> LocalSeasonLoadingTableHelper::GetSeasonData(DateTime targetDateTime) {
    return FirstRow(OrEmpty(Tables().PartialData).LocalSeasonLoadingTable,
                    [=](const auto& season) { return season.IsBetween(targetDateTime); });
}

}  // namespace Norwend::Zoz
