#pragma once
#include <string_view>

#include "engine/AnimationClip.h"

// How stand-ins move, by the number of the motion that ends the path. Loops repeat, whoever falls stays down, and all
// else has the usual end.
Shared<Asset> StandInMovement(std::string_view path);
