#pragma once
#include <optional>

#include "engine/Maths.h"

namespace Norwend::Zoz {

class WayPointSystem;

// Whether players get to what stands in a block.
namespace Reach {

// The first way point nearby from which one can walk straight there.
std::optional<Vector3> From(const WayPointSystem& ways, Vector3 place);

// Whether the longest line reaches the fish from anywhere in a place where one stands to fish.
bool IsFishInLine(Vector3 fish, Vector3 spot, const Quaternion& turn, Vector3 size);

}  // namespace Reach

}  // namespace Norwend::Zoz
