/*
 * Declares stateless lookups for library entries, their tabs and habitat rows; a habitat row
 * fetched once can be passed to the warp point and appearance time getters without another search.
 */
#pragma once
#include "masterdata/Rows.h"

// The collection library, and where its monsters and materials are found.

namespace Norwend::Zoz {

struct LibraryTableHelper {
    // Hands out the table by reference, whereas GetAll returns a List by value.
    static const auto& LibraryTable() { return Tables().LibraryTable; }
    static const auto& LibraryTabTable() { return Tables().LibraryTabTable; }
    static NorwendData::List<NorwendData::LibraryData> GetAll();
    static Ptr<const NorwendData::LibraryData> GetByItemCode(std::uint64_t itemCode);
    static std::vector<std::uint32_t> GetPages(std::uint32_t category);
    static Rows<NorwendData::LibraryTabData> GetSpeciesTabs(std::uint32_t category);
    static Rows<NorwendData::LibraryTabData> GetSpeciesTabs(std::uint32_t category, std::uint32_t page);
};

struct HabitatTableHelper {
    using Data = NorwendData::HabitatData;
    // These values index the member table in GetAppearTimeStatus, so both orders must change
    // together; a value added only here yields an empty list.
    enum class AppearTimeType { Morning, Afternoon, Evening, Night, Unknown };
    static Ptr<const Data> GetHabitatData(std::uint64_t code, std::uint32_t rarity);
    static NorwendData::List<std::uint32_t> GetWarpPointList(std::uint64_t code, std::uint32_t rarity);
    static NorwendData::List<std::uint32_t> GetWarpPointList(Ptr<const Data> data);
    static NorwendData::List<bool> GetAppearTimeStatus(Ptr<const Data> data, AppearTimeType type);
    static bool GetAppearTimeStatus(Ptr<const Data> data, AppearTimeType type, std::int32_t index);
};

}  // namespace Norwend::Zoz
