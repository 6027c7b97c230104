#include "WorldTables.h"

#include <chrono>
#include <nlohmann/json.hpp>

#include "Clock.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/TextFormat.h"
#include "masterdata/RecordTypes.h"
#include "masterdata/TableCompiler.h"
#include "masterdata/WireReader.h"

namespace LocalWorld {

using namespace NorwendData;

const WorldFiles& WorldTableFiles() {
    static const WorldFiles files = CompileTables(AppFolders::Content() / "masterdata");
    return files;
}
static constexpr std::chrono::days kSeason{21};

// With the Monday after the third Sunday: always still to come, also on that Sunday.
static std::chrono::sys_days NextSeason() {
    using namespace std::chrono;
    constexpr days kFirstMonday{4};
    const days today = floor<days>(Clock::now()).time_since_epoch() - kFirstMonday;
    return sys_days((today / kSeason + 1) * kSeason + kFirstMonday);
}
std::uint64_t EndOfSeason() {
    using namespace std::chrono;
    return static_cast<std::uint64_t>(duration_cast<milliseconds>(NextSeason().time_since_epoch()).count());
}
static void SetDay(nlohmann::ordered_json& row, const std::string& which, std::chrono::year_month_day day) {
    row[which + "Year"] = static_cast<int>(day.year());
    row[which + "Month"] = static_cast<unsigned>(day.month());
    row[which + "Day"] = static_cast<unsigned>(day.day());
}
// Before that day, as the tables write it: in the time of Japan.
static std::string Midnight(std::chrono::year_month_day day) {
    return FormatText("{0:D4}-{1:D2}-{2:D2} 09:00", static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                      static_cast<unsigned>(day.day()));
}
// Whatever has the boss of the day or the week in it comes anew each time, for as long as somebody may play.
static void RepeatBosses(nlohmann::ordered_json& schedules) {
    constexpr std::uint32_t kDay = 24 * 3600, kFirstWeekly = 1'000'000, kTimes = 60;
    const auto now = static_cast<std::uint32_t>(NowInSeconds());
    const nlohmann::ordered_json rows = schedules;
    for (nlohmann::ordered_json row : rows) {
        const std::uint32_t length = row.at("code") >= kFirstWeekly ? 7 * kDay : kDay;
        if (row.at("endAt") < now)
            continue;
        for (std::uint32_t time = 0, begin = now / length * length; time < kTimes; ++time, begin += length) {
            row["beginAt"] = begin;
            row["endAt"] = begin + length - 1;
            schedules.push_back(row);
        }
    }
}
WorldFiles TablesForPlayers() {
    return CompileTables(AppFolders::Content() / "masterdata", [](nlohmann::ordered_json& tables) {
        const auto end = NextSeason();
        for (auto& season : tables.at("PartialData").at("NewDuelSeasonTable")) {
            SetDay(season, "start", end - kSeason);
            SetDay(season, "end", end - std::chrono::days(1));  // it is open on that day
        }
        for (auto& sale : tables.at("PartialData").at("CampaignScheduleTable"))
            sale["ExpiredAt"] = Midnight(end);
        for (auto& [id, season] : tables.at("GuildMissionSeasonTable").items()) {
            season["startTime"] = season["displayStartTime"] = Midnight(end - kSeason);
            season["endTime"] = season["displayEndTime"] = Midnight(end);
        }
        for (auto& [code, event] : tables.at("PartialData").at("EventMapTable").items())  // for some weeks, always
            for (auto& place : event.at("mapDataList"))
                event["endTime"] = place["endTime"] = Midnight(end + kSeason);
        for (auto& season : tables.at("PartialData").at("FishSeasonTable"))
            if (season.at("endTime") > Midnight(end)) {
                season["startTime"] = Midnight(end - kSeason);
                season["endTime"] = Midnight(end);
            }
        for (const char* offers : {"GpsListTable", "GpsHintTable"})  // gifts at some place
            for (auto& offer : tables.at("PartialData").at(offers))
                if (offer.value("viewType", 0) == 1) {
                    offer["getStartAt"] = Midnight(end - kSeason);
                    offer["getEndAt"] = Midnight(end);
                }
        for (auto& [code, offer] : tables.at("ShopTabLineUpItemTable").items())
            if (offer.contains("expiredAt"))
                offer["expiredAt"] = EndOfSeason() / 1000;
        for (auto& conversion : tables.at("PartialData2").at("ItemAutoConvertTable"))
            if (conversion.at("convertDate") > Midnight(end))
                conversion["convertDate"] = Midnight(end);
        RepeatBosses(tables.at("DailyBossScheduleTable"));
        for (auto& legend : tables.at("PartialData").at("LegendaryBossScheduleTable"))
            legend["endAt"] = EndOfSeason() / 1000;
        for (auto& tower : tables.at("TowerScheduleTable"))
            if (tower.at("endAt") != 0)
                tower["endAt"] = EndOfSeason() / 1000;
        auto& settings = tables.at("GameSettings");
        settings["INFORMATION_EDITION"] = {
            Codecs::Hex(Codecs::Md5(Files::Read(AppFolders::Content() / "online" / "pages" / "news.html")))};
        settings["NEWCOMERS_PLAY_AT_ONCE"] = {"1"};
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
