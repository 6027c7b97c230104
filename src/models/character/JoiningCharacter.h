#pragma once
#include "engine/Routine.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"

namespace Norwend::Models {

// A character that the player has just got says so, and goes when the player closes the window. Ends with it.
Routine ShowJoiningCharacter(std::uint64_t characterCode, UICharacterJoinDetailWindow::TalkKind talkKind);

}  // namespace Norwend::Models
