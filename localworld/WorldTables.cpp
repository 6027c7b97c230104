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
static constexpr std::chrono::days kSeason{21};

static std::chrono::sys_days LastDayOfSeason() {
    using namespace std::chrono;
    constexpr days kFirstSunday{3};
    const days today = floor<days>(system_clock::now()).time_since_epoch() - kFirstSunday;
    return sys_days((today + kSeason - days(1)) / kSeason * kSeason + kFirstSunday);
}
std::uint64_t EndOfSeason() {
    using namespace std::chrono;
    return static_cast<std::uint64_t>(duration_cast<milliseconds>(LastDayOfSeason().time_since_epoch()).count());
}
static void SetDay(nlohmann::ordered_json& row, const std::string& which, std::chrono::year_month_day day) {
    row[which + "Year"] = static_cast<int>(day.year());
    row[which + "Month"] = static_cast<unsigned>(day.month());
    row[which + "Day"] = static_cast<unsigned>(day.day());
}
WorldFiles TablesForPlayers() {
    return CompileTables(AppFolders::Content() / "masterdata", [](nlohmann::ordered_json& tables) {
        const auto end = LastDayOfSeason();
        for (auto& season : tables.at("PartialData").at("NewDuelSeasonTable")) {
            SetDay(season, "start", end - kSeason);
            SetDay(season, "end", end);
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
