/*
 * Finds rows of the bookshelf, drama, headline and talk tables by the numbers that name them.
 * FirstRow gives a single row, AllRows those whose member matches, and Find what is stored under a
 * key. The narrower lookups build on the wider ones: GetHisoryDataBySpecies filters
 * GetHistoryDatas, and the two-argument forms of GetDramaList and GetData start from the forms
 * with one argument.
 */
#include "Stories.h"

#include "engine/Widget.h"
#include "masterdata/BookshelfDiaryData.h"
#include "masterdata/BookshelfHistoryData.h"
#include "masterdata/BookshelfTimeData.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaHeadlineData.h"
#include "masterdata/NorwendDatabasePartial.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Rows<BookshelfDiaryData> BookShelfTablesHelper::GetDiaryDatasBySpecies(std::uint32_t species) {
    return AllRows(Tables().BookshelfDiaryTable, &BookshelfDiaryData::species, species);
}
List<BookshelfHistoryData> BookShelfTablesHelper::GetHistoryDatas() {
    return Tables().BookshelfHistoryTable;
}
Rows<BookshelfHistoryData> BookShelfTablesHelper::GetHisoryDataBySpecies(std::uint32_t species) {
    return AllRows(GetHistoryDatas(), &BookshelfHistoryData::species, species);
}
Ptr<const BookshelfTimeData> BookShelfTablesHelper::GetTimeData(std::uint32_t code) {
    return FirstRow(Tables().BookshelfTimeTable, &BookshelfTimeData::code, code);
}
Ptr<const BookshelfHollowbardsData> BookShelfTablesHelper::GetHollowbardsData(std::uint64_t code) {
    return Tables().PartialData->BookshelfHollowbardsTable.Find(code);
}

Ptr<const DramaHeadlineData> DramaHeadlineTableHelper::GetHeadlineData(std::uint64_t code) {
    return FirstRow(Tables().PartialData->DramaHeadlineTable, &DramaHeadlineData::code, code);
}
std::optional<Pivot> DramaHeadlineTableHelper::GetPivotPosition(Ptr<const DramaHeadlineData> data) {
    // Null and a number beyond BottomRight both give no position. Without the upper check, the
    // cast below could make a Pivot that matches no enumerator.
    if (!data || data->textPosition > static_cast<std::uint32_t>(Pivot::BottomRight))
        return std::nullopt;
    return static_cast<Pivot>(data->textPosition);  // in the same order
}

List<DramaData> DramaTableHelper::GetDramaList(std::int32_t code) {
    return DatabaseAsset::GetInstance().DramaTable().Find(code);
}
Rows<DramaData> DramaTableHelper::GetDramaList(std::int32_t code, std::int32_t index) {
    // `index` is compared with a member and isn't a place in the list, so several rows can come
    // back.
    return AllRows(GetDramaList(code), &DramaData::index, index);
}

Map<std::uint32_t, List<RealTimeTalkData>> RealTimeTalkTableHelper::GetData(std::uint64_t code) {
    return Tables().RealTimeTalkDataTable.Find(code);
}
List<RealTimeTalkData> RealTimeTalkTableHelper::GetData(std::uint64_t code, std::uint32_t kind) {
    return GetData(code).Find(kind);
}

}  // namespace Norwend::Zoz
