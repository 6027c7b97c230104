/*
 * Answers questions about duels from the loaded master tables: which row fits an id, a score or a
 * moment, and whether duels are open. The tables hold Japanese local time, so row times are turned
 * into universal time before they meet `now`, while the calendar day is found by turning `now` the
 * other way. Seasons and opening windows share one rule for end hours, ConvertEndHour followed by
 * LastSecond. The weekly and the special-day helpers each collect the windows of a day and hand
 * them to FindOpenTime.
 */
#include "Colosseum.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/ColosseumCharacterReplaceData.h"
#include "masterdata/ColosseumMapData.h"
#include "masterdata/ColosseumMapType.h"
#include "masterdata/ColosseumPopMessageData.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/ColosseumSelectableTeamData.h"
#include "masterdata/DuelOpenHourDayTableData.h"
#include "masterdata/DuelOpenHourDefaultTableData.h"
#include "masterdata/NewDuelRankRewardData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/TableTime.h"
#include "protocol/enum_colosseum_type.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Id 0 stands for no opponent and gives null without a search.
Ptr<const ColosseumNpcData> ColosseumNpcTableHelper::Get(std::uint32_t id) {
    return id ? Tables().PartialData->ColosseumNpcTable.Find(id) : nullptr;
}
Ptr<const ColosseumNpcTeamData> ColosseumNpcTeamTableHelper::Get(std::uint32_t id) {
    return id ? Tables().PartialData->ColosseumNpcTeamTable.Find(id) : nullptr;
}
Rows<ColosseumCharacterReplaceData> ColosseumCharacterReplaceTableHelper::GetTeamCharacters(std::uint32_t teamId) {
    return AllRows(Tables().PartialData->ColosseumCharacterReplaceTable, &ColosseumCharacterReplaceData::teamId,
                   teamId);
}

Map<std::uint32_t, Ptr<const ColosseumMapData>> ColosseumMapTableHelper::MapTable() {
    return Tables().PartialData->ColosseumMapTable;
}
// Keeps the first map met under each name: duel rows named A, B, A yield the first A and B. Each
// candidate is compared with the whole result so far, so the order of the table is kept.
Rows<ColosseumMapData> ColosseumMapTableHelper::GetAllDuelMaps() {
    Rows<ColosseumMapData> maps;
    for (const auto& map : AllRows(MapTable(), &ColosseumMapData::type, ColosseumMapType::Duel))
        if (std::none_of(maps.begin(), maps.end(), [&](const auto& other) { return other->mapName == map->mapName; }))
            maps.push_back(map);
    return maps;
}

// ---- Periods: dates of Japan in the tables

static DateTime At(std::int32_t year, std::int32_t month, std::int32_t day, std::int32_t hour) {
    // The parts are read as Japanese time and the result is universal, ready to compare with
    // `now`. Hour 9 in a row becomes 00:00 universal time of the same day.
    return FromTableTime(DateTime::Of(year, month, day, hour));
}
// A template because seasons and pop messages are unrelated types that carry the same four start
// fields.
template <class Row>
static DateTime Start(const Row& row) {
    return At(row.startYear, row.startMonth, row.startDay, row.startHour);
}
// Expects the start of an hour: 3599 seconds turn 11:00:00 into 11:59:59, so a period can be
// tested with `<=` at both ends.
static DateTime LastSecond(DateTime hour) {
    return hour.AddSeconds(3599);
}
// The end hour itself is no longer part of the season. An endHour of 5 becomes hour 4 and so
// 04:59:59, while an endHour of 0 becomes hour 23 and so 23:59:59 of the end day, not of the day
// before.
static DateTime End(const NewDuelSeasonData& season) {
    return LastSecond(
        At(season.endYear, season.endMonth, season.endDay, NewDuelSeasonTableHelper::ConvertEndHour(season.endHour)));
}

// Unlike a season, a message uses its end hour as it stands: with endHour 12 the row still counts
// at 12:00:00 but not a second later. Messages may overlap, so every match is returned.
Rows<ColosseumPopMessageData> ColosseumPopMessageTableHelper::GetNowData(DateTime now) {
    return AllRows(Tables().PartialData->ColosseumPopMessageTable, [&](const ColosseumPopMessageData& row) {
        return Start(row) <= now && now <= At(row.endYear, row.endMonth, row.endDay, row.endHour);
    });
}

// ---- Ranks and regulations

