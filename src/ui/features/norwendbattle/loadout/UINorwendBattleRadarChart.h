#pragma once
#include <array>

#include "core/NorwendBehaviour.h"

class Polygon;

// The five qualities of a weapon as one shape.
class UINorwendBattleRadarChart : public NorwendBehaviour {
public:
    static constexpr std::size_t params_count = 5;
    using Values = std::array<float, params_count>;  // 0 to 1

    void Setup(const Values& values);

private:
    void OnWake() override;
    std::vector<Vector2> ShapeOf(const Values& values) const;

    Bound<Polygon> chart{"chart"}, ground{"ground", Absent};  // the ground is as large as it can get
    Setting<float> radius{"radius", 100};
    Setting<float> startDegree{"startDegree", 90};  // of the first quality; the others follow clockwise
};
