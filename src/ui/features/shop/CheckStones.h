#pragma once
#include <cstdint>

// Whether the player has so many stones. Who hasn't is told, and offered some.
bool CheckStones(std::uint32_t cost);