Ptr<const ColosseumRankData> ColosseumRankingTableHelper::Get(std::uint32_t groupid, std::uint32_t id) {
    // Ranks are stored by group and then by id, so an id means something only within its group. A
    // 0 in either place gives null.
    return groupid && id ? Tables2().ColosseumRankTable.Find(groupid).Find(id) : nullptr;
}
Rows<ColosseumRankData> ColosseumRankingTableHelper::GetAll(std::uint32_t groupid) {
    return AllRows(Tables2().ColosseumRankTable.Find(groupid));
}
// Each rank covers its requiredPoint but not its nextPoint. With ranks of 0 to 100 and 100 to 200,
// 99 points give the first and 100 the second, so a score on the border matches just one of them.
Ptr<const ColosseumRankData> ColosseumRankingTableHelper::GetRankData(std::uint32_t groupid, std::uint32_t point) {
    return FirstRow(Tables2().ColosseumRankTable.Find(groupid),
                    [&](const Data& rank) { return rank.requiredPoint <= point && point < rank.nextPoint; });
}
// A season without classes of its own has those of its kind, and so has the time between two seasons.
std::uint32_t ColosseumRankingTableHelper::GroupOf(Ptr<const NewDuelSeasonData> season, std::uint32_t kind) {
    // OrEmpty lets a null season be read like a row without a group, which leads to `kind`.
    const std::uint32_t own = OrEmpty(season).rankGroupid;
    return own ? own : kind;
}
// The season's own colosseumType serves as the fallback group id, so ranks shared by a whole type
// must be stored under the number of that type.
Ptr<const ColosseumRankData> ColosseumRankingTableHelper::GetRankData(const NorwendData::NewDuelSeasonData& season,
                                                                      std::uint32_t point) {
    return GetRankData(GroupOf(&season, season.colosseumType), point);
}
// The code is padded to two digits, so 7 gives honor_emblemicon07. Without a rank the name is
// empty.
std::string ColosseumRankingTableHelper::GetEmblemName(Ptr<const Data> data) {
    return data ? FormatText("honor_emblemicon{0:D2}", data->emblemCode) : "";
}

// Regulation 0 means none and returns no rows, even if rows of the table hold 0 in that field.
Rows<RegulationTeamTableData> ColosseumRegulationTeamTableHelper::GetRegulationTeamData(std::uint64_t regulationId) {
    return regulationId
               ? AllRows(Tables().ColosseumRegulationTeamTable, &RegulationTeamTableData::regulationId, regulationId)
               : Rows<RegulationTeamTableData>();
}

Rows<ColosseumSelectableTeamData> ColosseumSelectableTeamTableHelper::GetSelectableData(std::uint64_t regulationId) {
    return AllRows(Tables().PartialData->ColosseumSelectableTeamTable, &Data::regulationId, regulationId);
}
Ptr<const ColosseumSelectableTeamData> ColosseumSelectableTeamTableHelper::GetSelectableData(std::uint64_t regulationId,
                                                                                             std::uint64_t charaCode) {
    return FindSelectableData(GetSelectableData(regulationId), charaCode);
}
// Separate from the table lookup so that a caller who already holds the list can search it for
// several characters without filtering the table again. Null entries are skipped, and the first
// match wins.
Ptr<const ColosseumSelectableTeamData> ColosseumSelectableTeamTableHelper::FindSelectableData(
    const Rows<Data>& selectableList, std::uint64_t charaCode) {
    for (const auto& row : selectableList)
        if (row && row->characterCode == charaCode)
            return row;
    return nullptr;
}

// ---- Duel seasons

