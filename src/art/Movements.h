#pragma once
#include <string_view>

#include "engine/AnimationClip.h"

// How the bodies that the program makes move, by the path of the clip: its number is that of the motion. Loops repeat,
// whoever falls stays down, and all else has the usual end.
Shared<Asset> MakeMovement(std::string_view path);
