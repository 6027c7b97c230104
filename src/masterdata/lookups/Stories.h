/*
 * Declares four groups of static lookups that hold no state. Single rows come back as a Ptr to
 * const, several as Rows, List or Map. A headline row from GetHeadlineData can go straight into
 * GetPivotPosition, which accepts null.
 */
#pragma once
#include "masterdata/Rows.h"

// Enough for std::optional<Pivot> below: a scoped enum declared this way has int beneath it and
// counts as a complete type.
enum class Pivot;

// The bookshelf, dramas and what characters say by themselves.

namespace Norwend::Zoz {

struct BookShelfTablesHelper {
    static Rows<NorwendData::BookshelfDiaryData> GetDiaryDatasBySpecies(std::uint32_t species);
    static NorwendData::List<NorwendData::BookshelfHistoryData> GetHistoryDatas();
    static Rows<NorwendData::BookshelfHistoryData> GetHisoryDataBySpecies(std::uint32_t species);
    static Ptr<const NorwendData::BookshelfTimeData> GetTimeData(std::uint32_t code);
    static Ptr<const NorwendData::BookshelfHollowbardsData> GetHollowbardsData(std::uint64_t code);
};

struct DramaHeadlineTableHelper {
    static Ptr<const NorwendData::DramaHeadlineData> GetHeadlineData(std::uint64_t code);
    static std::optional<Pivot> GetPivotPosition(Ptr<const NorwendData::DramaHeadlineData> data);
};

struct DramaTableHelper {
    static constexpr std::int32_t SeriesDivideUnit = 10000;
    // Integer division drops the lower four digits: 120345 / 10000 gives series 12.
    static constexpr std::int32_t GetDramaSeries(std::int32_t code) { return code / SeriesDivideUnit; }
    static NorwendData::List<NorwendData::DramaData> GetDramaList(std::int32_t code);
    static Rows<NorwendData::DramaData> GetDramaList(std::int32_t code, std::int32_t index);
};

struct RealTimeTalkTableHelper {
    using Data = NorwendData::RealTimeTalkData;
    static NorwendData::Map<std::uint32_t, NorwendData::List<Data>> GetData(std::uint64_t code);
    static NorwendData::List<Data> GetData(std::uint64_t code, std::uint32_t kind);
};

}  // namespace Norwend::Zoz
