#pragma once
#include <array>

#include "WindowBase.h"
#include "core/WindowIndex.h"

// Beside these windows the player goes on playing.
inline constexpr std::array kBesideTheField{WindowIndex::ChatWindow, WindowIndex::EmotionWindow};
// Whether this window is open, and lies over the field.
bool IsInTheWay(WindowIndex index);
// Whether it is one that the player uses, and no film or talk.
bool IsPage(WindowIndex index);
