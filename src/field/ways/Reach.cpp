/*
 * Checks by geometry whether players can walk to a place from a way point and cast to a fish.
 */
#include "Reach.h"

#include <cmath>

#include "field/ways/WayPointSystem.h"
#include "masterdata/GameSettingsHelper.h"

namespace Norwend::Zoz {

std::optional<Vector3> Reach::From(const WayPointSystem& ways, Vector3 place) {
    for (const auto& [index, point] : ways.DataDic())
        if (Distance(point.Point, place) < WayPointSystem::findNearPointRange &&
            WayPointSystem::LeadsTo(point.Point, place))
            return point.Point;
    return {};
}

bool Reach::IsFishInLine(Vector3 fish, Vector3 spot, const Quaternion& turn, Vector3 size) {
    const float around = GameSettingsHelper::FishingSpawnRange();
    // In the spot's own axes each side is compared alone, and height is left out.
    const Vector3 off = turn.Inverse() * (fish - spot);
    // Size 4 and range 1: a fish 5 aside is 5 - 2 - 1 = 2 beyond.
    const Vector2 beyond{std::max(std::abs(off.x) - size.x / 2 - around, 0.0f),
                         std::max(std::abs(off.z) - size.z / 2 - around, 0.0f)};
    return beyond.Length() < GameSettingsHelper::FishingLineRange();
}

}  // namespace Norwend::Zoz
