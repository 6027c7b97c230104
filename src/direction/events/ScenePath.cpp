#include "ScenePath.h"

#include <algorithm>

#include "field/ways/WayPointSystem.h"

namespace EventScene {

std::vector<Vector3> ScenePath::Curve(const std::vector<Vector3>& points, int split) {
    constexpr int kFinest = 100;
    return Norwend::Zoz::WayPointSystem::CurveRoot(points, std::min(split, kFinest));
}

ScenePath::ScenePath(const std::vector<Vector3>& points, int curveSplit) {
    for (const Vector3 position : Curve(points, curveSplit))
        points_.push_back(
            {position, points_.empty() ? 0 : points_.back().distance + Distance(points_.back().position, position)});
}

std::optional<Vector3> ScenePath::At(float rate) const {
    if (points_.empty() || points_.back().distance <= 0)
        return std::nullopt;
    const float distance = Maths::Clamp01(rate) * points_.back().distance;
    const auto next = std::find_if(points_.begin() + 1, points_.end() - 1,
                                   [distance](const Point& point) { return point.distance >= distance; });
    const Point& from = *(next - 1);
    const float length = next->distance - from.distance;
    return length > 0 ? Lerp(from.position, next->position, Maths::Clamp01((distance - from.distance) / length))
                      : next->position;
}

}  // namespace EventScene
