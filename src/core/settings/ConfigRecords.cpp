/*
 * Names the members that go into the JSON of each small record, and keeps the display settings in
 * order of configIndex. The constructor fills that list in order and GetConfigInfo relies on it
 * when it searches and inserts.
 */
#include "ConfigRecords.h"

#include <algorithm>

#include "StoredJson.h"

namespace Norwend::Zoz {

STORED_MEMBERS(CharacterLibraryReview::ReviewData, reviewId, isReview)
STORED_RECORD(CharacterLibraryReview, reviewDataList)
STORED_RECORD(CharaJoinEffectPlayHistory, JoinedAndPlayedCharaCodeList)
STORED_MEMBERS(NorwendBattleHUDSettings::Position, x, y, z)
STORED_MEMBERS(NorwendBattleHUDSettings::Size, x, y)
STORED_MEMBERS(NorwendBattleHUDSettings::NorwendBattleHUDConfigInfo, configIndex, initialized, localPosition, size)
STORED_RECORD(NorwendBattleHUDSettings, InfoList)

NorwendBattleHUDSettings::NorwendBattleHUDSettings() {
    constexpr std::int32_t kCount = 20;
    // Gives the indices 0 to 19, already sorted.
    for (std::int32_t index = 0; index < kCount; ++index)
        InfoList.push_back({.configIndex = index});
}
NorwendBattleHUDSettings::NorwendBattleHUDConfigInfo& NorwendBattleHUDSettings::GetConfigInfo(std::int32_t index) {
    // Finds the first entry that isn't below the index: either the one wanted or the place where a
    // new one keeps the order. Index 25 in a fresh list finds the end and is added there. A later
    // insertion may move the entries, so the reference shouldn't be kept.
    const auto place =
        std::find_if(InfoList.begin(), InfoList.end(), [=](const auto& info) { return info.configIndex >= index; });
    if (place != InfoList.end() && place->configIndex == index)
        return *place;
    return *InfoList.insert(place, {.configIndex = index});
}

}  // namespace Norwend::Zoz
