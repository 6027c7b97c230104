#include "WorldTables.h"

#include <chrono>
#include <nlohmann/json.hpp>

#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "masterdata/RecordTypes.h"
#include "masterdata/WireReader.h"

namespace LocalWorld {

using namespace NorwendData;

const WorldFiles& WorldTableFiles() {
    static const WorldFiles files = CompileTables(AppFolders::Content() / "masterdata");
    return files;
}
// Every third Sunday.
static std::chrono::year_month_day EndOfSeason() {
    using namespace std::chrono;
    constexpr int kFirstSunday = 3, kDays = 21;
    const auto today = floor<days>(system_clock::now()).time_since_epoch().count() - kFirstSunday;
    return sys_days(days((today + kDays - 1) / kDays * kDays + kFirstSunday));
}
WorldFiles TablesForPlayers() {
    return CompileTables(AppFolders::Content() / "masterdata", [](nlohmann::ordered_json& tables) {
        const auto end = EndOfSeason();
        for (auto& season : tables.at("PartialData").at("NewDuelSeasonTable")) {
            season["endYear"] = static_cast<int>(end.year());
            season["endMonth"] = static_cast<unsigned>(end.month());
            season["endDay"] = static_cast<unsigned>(end.day());
        }
        auto& settings = tables.at("GameSettings");
        settings["INFORMATION_EDITION"] = {
            Codecs::Hex(Codecs::Md5(Files::Read(AppFolders::Content() / "online" / "pages" / "news.html")))};
        settings["ASSET_DL_FIRST_CONFIRM_MEGABYTES"] = {"50"};
    });
}

const NorwendDatabase& WorldTables() {
    static const auto file = ReadFile(NorwendDatabaseType, WorldTableFiles().norwendData);
    return *static_cast<const NorwendDatabase*>(file->Root());
}
const NorwendDatabase2& WorldTables2() {
    static const auto file = ReadFile(NorwendDatabase2Type, WorldTableFiles().norwendData2);
    return *static_cast<const NorwendDatabase2*>(file->Root());
}

std::uint64_t WorldSetting(const char* key, std::size_t index) {
    const auto values = WorldTables().GameSettings.Find(key);
    return index < values.size() ? std::stoull(values[index].Str()) : 0;
}
std::uint64_t ReducedPrice(std::uint64_t gold, std::uint32_t campaign) {
    for (const auto& row : WorldTables().PartialData->CampaignTable)
        if (campaign && row.Code == campaign)
            return gold * row.Rate / 100;
    return gold;
}

}  // namespace LocalWorld
