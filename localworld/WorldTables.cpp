/*
 * Compiles the sample tables in two forms. WorldTableFiles keeps them as they are written, once
 * for the process, and the lookups at the end read from these. TablesForPlayers compiles them anew
 * and first passes the JSON through three steps that move seasons, bosses and events to dates
 * around today. Seasons and events are all counted from NextSeason, so they begin and end
 * together.
 */
#include "WorldTables.h"

#include <chrono>
#include <nlohmann/json.hpp>
#include <utility>

#include "Days.h"
#include "OtherRows.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableCompiler.h"
#include "masterdata/WireReader.h"
#include "protocol/enum_quest_category.h"

namespace LocalWorld {

using namespace NorwendData;
using Json = nlohmann::ordered_json;
using Day = std::chrono::sys_days;

std::filesystem::path OtherRows() {
    return hasOtherRows ? AppFolders::Content() / "otherrows" : std::filesystem::path();
}
const WorldFiles& WorldTableFiles() {
    static const WorldFiles files = CompileTables(AppFolders::Content() / "masterdata", OtherRows());
    return files;
}

// Has to be as long as Term::Season in Days: NextSeason() - kSeason is taken for the first day of
// the season that is running.
static constexpr std::chrono::days kSeason{21};
static std::chrono::sys_days NextSeason() {
    return std::chrono::sys_days(std::chrono::days(Days::EndOf(Term::Season, Days().Today())));
}
std::uint64_t EndOfSeason() {
    using namespace std::chrono;
    return static_cast<std::uint64_t>(duration_cast<milliseconds>(NextSeason().time_since_epoch()).count());
}
// Midnight before that day, as the tables write it: in the time of Japan.
static void SetDay(Json& row, const std::string& which, std::chrono::year_month_day day) {
    row[which + "Year"] = static_cast<int>(day.year());
    row[which + "Month"] = static_cast<unsigned>(day.month());
    row[which + "Day"] = static_cast<unsigned>(day.day());
    // Days here begin at midnight UTC, when it is nine in the morning in Japan.
    row[which + "Hour"] = 9;
}
static std::string Midnight(std::chrono::year_month_day day) {
    // Fixed widths, as in "2027-02-08 09:00", let such texts be compared as times, which the code
    // below relies on.
    return FormatText("{0:D4}-{1:D2}-{2:D2} 09:00", static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                      static_cast<unsigned>(day.day()));
}
// Whatever has the boss of the day or the week in it comes anew each time, for as long as somebody may play.
static void RepeatBosses(Json& schedules) {
    constexpr std::uint32_t kDay = 24 * 3600, kTimes = 60;
    const auto now = static_cast<std::uint32_t>(NowInSeconds());
    // A copy, because the loop adds rows to `schedules`, which would upset a walk through it.
    const Json rows = schedules;
    for (Json row : rows) {
        const std::uint32_t length = TermOfBoss(row.at("code")) == Term::Week ? 7 * kDay : kDay;
        // A row that is over isn't repeated. The others stay in the table themselves, beside their
        // repetitions.
        if (row.at("endAt") < now)
            continue;
        // Rounds down to the start of the running day or week: 1000000 seconds give 950400 for a
        // day and 604800 for a week. Weeks counted like this begin on Thursday, the first day of
        // 1970. Sixty repetitions last sixty days or sixty weeks, and each ends one second before
        // the next begins.
        for (std::uint32_t time = 0, begin = now / length * length; time < kTimes; ++time, begin += length) {
            row["beginAt"] = begin;
            row["endAt"] = begin + length - 1;
            schedules.push_back(row);
        }
    }
}
// The same for seasons, so that whoever plays past the end of one finds the next. `date` writes begin and end into a
// row; false: that one belongs to no season.
template <class Date>
static void RepeatSeasons(Json& rows, Date date) {
    constexpr std::uint32_t kTimes = 9, kKeysApart = 1000;
    // Takes the old rows out and leaves an empty table of the same kind, list or object, to be
    // filled again.
    const Json once = std::exchange(rows, rows.is_array() ? Json::array() : Json::object());
    for (const auto& [key, row] : once.items())
        for (std::uint32_t time = 0; time < kTimes; ++time) {
            Json repeated = row;
            // Time 0 is the season that is running, time 1 the one that starts at NextSeason, and
            // time 8 the last.
            const auto begin = NextSeason() + (static_cast<int>(time) - 1) * kSeason;
            const bool isOfSeason = date(repeated, begin, begin + kSeason);
            // Rows with keys need new ones: 12 becomes 12, 1012, 2012 and so on up to 8012. Keys
            // in such a table must therefore be less than 1000 apart, or repetitions of two rows
            // could meet.
            if (rows.is_array())
                rows.push_back(repeated);
            else
                rows[std::to_string(std::stoul(key) + time * kKeysApart)] = repeated;
            // A row of no season is in the table once by now, under its own key and with its own
            // dates.
            if (!isOfSeason)
                break;
        }
}
static std::int64_t SecondsOf(Day day) {
    return std::chrono::sys_seconds(day).time_since_epoch().count();
}
static void RepeatAllSeasons(Json& tables) {
    auto& more = tables.at("PartialData");
    RepeatSeasons(more.at("NewDuelSeasonTable"), [](Json& season, Day begin, Day end) {
        SetDay(season, "start", begin);
        SetDay(season, "end", end);
        return true;
    });
    RepeatSeasons(tables.at("GuildMissionSeasonTable"), [](Json& season, Day begin, Day end) {
        season["startTime"] = season["displayStartTime"] = Midnight(begin);
        season["endTime"] = season["displayEndTime"] = Midnight(end);
        return true;
    });
    RepeatSeasons(more.at("FishSeasonTable"), [](Json& season, Day begin, Day end) {
        // Compared as text, so the table must write its times just as Midnight does.
        const bool isRunning = season.at("endTime") > Midnight(end);
        if (isRunning) {
            season["startTime"] = Midnight(begin);
            season["endTime"] = Midnight(end);
        }
        return isRunning;
    });
    RepeatSeasons(more.at("LegendaryBossScheduleTable"), [](Json& legend, Day begin, Day end) {
        legend["beginAt"] = SecondsOf(begin);
        legend["endAt"] = SecondsOf(end) - 1;
        return true;
    });
    RepeatSeasons(tables.at("TowerScheduleTable"), [](Json& tower, Day begin, Day end) {
        // An end of 0 marks a tower that keeps its own times and is entered once.
        const bool isOpen = tower.at("endAt") != 0;
        if (isOpen) {
            tower["beginAt"] = SecondsOf(begin);
            tower["endAt"] = SecondsOf(end) - 1;
        }
        return isOpen;
    });
}
// As quests have it: 20270208090000.
static std::uint64_t NumberOf(std::string time) {
    // Midnight gives twelve digits and quests have fourteen, so whoever calls this with it adds
    // ":00" for the seconds.
    std::erase_if(time, [](char c) { return c < '0' || c > '9'; });
    return std::stoull(time);
}
// What goes on for some weeks, always. Nobody plays for so long.
static void KeepEventsOpen(Json& tables) {
    auto& more = tables.at("PartialData");
    // From the start of the running season to the end of the next one, 42 days in all.
    const Day begin = NextSeason() - kSeason, end = NextSeason() + kSeason;
    for (auto& sale : more.at("CampaignScheduleTable"))
        sale["ExpiredAt"] = Midnight(end);
    for (auto& [code, event] : more.at("EventMapTable").items())
        for (auto& place : event.at("mapDataList"))
            event["endTime"] = place["endTime"] = Midnight(end);
    for (auto& boss : more.at("RaidEventScheduleTable")) {  // one week is over, and the next one goes on
        // With a season that begins on 2027-02-08, a raid that ended earlier is moved to the week
        // from 2027-02-01 to that day. Any other starts with the season and keeps its own end.
        const bool isOver = boss.at("endTime") < Midnight(begin);
        boss["startTime"] = Midnight(isOver ? begin - std::chrono::days(7) : begin);
        if (isOver)
            boss["endTime"] = Midnight(begin);
    }
    for (const char* offers : {"GpsListTable", "GpsHintTable"})  // gifts at some place
        for (auto& offer : more.at(offers))
            if (offer.value("viewType", 0) == 1) {
                offer["getStartAt"] = Midnight(begin);
                offer["getEndAt"] = Midnight(end);
            }
    for (auto& event : tables.at("PartialData3").at("EAScheduleTable")) {
        event["beginAt"] = Midnight(begin);
        event["endAt"] = Midnight(end);
    }
    constexpr std::uint32_t kReplayOfAnEvent = Norwend::Network::mission_protocol::enum_quest_category::reproduction;
    for (auto& [code, quest] : tables.at("QuestTable").items())
        if (quest.value("category", 0u) == kReplayOfAnEvent)
            quest["expiration"] = NumberOf(Midnight(end) + ":00");
    // Offers without this field stay without it.
    for (auto& [code, offer] : tables.at("ShopTabLineUpItemTable").items())
        if (offer.contains("expiredAt"))
            offer["expiredAt"] = SecondsOf(end);
    // Dates are only brought nearer, never put off: one that lies before the end stays.
    for (auto& conversion : tables.at("PartialData2").at("ItemAutoConvertTable"))
        if (conversion.at("convertDate") > Midnight(end))
            conversion["convertDate"] = Midnight(end);
}
WorldFiles TablesForPlayers() {
    // Nothing is kept, so each call counts from the day on which it is made.
    return CompileTables(AppFolders::Content() / "masterdata", OtherRows(), [](Json& tables) {
        RepeatAllSeasons(tables);
        RepeatBosses(tables.at("DailyBossScheduleTable"));
        KeepEventsOpen(tables);
        auto& settings = tables.at("GameSettings");
        // The digest of the news page changes with its text, so each edition gets a value of its
        // own. Settings are lists of texts, hence the braces even around a single one.
        settings["INFORMATION_EDITION"] = {
            Codecs::Hex(Codecs::Md5(Files::Read(AppFolders::Content() / "online" / "pages" / "news.html")))};
        settings["NEWCOMERS_PLAY_AT_ONCE"] = {"1"};
        settings["ASSET_DL_FIRST_CONFIRM_MEGABYTES"] = {"50"};
    });
}

const NorwendDatabase& WorldTables() {
    // Static along with what is read from it: the reference returned leads into this file and has
    // to last as long as the process.
    static const auto file = ReadFile(NorwendDatabaseType, WorldTableFiles().norwendData);
    return *static_cast<const NorwendDatabase*>(file->Root());
}
const NorwendDatabase2& WorldTables2() {
    static const auto file = ReadFile(NorwendDatabase2Type, WorldTableFiles().norwendData2);
    return *static_cast<const NorwendDatabase2*>(file->Root());
}

std::uint64_t WorldSetting(const char* key, std::size_t index) {
    const auto values = WorldTables().GameSettings.Find(key);
    // An index past the last value gives 0, but a value that doesn't begin with a number makes
    // stoull throw.
    return index < values.size() ? std::stoull(values[index].Str()) : 0;
}
std::uint64_t ReducedPrice(std::uint64_t gold, std::uint32_t campaign) {
    // Campaign 0 means none, and it or an unknown code leaves the price as it is. Multiplying
    // comes first, so that only the end result is rounded down: 1999 at a rate of 80 is 159920 /
    // 100, which gives 1599.
    for (const auto& row : WorldTables().PartialData->CampaignTable)
        if (campaign && row.Code == campaign)
            return gold * row.Rate / 100;
    return gold;
}

}  // namespace LocalWorld
