#pragma once
#include <optional>

#include "engine/Maths.h"

namespace Norwend::Zoz {

// Where a Norwend can stand: on dry and even ground, and in nothing else.
namespace NorwendPlaces {

// The ground at a place, where there is room for one. Its height doesn't matter.
std::optional<Vector3> RoomAt(Vector3 place, float bodyRadius);

// The place with room around its owner that is nearest to the wanted one. None: he is where no Norwend fits.
std::optional<Vector3> Near(Vector3 owner, Vector3 wanted, float bodyRadius);

}  // namespace NorwendPlaces
}  // namespace Norwend::Zoz
