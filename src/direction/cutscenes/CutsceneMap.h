#pragma once
#include "engine/Routine.h"

// The scenery of the field, as a cutscene wants it.
struct CutsceneMap {
    static Routine Show(std::uint32_t mapId);        // another map, and nothing happens there
    static Routine GoBack(std::uint32_t mapId);      // what the player had before, with its places of events
    static std::uint32_t Current();                  // 0 without a field
    static void ClipDistantObjects(bool isClipped);  // as the player has chosen, or nothing is hidden
};
