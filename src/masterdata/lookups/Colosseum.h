/*
 * Declares groups of static lookups that keep no state of their own and read the master tables on
 * each call, so the tables must be loaded first. Single-row lookups return a pointer that may be
 * null, and the others return lists that may be empty. A typical path finds the season for `now`
 * and a colosseum type, then passes it with a score to ColosseumRankingTableHelper for the rank.
 * Opening hours are asked in two steps, first whether today is special and then the helper that
 * fits.
 */
#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"

// The colosseum and its duels: opponents, maps, ranks, regulations, seasons and opening hours. `now` is universal time.

namespace Norwend::Zoz {

struct ColosseumNpcTableHelper {
    static const auto& ColosseumNpcTable() { return Tables().PartialData->ColosseumNpcTable; }
    static Ptr<const NorwendData::ColosseumNpcData> Get(std::uint32_t id);
};

struct ColosseumNpcTeamTableHelper {
    static const auto& ColosseumNpcTeamTable() { return Tables().PartialData->ColosseumNpcTeamTable; }
    static Ptr<const NorwendData::ColosseumNpcTeamData> Get(std::uint32_t id);
};

struct ColosseumCharacterReplaceTableHelper {
    static const auto& ColosseumCharacterReplaceTable() { return Tables().PartialData->ColosseumCharacterReplaceTable; }
    static Rows<NorwendData::ColosseumCharacterReplaceData> GetTeamCharacters(std::uint32_t teamId);
};

struct ColosseumMapTableHelper {
    static NorwendData::Map<std::uint32_t, Ptr<const NorwendData::ColosseumMapData>> MapTable();
    static Rows<NorwendData::ColosseumMapData> GetAllDuelMaps();  // one of each name
};

struct ColosseumPopMessageTableHelper {
    static const auto& ColosseumPopMessageTable() { return Tables().PartialData->ColosseumPopMessageTable; }
    // The messages whose period contains `now`, both ends included.
    static Rows<NorwendData::ColosseumPopMessageData> GetNowData(DateTime now);
};

struct ColosseumRankingTableHelper {
    using Data = NorwendData::ColosseumRankData;
    static const auto& ColosseumRankingTable() { return Tables2().ColosseumRankTable; }
    static Ptr<const Data> Get(std::uint32_t groupid, std::uint32_t id);
    static Rows<Data> GetAll(std::uint32_t groupid);
    // `season` may be null, as it is when GetNowSeason finds none; `kind` is then the group.
    // Otherwise `kind` is used only if the season's rankGroupid is 0.
    static std::uint32_t GroupOf(Ptr<const NorwendData::NewDuelSeasonData> season, std::uint32_t kind);
    // Null when no rank of the group covers the score, so check the result before use.
    static Ptr<const Data> GetRankData(std::uint32_t groupid, std::uint32_t point);
    // Resolves the group through GroupOf, so prefer it when a season is at hand. It needs a real
    // season; for the time between seasons, call GroupOf with null and use the overload above.
    static Ptr<const Data> GetRankData(const NorwendData::NewDuelSeasonData& season, std::uint32_t point);
    static std::string GetEmblemName(Ptr<const Data> data);
};

struct ColosseumRegulationTeamTableHelper {
    static Rows<NorwendData::RegulationTeamTableData> GetRegulationTeamData(std::uint64_t regulationId);
};

// The characters that a regulation lends.
struct ColosseumSelectableTeamTableHelper {
    using Data = NorwendData::ColosseumSelectableTeamData;
    static Rows<Data> GetSelectableData(std::uint64_t regulationId);
    // Filters the table anew on each call. For several characters of one regulation, fetch the
    // list once and use FindSelectableData.
    static Ptr<const Data> GetSelectableData(std::uint64_t regulationId, std::uint64_t charaCode);
    static Ptr<const Data> FindSelectableData(const Rows<Data>& selectableList, std::uint64_t charaCode);
};

// ---- Duel seasons

struct NewDuelSeasonTableHelper {
    using Data = NorwendData::NewDuelSeasonData;
    // Finds a season by id whether it is past, running or still to come.
    static Ptr<const Data> GetSeasonData(std::uint32_t seasonId);
    static DateTime StartOf(const Data& season);
    static DateTime EndOf(const Data& season);  // its last second
    // Null between two seasons; use GetBeforeSeason or GetNextSeason to find the neighbours.
    static Ptr<const Data> GetNowSeason(DateTime now, std::uint32_t colosseumType);
    static std::uint32_t GetNowSeasonId(DateTime now, std::uint32_t colosseumType);
    static Ptr<const Data> GetBeforeSeason(DateTime now, std::uint32_t colosseumType);  // also one that still runs
    static Ptr<const Data> GetNextSeason(DateTime now, std::uint32_t colosseumType);
    // The hour whose last second ends a period.
    static constexpr std::int32_t ConvertEndHour(std::int32_t endHour) {
        // Maps 1 to 24 onto 0 to 23, and 0 onto 23 as well, so that both ways of writing midnight
        // mean the end of the same day. An end hour of 12 gives 11, whose last second is 11:59:59.
        return endHour < 1 ? endHour + 23 : endHour - 1;
    }
    static bool IsRentalDuel(std::uint32_t seasonid);
    static bool HasLimitedDeckCost(std::uint32_t seasonId);
};

struct NewDuelRankRewardTableHelper {
    static NorwendData::List<NorwendData::NewDuelRankRewardData> DuelSeasonRewardTable();
    // The rewardCode is that of the reward rows, so it is not interchangeable with a season id.
    static Ptr<const NorwendData::NewDuelRankRewardData> GetSeasonRewardData(std::uint32_t rewardCode,
                                                                             std::uint32_t rank);
};

struct NewDuelOrderRewardTableHelper {
    static NorwendData::List<NorwendData::NewDuelOrderRewardData> GetAll();
};

struct NewDuelAchievedRewardTableHelper {
    static NorwendData::List<NorwendData::NewDuelAchievedRewardData> GetAll();
};

// ---- Opening hours, for a type of colosseum of the protocol

// The hours of each day of the week. A special day replaces them whole: ask DuelOpenHourDayTableHelper::GetTodayData
// first.
struct DuelOpenHourDefaultTableHelper {
    static NorwendData::List<NorwendData::DuelOpenHourDefaultTableData> DuelOpenHourDefaultTable();
    static NorwendData::List<NorwendData::DuelOpenHourDefaultTableData> CarnivalOpenHourDefaultTable();
    // True while duels are open, until `openTime`. Else they open again today at `nextOpenTime`, or no more when that
    // is now.
    static bool GetOpenTime(DateTime now, DateTime& openTime, DateTime& nextOpenTime, std::int32_t type);
    // Sets `res` to tomorrow's first opening, or to `now` when it returns false. It knows only the
    // weekly hours, so ask the special-day helper about tomorrow before relying on it.
    static bool GetTomorrowData(DateTime now, DateTime& res, std::int32_t type);
};

// Hours for single calendar dates in Japan, which take the place of the weekly ones.
struct DuelOpenHourDayTableHelper {
    static NorwendData::List<NorwendData::DuelOpenHourDayTableData> DuelOpenHourDayTable();
    static NorwendData::List<NorwendData::DuelOpenHourDayTableData> CarnivalOpenHourDayTable();
    // True if today has a special row, even one without opening hours. It does not say that duels
    // are open.
    static bool GetTodayData(DateTime now, std::int32_t type);
    // The results have the same meaning as in DuelOpenHourDefaultTableHelper, but they count only
    // after GetTodayData has returned true.
    static bool GetOpenTime(DateTime now, DateTime& openTime, DateTime& nextOpenTime, std::int32_t type);
    static bool GetTomorrowData(DateTime now, DateTime& res, std::int32_t type);
};

}  // namespace Norwend::Zoz
