#pragma once
#include <optional>
#include <vector>

#include "engine/Maths.h"

namespace EventScene {

// A way through points, as the camera and effects of scenes take it: at the same speed from its beginning to its end.
class ScenePath {
public:
    ScenePath() = default;
    ScenePath(const std::vector<Vector3>& points, int curveSplit);
    std::optional<Vector3> At(float rate) const;                                       // none for a way without length
    static std::vector<Vector3> Curve(const std::vector<Vector3>& points, int split);  // with round corners

private:
    struct Point {
        Vector3 position;
        float distance;  // from the first one
    };
    std::vector<Point> points_;
};

}  // namespace EventScene
