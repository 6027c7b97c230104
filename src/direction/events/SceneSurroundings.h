#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Routine.h"

class NorwendObjectData;

// What scenes want of the field or the battle around them, whichever is there.
struct SceneSurroundings {
    static bool IsInBattle();
    static void SetInteractive(bool isInteractive);  // for the player
    static Routine ClearScreen();                    // in place of the loading screen
    static void BringBackScreen();                   // the same for who can't wait for it

    static std::vector<Ref<NorwendObjectData>> Inhabitants();
    static void SinkCharacters(bool isSunk);  // all of them stand far below, out of sight

    // ---- The map
    using FlagTest = Func<bool, std::uint64_t, std::uint64_t, std::int64_t, std::int64_t>;  // category, index, from, to
    static std::uint32_t NowMap();
    static void ClearEventLocations();
    static Routine LoadMap(std::uint32_t mapCode, FlagTest isBetweenFlag);
    static Routine RestoreBlock(std::uint32_t mapCodeBefore, bool isForced);  // where the player really is
    static Routine RestoreMap(
        std::uint32_t mapCodeBefore);  // that, where a scene shows another place than the real one
    static void BringBackMap(std::uint32_t mapCodeBefore, bool isForced);  // the same for who can't wait for it
};
