#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/SoundSyncFadeData.h"

// What the start of the game asks for: the season's title and loading pictures, downloads ahead, the first character;
// and the music that fades into other music.

namespace Norwend::Zoz {

struct LocalSeasonTableHelper {
    static const auto& LocalSeasonTable() { return Tables().PartialData->LocalSeasonTable; }
    static Ptr<const NorwendData::LocalSeasonData> GetSeasonData(DateTime targetDateTime);
};

struct LocalSeasonLoadingTableHelper {
    static const auto& LocalSeasonLoadingTable() { return Tables().PartialData->LocalSeasonLoadingTable; }
    static Ptr<const NorwendData::LocalSeasonLoadingData> GetSeasonData(DateTime targetDateTime);
};

struct PreDownloadTableHelper {
    static const auto& PreDownloadTable() { return Tables().PreDownloadTable; }
    static NorwendData::List<NorwendData::Text> Get(std::uint32_t areaCode);  // names of asset bundles
};

struct NewAccountSettingTableHelper {
    using Data = NorwendData::NewAccountSettingData;
    static std::uint64_t GetCharacterCode(NorwendData::GENDER gender, std::uint32_t species, std::uint32_t job);
    static Ptr<const Data> GetData(std::uint32_t species, NorwendData::GENDER gender);
};

struct SoundSyncFadeTableHelper {
    using Data = NorwendData::SoundSyncFadeData;
    static const auto& Table() { return Tables().PartialData->SoundSyncFadeTable; }
    static std::string GetKey(std::int32_t fromId, std::int32_t toId);
    static std::string ToKey(const Data& data) { return GetKey(data.fromId, data.toId); }
    static Ptr<const Data> GetItem(std::int32_t fromId, std::int32_t toId);
};

}  // namespace Norwend::Zoz
