/*
 * Looks up arena seasons, their buffs and defense decks, and sorts opponents into bands by
 * relative battle power. Most functions are a single search by code. The band functions scan the
 * table for its outermost bands, because rates beyond them are assigned to the nearest end. Two
 * battle powers are first turned into a percentage and then take the same path as a given rate.
 */
#include "Arena.h"

#include <algorithm>

#include "engine/Members.h"
#include "masterdata/ArenaCharacterBuffData.h"
#include "masterdata/ArenaData.h"
#include "masterdata/ArenaDefenseDeckData.h"
#include "masterdata/ArenaSelectEnemyDeckData.h"
#include "masterdata/NorwendDatabasePartial.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const ArenaData> ArenaTableHelper::GetArenaData(std::uint32_t code) {
    return Tables().PartialData->ArenaTable.Find(code);
}
Ptr<const ArenaData> ArenaTableHelper::GetNextSeasonData(std::uint32_t code) {
    const auto season = GetArenaData(code);
    Ptr<const ArenaData> next;
    // The next season is the one with the earliest start after this one's, whatever the codes or
    // the order of rows. Of several with the same start the first row wins; an unknown code or the
    // latest season gives null.
    if (season)
        for (const auto& row : AllRows(Tables().PartialData->ArenaTable))
            if (row->battleStartTime > season->battleStartTime &&
                (!next || row->battleStartTime < next->battleStartTime))
                next = row;
    return next;
}
List<ArenaCharacterBuffData> ArenaTableHelper::GetArenaCharacterBuffDataList(std::uint32_t arenaCode) {
    return Tables().PartialData->ArenaCharacterBuffTable.Find(arenaCode);
}
bool ArenaTableHelper::IsBuffTargetCharacter(std::uint32_t arenaCode, std::uint64_t baseCharaCode) {
    // Only buff rows of this arena are searched, and `param` is compared with the character's base
    // code.
    return static_cast<bool>(
        FirstRow(GetArenaCharacterBuffDataList(arenaCode), &ArenaCharacterBuffData::param, baseCharaCode));
}

std::uint32_t ArenaTableHelper::GetArenaFormationID(std::uint32_t deckCode) {
    return OrEmpty(Tables().PartialData->ArenaDefenseDeckTable.Find(deckCode)).formationGroupCode;
}
List<ArenaDefenseDeckSetData> ArenaTableHelper::GetArenaDefenseDeckSetData(std::uint32_t arenaCode) {
    return Tables().PartialData->ArenaDefenseDeckSetTable.Find(arenaCode);
}
List<ArenaDefenseSlotData> ArenaTableHelper::GetArenaDefenseSlotData(std::uint32_t deckCode) {
    return Tables().PartialData->ArenaDefenseSlotTable.Find(deckCode);
}

// ---- Power levels

static Ptr<const ArenaSelectEnemyDeckData> HighestBand() {
    // Highest by upper bound, while LowestBand goes by lower bound. On a tie the earlier row
    // stays, and an empty table gives null.
    Ptr<const ArenaSelectEnemyDeckData> highest;
    for (const auto& band : AllRows(Tables().PartialData->ArenaSelectEnemyDeckTable))
        if (!highest || band->rateTo > highest->rateTo)
            highest = band;
    return highest;
}
static Ptr<const ArenaSelectEnemyDeckData> LowestBand() {
    Ptr<const ArenaSelectEnemyDeckData> lowest;
    for (const auto& band : AllRows(Tables().PartialData->ArenaSelectEnemyDeckTable))
        if (!lowest || band->rateFrom < lowest->rateFrom)
            lowest = band;
    return lowest;
}

Ptr<const ArenaSelectEnemyDeckData> ArenaTableHelper::GetPowerLevelData(std::uint32_t code) {
    return Tables().PartialData->ArenaSelectEnemyDeckTable.Find(code);
}
Color ArenaTableHelper::GetPowerLevelEffectColor(std::uint32_t code) {
    std::string_view text = OrEmpty(GetPowerLevelData(code)).colorCode;
    // The color code may come with or without a leading #; it is parsed without. Text that can't
    // be parsed gives the clear color.
    if (text.starts_with('#'))
        text.remove_prefix(1);
    Color color;
    return ParseSetting(color, text) ? color : Color::Clear();
}
Ptr<const ArenaSelectEnemyDeckData> ArenaTableHelper::GetPowerLevelDataByBp(float rate) {
    const auto highest = HighestBand(), lowest = LowestBand();
    // Rates past either end are caught first, so the search below deals only with those in
    // between. With bands 50 to 100 and 100 to 150, a rate of 20 gets the first and 400 the
    // second.
    if (highest && rate >= static_cast<float>(highest->rateTo))
        return highest;
    if (lowest && rate < static_cast<float>(lowest->rateFrom))
        return lowest;
    // The lower bound belongs to a band and the upper one doesn't, so 100 falls into the band that
    // starts there. A rate in a gap between bands gives null.
    return FirstRow(Tables().PartialData->ArenaSelectEnemyDeckTable, [&](const ArenaSelectEnemyDeckData& band) {
        return static_cast<float>(band.rateFrom) <= rate && rate < static_cast<float>(band.rateTo);
    });
}
Ptr<const ArenaSelectEnemyDeckData> ArenaTableHelper::GetPowerLevelDataByBp(std::uint32_t selfBp,
                                                                            std::uint32_t targetBp) {
    // Against no power at all every opponent is endlessly strong; two without power can't be compared.
    if (!selfBp)
        return targetBp ? HighestBand() : nullptr;
    // Both are converted before the division, which would otherwise drop the fraction: 1500
    // against 1000 is 150 percent, not 100.
    return GetPowerLevelDataByBp(static_cast<float>(targetBp) / static_cast<float>(selfBp) * 100);
}
bool ArenaTableHelper::IsChallengeBattle(std::uint32_t rate) {
    // Reaching the lower bound of the top band is enough. Without any bands no battle is a
    // challenge.
    const auto highest = HighestBand();
    return highest && rate >= highest->rateFrom;
}

}  // namespace Norwend::Zoz
