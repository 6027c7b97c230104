/*
 * Answers lookups in the library, library tab and habitat tables, with FirstRow for a single
 * record and AllRows for several. Page lists are derived from the tabs of a category. Habitat
 * getters work on a row found beforehand by code and rarity, and turn a null row into an empty
 * list.
 */
#include "Library.h"

#include "engine/Contains.h"
#include "masterdata/HabitatData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/NorwendDatabasePartial.h"

namespace Norwend::Zoz {

using namespace NorwendData;

List<LibraryData> LibraryTableHelper::GetAll() {
    return Tables().LibraryTable;
}
Ptr<const LibraryData> LibraryTableHelper::GetByItemCode(std::uint64_t itemCode) {
    // Code 0 gives null without a search, even if a row carried that code.
    return itemCode ? FirstRow(GetAll(), &LibraryData::code, itemCode) : nullptr;
}
std::vector<std::uint32_t> LibraryTableHelper::GetPages(std::uint32_t category) {
    std::vector<std::uint32_t> pages;
    // Pages keep the order in which the tabs first mention them and are not sorted: tabs on pages
    // 2, 1, 2 give 2, 1.
    for (const auto& tab : GetSpeciesTabs(category))
        if (!Contains(pages, tab->page))
            pages.push_back(tab->page);
    return pages;
}
Rows<LibraryTabData> LibraryTableHelper::GetSpeciesTabs(std::uint32_t category) {
    return AllRows(Tables().LibraryTabTable.Find(category));
}
Rows<LibraryTabData> LibraryTableHelper::GetSpeciesTabs(std::uint32_t category, std::uint32_t page) {
    return AllRows(Tables().LibraryTabTable.Find(category), &LibraryTabData::page, page);
}

Ptr<const HabitatData> HabitatTableHelper::GetHabitatData(std::uint64_t code, std::uint32_t rarity) {
    return FirstRow(Tables().PartialData->HabitatTable,
                    [&](const Data& row) { return row.code == code && row.rarity == rarity; });
}
List<std::uint32_t> HabitatTableHelper::GetWarpPointList(std::uint64_t code, std::uint32_t rarity) {
    return GetWarpPointList(GetHabitatData(code, rarity));
}
List<std::uint32_t> HabitatTableHelper::GetWarpPointList(Ptr<const Data> data) {
    return data ? data->warpPointCodeList : List<std::uint32_t>();
}
List<bool> HabitatTableHelper::GetAppearTimeStatus(Ptr<const Data> data, AppearTimeType type) {
    // The order must match AppearTimeType, whose value is the index: Evening is 2 and picks the
    // third entry.
    constexpr List<bool> Data::*kTimes[] = {&Data::morning, &Data::afternoon, &Data::evening, &Data::night,
                                            &Data::unknown};
    const auto index = static_cast<std::size_t>(type);
    // The row is tested before it is dereferenced. A negative type has become a huge index, so it
    // fails the range test just as 5 does.
    return data && index < std::size(kTimes) ? (*data).*kTimes[index] : List<bool>();
}
bool HabitatTableHelper::GetAppearTimeStatus(Ptr<const Data> data, AppearTimeType type, std::int32_t index) {
    return GetAppearTimeStatus(data, type).Get(static_cast<std::size_t>(index));
}

}  // namespace Norwend::Zoz
