#pragma once
#include <cstdint>

// Whether the player has so much gold. Who hasn't is shown what he could sell.
bool CheckGold(std::uint64_t cost);
