#pragma once
#include <cstdint>

#include "masterdata/Forward.h"

namespace NorwendData {
struct QuestData;
}

namespace Norwend::Models {

// How the player's character gets by itself to where a quest is done.
// What opens windows stands in ui/features/map/MapModelWindows.cpp.
struct QuestAutoMove {
    static void SendStartAutoQuestTargetMoveRequest(std::uint32_t questCode);
    static void OpenWarpWindowFromQuestAutoStart(std::uint32_t questCode);  // where a warp brings it nearer
    static void OpenWarpWindowFromQuestAutoStartNotQuestRecieved(std::uint32_t questCode);     // also one not taken yet
    static std::uint32_t FindWarpPoint(const NorwendData::QuestData& quest, bool isAchieved);  // that one; 0: none
    // The player follows what he has just taken, and goes there once the drama has ended that tells him of it. A drama
    // of the server's may still be to come.
    static void FollowNewQuest(const NorwendData::QuestData& quest, bool isDramaToCome);
    static bool IsHere(std::uint32_t areaCode, std::uint32_t blockId);  // he is in this block
    static void SetQuestArrivalMessage(std::uint32_t questCode);        // what is to be done there
};

}  // namespace Norwend::Models
