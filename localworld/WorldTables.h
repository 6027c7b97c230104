#pragma once
#include "masterdata/Forward.h"

namespace NorwendData {
struct WorldFiles;
}

namespace LocalWorld {

inline constexpr std::uint64_t kGameMinute = 500;  // milliseconds: a day lasts twelve minutes

// The tables of this world, as it serves them to clients: for prices and the like. Never ask the client's own helpers
// here, since a test has both sides in one process.
const NorwendData::NorwendDatabase& WorldTables();
const NorwendData::NorwendDatabase2& WorldTables2();
const NorwendData::WorldFiles& WorldTableFiles();
// Of all seasons, in Unix milliseconds: the midnight after every third Sunday.
inline constexpr std::uint64_t kSeasonLength = 21 * 24 * 3600'000ull;
std::uint64_t EndOfSeason();
// With what matters to those alone who stay for more than one evening: seasons of weeks, and news that come once.
NorwendData::WorldFiles TablesForPlayers();
std::uint64_t WorldSetting(const char* key, std::size_t index = 0);  // 0 where there is none
// What is left of a price while the campaign runs that a request names; 0: none.
std::uint64_t ReducedPrice(std::uint64_t gold, std::uint32_t campaign);

}  // namespace LocalWorld
