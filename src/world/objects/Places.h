#pragma once
#include <optional>

#include "core/LayerUtility.h"
#include "engine/Physics.h"

// Where things of the world stand and where they look: what movers, states, feet and cameras share.
namespace Places {

// The ground under a point, which may lie as much as `above` under the ground itself.
std::optional<RaycastHit> Below(Vector3 point, float above = 5, float length = Physics::kEndless,
                                int layers = Norwend::Zoz::LayerUtility::MapCollision);

// Nothing is as near as this to something else and still has a direction to it.
inline constexpr float kSamePlace = 0.00001f;
inline Vector3 Direction(Vector3 from, Vector3 to) {  // of the length 1, or zero
    return (to - from).Normalized();
}

// Degrees that an object is turned by to look there: 0 to 360, without 360 itself. None for a way without a direction,
// or straight up or down.
std::optional<float> Yaw(Vector3 way);
std::optional<float> Yaw(Vector3 from, Vector3 to);
float WithinTurn(float angle);  // any angle as one from 0 to 360; 0 for what is no number

bool IsNumber(Vector3 place);  // what comes from outside may be none

}  // namespace Places
