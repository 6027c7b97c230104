/*
 * Declares stateless lookups for arena seasons, defense decks and bands of battle power, which
 * read the shared master data, so the tables must be loaded before a call.
 */
#pragma once

#include "masterdata/Rows.h"

// Enough to declare a function that returns it; whoever calls that function needs the full
// definition.
struct Color;

namespace Norwend::Zoz {

struct ArenaTableHelper {
    static Ptr<const NorwendData::ArenaData> GetArenaData(std::uint32_t code);
    // Null for an unknown code and for the latest season.
    static Ptr<const NorwendData::ArenaData> GetNextSeasonData(std::uint32_t code);
    static NorwendData::List<NorwendData::ArenaCharacterBuffData> GetArenaCharacterBuffDataList(
        std::uint32_t arenaCode);
    static bool IsBuffTargetCharacter(std::uint32_t arenaCode, std::uint64_t baseCharaCode);

    static std::uint32_t GetArenaFormationID(std::uint32_t deckCode);
    static NorwendData::List<NorwendData::ArenaDefenseDeckSetData> GetArenaDefenseDeckSetData(std::uint32_t arenaCode);
    static NorwendData::List<NorwendData::ArenaDefenseSlotData> GetArenaDefenseSlotData(std::uint32_t deckCode);

    // Bands of an opponent's battle power, in percent of the player's.
    static Ptr<const NorwendData::ArenaSelectEnemyDeckData> GetPowerLevelData(std::uint32_t code);
    static Color GetPowerLevelEffectColor(std::uint32_t code);
    // A rate is a percentage: 100 means equal power. The overload with two powers works it out.
    static Ptr<const NorwendData::ArenaSelectEnemyDeckData> GetPowerLevelDataByBp(float rate);
    static Ptr<const NorwendData::ArenaSelectEnemyDeckData> GetPowerLevelDataByBp(std::uint32_t selfBp,
                                                                                  std::uint32_t targetBp);
    // Takes the same percentage, as a whole number.
    static bool IsChallengeBattle(std::uint32_t rate);
};

}  // namespace Norwend::Zoz
