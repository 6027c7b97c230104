#pragma once
#include "engine/Routine.h"

namespace Norwend::Models {

// What somebody who joins the player speaks of.
enum class TalkKind { Lottery = 1011, CharacterJoin = 1012 };

// A character that the player has just got says so, and goes when the player closes the window. Ends with it.
// `isBeforeGet`: he will get it a little later.
Routine ShowJoiningCharacter(std::uint64_t characterCode, TalkKind talkKind, bool isBeforeGet = false);

}  // namespace Norwend::Models