Ptr<const NewDuelSeasonData> NewDuelSeasonTableHelper::GetSeasonData(std::uint32_t seasonId) {
    return FirstRow(Tables().PartialData->NewDuelSeasonTable, &Data::seasonId, seasonId);
}
DateTime NewDuelSeasonTableHelper::StartOf(const Data& season) {
    return Start(season);
}
DateTime NewDuelSeasonTableHelper::EndOf(const Data& season) {
    return End(season);
}
static Rows<NewDuelSeasonData> SeasonsOf(std::uint32_t colosseumType) {
    return AllRows(Tables().PartialData->NewDuelSeasonTable, &NewDuelSeasonData::colosseumType, colosseumType);
}
// Both ends count as inside the season. Should two seasons of one type overlap, the one that comes
// first in the table is returned; between seasons the result is null.
Ptr<const NewDuelSeasonData> NewDuelSeasonTableHelper::GetNowSeason(DateTime now, std::uint32_t colosseumType) {
    for (const auto& season : SeasonsOf(colosseumType))
        if (Start(*season) <= now && now <= End(*season))
            return season;
    return nullptr;
}
// Between seasons the id comes from an empty row, so callers need no null check.
std::uint32_t NewDuelSeasonTableHelper::GetNowSeasonId(DateTime now, std::uint32_t colosseumType) {
    return OrEmpty(GetNowSeason(now, colosseumType)).seasonId;
}
// Picks the latest start that is not after `now` and ignores the end, which is why a running
// season is returned as well. Of two seasons with the same start, the strict comparison keeps the
// first.
Ptr<const NewDuelSeasonData> NewDuelSeasonTableHelper::GetBeforeSeason(DateTime now, std::uint32_t colosseumType) {
    Ptr<const Data> latest;
    for (const auto& season : SeasonsOf(colosseumType))
        if (Start(*season) <= now && (!latest || Start(*season) > Start(*latest)))
            latest = season;
    return latest;
}
// Picks the earliest start from `now` on. A season that starts exactly at `now` is found here and
// by GetNowSeason alike.
Ptr<const NewDuelSeasonData> NewDuelSeasonTableHelper::GetNextSeason(DateTime now, std::uint32_t colosseumType) {
    Ptr<const Data> earliest;
    for (const auto& season : SeasonsOf(colosseumType))
        if (Start(*season) >= now && End(*season) >= now && (!earliest || Start(*season) < Start(*earliest)))
            earliest = season;
    return earliest;
}
bool NewDuelSeasonTableHelper::IsRentalDuel(std::uint32_t seasonid) {
    return OrEmpty(Tables().PartialData->NewDuelSeasonTable.Find(seasonid)).regulationType ==
           static_cast<std::uint32_t>(Data::RegulationType::SelectDuel);
}
// A cost of 0 means that the deck has no limit.
bool NewDuelSeasonTableHelper::HasLimitedDeckCost(std::uint32_t seasonId) {
    return OrEmpty(GetSeasonData(seasonId)).limitedDeckCost != 0;
}

List<NewDuelRankRewardData> NewDuelRankRewardTableHelper::DuelSeasonRewardTable() {
    return Tables().PartialData->NewDuelRankRewardTable;
}
Ptr<const NewDuelRankRewardData> NewDuelRankRewardTableHelper::GetSeasonRewardData(std::uint32_t rewardCode,
                                                                                   std::uint32_t rank) {
    // One reward code spans several ranks, so both fields are needed to single out a row.
    return FirstRow(DuelSeasonRewardTable(),
                    [&](const NewDuelRankRewardData& row) { return row.rewardCode == rewardCode && row.rank == rank; });
}
List<NewDuelOrderRewardData> NewDuelOrderRewardTableHelper::GetAll() {
    return Tables().PartialData->NewDuelOrderRewardTable;
}
List<NewDuelAchievedRewardData> NewDuelAchievedRewardTableHelper::GetAll() {
    return Tables().PartialData->NewDuelAchievedRewardTable;
}

// ---- Opening hours

namespace {

using Type = Network::mission_protocol::enum_colosseum_type;

// The windows of one day in Japan, `date` at its midnight.
bool FindOpenTime(const std::vector<DuelOpenHourDefaultTableData::DuelOpenTimeData>& windows, DateTime date,
                  DateTime now, DateTime& openTime, DateTime& nextOpenTime) {
    // `now` doubles as the mark for "no such time", so both results are set before the loop and
    // stay meaningful when there are no windows.
    openTime = nextOpenTime = now;
    for (const auto& window : windows) {
        // The hours are added while the date is still Japanese time; only the finished moment is
        // converted for comparison with `now`.
        const DateTime start = FromTableTime(date.AddSeconds(window.startHour * 3600));
        // A window of 9 to 12 ends at 11:59:59, and an end hour of 24 or 0 ends it at 23:59:59 of
        // the same day.
        const DateTime end =
            LastSecond(FromTableTime(date.AddSeconds(NewDuelSeasonTableHelper::ConvertEndHour(window.endHour) * 3600)));
        if (start <= now && now <= end) {
            openTime = end;
            // An earlier pass may have stored the start of a later window here, so it is reset
            // once an open window is found.
            nextOpenTime = now;
            return true;
        }
        // Keeps the earliest start still ahead, whatever the order of the windows. While
        // nextOpenTime equals `now` nothing has been found yet. At 13:00, windows starting at 20
        // and 15 give first 20:00 and then 15:00.
        if (now < start && (nextOpenTime == now || start < nextOpenTime))
            nextOpenTime = start;
    }
    return false;
}

// The result is midnight in Japanese time, not universal time, so it must not be compared with
// `now` directly. At 16:00 universal time it is already 01:00 of the next day in Japan, and that
// next day is returned.
DateTime Today(DateTime now) {
    return ToTableTime(now).Date();
}

List<DuelOpenHourDefaultTableData> WeeklyTable(std::int32_t type) {
    switch (type) {
        case Type::duel:
        case Type::duel_champion:
            return DuelOpenHourDefaultTableHelper::DuelOpenHourDefaultTable();
        case Type::duel_event:
        case Type::duel_event2:
            return DuelOpenHourDefaultTableHelper::CarnivalOpenHourDefaultTable();
        // Other types have no weekly hours, which makes them closed on each day.
        default:
            return {};
    }
}
// Gathers the windows of the rows for that day of the week, in table order. Equal start and end
// hours mark an unused window and are left out.
std::vector<DuelOpenHourDefaultTableData::DuelOpenTimeData> WeeklyWindows(std::int32_t type, DateTime date) {
    std::vector<DuelOpenHourDefaultTableData::DuelOpenTimeData> windows;
    for (const auto& row : WeeklyTable(type))
        if (row.dayKind == static_cast<std::uint32_t>(date.DayOfWeek()))
            for (const auto& window : row.duelOpenTimes)
                if (window.startHour != window.endHour)
                    windows.push_back(window);
    return windows;
}

// Only duel and duel_event have special days. The other types get no rows, so GetTodayData is
// false for them and the weekly hours apply.
Rows<DuelOpenHourDayTableData> SpecialDays(std::int32_t type, DateTime date) {
    const auto table = type == Type::duel         ? DuelOpenHourDayTableHelper::DuelOpenHourDayTable()
                       : type == Type::duel_event ? DuelOpenHourDayTableHelper::CarnivalOpenHourDayTable()
                                                  : List<DuelOpenHourDayTableData>();
    return AllRows(table, [&](const DuelOpenHourDayTableData& row) {
        return row.year == date.Year() && row.month == date.Month() && row.day == date.Day();
    });
}

}  // namespace

