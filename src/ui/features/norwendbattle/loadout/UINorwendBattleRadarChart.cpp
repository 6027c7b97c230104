/*
 * Turns five values into the outline of a radar chart: each value scales the radius along its own
 * spoke. The ground uses the same shape with all values at 1.
 */
#include "UINorwendBattleRadarChart.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Polygon.h"

COMPONENT(UINorwendBattleRadarChart);

void UINorwendBattleRadarChart::OnWake() {
    if (ground)
        ground->points = ShapeOf({1, 1, 1, 1, 1});
}

// From the middle round the rim, back to its first point.
std::vector<Vector2> UINorwendBattleRadarChart::ShapeOf(const Values& values) const {
    std::vector<Vector2> points{{0, 0}};
    // The extra step, i = 5, repeats value 0 and closes the rim.
    for (std::size_t i = 0; i <= params_count; ++i) {
        const float angle = (startDegree - 360.0f / params_count * static_cast<float>(i)) * Maths::kDegreesToRadians;
        points.push_back(Vector2{std::cos(angle), std::sin(angle)} * (radius * values[i % params_count]));
    }
    return points;
}
void UINorwendBattleRadarChart::Setup(const Values& values) {
    chart->points = ShapeOf(values);
}
