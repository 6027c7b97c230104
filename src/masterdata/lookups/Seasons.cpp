/*
 * Small lookups in the master tables for seasons, downloads, new characters and music fades. Those
 * that search by a condition return the first row that fits, so table order settles any overlap,
 * while downloads and fades are found by key.
 */
#include "Seasons.h"

#include "engine/TextFormat.h"
#include "masterdata/LocalSeasonData.h"
#include "masterdata/LocalSeasonLoadingData.h"
#include "masterdata/NewAccountSettingData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Null if no season covers the given time.
Ptr<const LocalSeasonData> LocalSeasonTableHelper::GetSeasonData(DateTime targetDateTime) {
    return FirstRow(Tables().PartialData->LocalSeasonTable,
                    [&](const LocalSeasonData& season) { return season.IsBetween(targetDateTime); });
}
Ptr<const LocalSeasonLoadingData> LocalSeasonLoadingTableHelper::GetSeasonData(DateTime targetDateTime) {
    return FirstRow(Tables().PartialData->LocalSeasonLoadingTable,
                    [&](const LocalSeasonLoadingData& season) { return season.IsBetween(targetDateTime); });
}

List<Text> PreDownloadTableHelper::Get(std::uint32_t areaCode) {
    return Tables().PreDownloadTable.Find(areaCode);
}

// All three values must match; without such a row the code comes from an empty row.
std::uint64_t NewAccountSettingTableHelper::GetCharacterCode(GENDER gender, std::uint32_t species, std::uint32_t job) {
    return OrEmpty(FirstRow(Tables().NewAccountSettingTable,
                            [&](const Data& row) {
                                return row.gender == gender && row.species == species && row.job == job;
                            }))
        .characterCode;
}
// The job is left out, so this is the first of possibly several rows.
Ptr<const NewAccountSettingData> NewAccountSettingTableHelper::GetData(std::uint32_t species, GENDER gender) {
    return FirstRow(Tables().NewAccountSettingTable,
                    [&](const Data& row) { return row.species == species && row.gender == gender; });
}

// Pads each number to four digits: 7 and 12 give "0007-0012". The direction matters, as 12 to 7 is
// another key.
std::string SoundSyncFadeTableHelper::GetKey(std::int32_t fromId, std::int32_t toId) {
    return FormatText("{0:d4}-{1:d4}", fromId, toId);
}
Ptr<const SoundSyncFadeData> SoundSyncFadeTableHelper::GetItem(std::int32_t fromId, std::int32_t toId) {
    const std::string key = GetKey(fromId, toId);
    return Tables().PartialData->SoundSyncFadeTable.Find(key);
}

}  // namespace Norwend::Zoz