List<DuelOpenHourDefaultTableData> DuelOpenHourDefaultTableHelper::DuelOpenHourDefaultTable() {
    return Tables().DuelOpenHourDefaultTable;
}
List<DuelOpenHourDefaultTableData> DuelOpenHourDefaultTableHelper::CarnivalOpenHourDefaultTable() {
    return Tables().PartialData->CarnivalOpenHourDefaultTable;
}
bool DuelOpenHourDefaultTableHelper::GetOpenTime(DateTime now, DateTime& openTime, DateTime& nextOpenTime,
                                                 std::int32_t type) {
    const DateTime today = Today(now);
    return FindOpenTime(WeeklyWindows(type, today), today, now, openTime, nextOpenTime);
}
bool DuelOpenHourDefaultTableHelper::GetTomorrowData(DateTime now, DateTime& res, std::int32_t type) {
    const DateTime tomorrow = Today(now).AddDays(1);
    const auto windows = WeeklyWindows(type, tomorrow);
    // Takes the first window in table order, without comparing starts as FindOpenTime does, so the
    // day's earliest window has to be listed first.
    res = windows.empty() ? now : FromTableTime(tomorrow.AddSeconds(windows[0].startHour * 3600));
    return !windows.empty();
}

List<DuelOpenHourDayTableData> DuelOpenHourDayTableHelper::DuelOpenHourDayTable() {
    return Tables().DuelOpenHourDayTable;
}
List<DuelOpenHourDayTableData> DuelOpenHourDayTableHelper::CarnivalOpenHourDayTable() {
    return Tables().PartialData->CarnivalOpenHourDayTable;
}
bool DuelOpenHourDayTableHelper::GetTodayData(DateTime now, std::int32_t type) {
    return !SpecialDays(type, Today(now)).empty();
}
// A day without special rows also ends up with no windows and returns false, just like a special
// day that stays closed. Only GetTodayData tells the two apart.
bool DuelOpenHourDayTableHelper::GetOpenTime(DateTime now, DateTime& openTime, DateTime& nextOpenTime,
                                             std::int32_t type) {
    const DateTime today = Today(now);
    std::vector<DuelOpenHourDefaultTableData::DuelOpenTimeData> windows;
    // The windows of all special rows for the date are pooled; an entry of 0 to 0 is a blank and
    // is left out.
    for (const auto& day : SpecialDays(type, today))
        for (const auto& window : day->duelOpenTimes)
            if (window.startHour || window.endHour)
                windows.push_back(window);
    return FindOpenTime(windows, today, now, openTime, nextOpenTime);
}
bool DuelOpenHourDayTableHelper::GetTomorrowData(DateTime now, DateTime& res, std::int32_t type) {
    const DateTime tomorrow = Today(now).AddDays(1);
    const auto days = SpecialDays(type, tomorrow);
    // Only the first special row of tomorrow is consulted. False can mean either that tomorrow is
    // not special or that its row lists no windows.
    const bool opens = !days.empty() && !days[0]->duelOpenTimes.empty();
    res = opens ? FromTableTime(tomorrow.AddSeconds(days[0]->duelOpenTimes[0].startHour * 3600)) : now;
    return opens;
}

}  // namespace Norwend::Zoz
